import { asSent, count, locale, t, type TextKey } from '@/texts'
import { NO_VALUE } from './values'

/** `days` writes days, hours and minutes ("1天2小时3分"), or seconds below a minute. `hours` writes hours and minutes ("26小时3分钟"). */
type Style = 'days' | 'hours'

/** Formats a duration, given in seconds or as a text such as "01:05:00". A Chinese text such as "5分" is only translated. */
export function formatDuration(time: number | string | null | undefined, style: Style = 'days'): string {
  if (typeof time === 'string' && /[天时分秒]/.test(time) && locale.value === 'zh-CN') return time
  const seconds = toSeconds(time)
  if (!(seconds >= 0)) return NO_VALUE

  const minutes = Math.floor(seconds / 60)
  if (style === 'hours') return joinParts([[Math.floor(minutes / 60), 'home_module.hour'], [minutes % 60, 'home_module.minute']])
  if (minutes === 0) return joinParts([[Math.floor(seconds), 'wiping_average_time_monthly.seconds']])
  return joinParts([
    [Math.floor(minutes / 1440), 'task_module.day'],
    [Math.floor(minutes / 60) % 24, 'task_module.hour'],
    [minutes % 60, 'task_module.minute'],
  ])
}

/** Formats seconds as on a clock: "01:15", "01:02:05". */
export function clockText(time: number) {
  const seconds = Math.max(0, Math.floor(time || 0))
  const parts = [Math.floor(seconds / 60) % 60, seconds % 60]
  if (seconds >= 3600) parts.unshift(Math.floor(seconds / 3600))
  return parts.map(part => String(part).padStart(2, '0')).join(':')
}

const units: Record<string, number> = asSent({ 天: 86_400, 时: 3600, 分: 60, 秒: 1 })

/** Reads a duration that the back end sends as seconds, as "01:05:00" or as "1小时5分". */
export function toSeconds(time: number | string | null | undefined): number {
  if (typeof time !== 'string') return time ?? NaN
  if (!time.trim()) return NaN
  const parts = [...time.matchAll(/(\d+(?:\.\d+)?)\D*?([天时分秒])/g)]
  if (parts.length) return parts.reduce((sum, [, amount, unit]) => sum + Number(amount) * units[unit!]!, 0)
  return time.split(':').reduce((total, part) => total * 60 + Number(part), 0)
}

/** Joins the parts of a duration, each an amount and its unit. Leaves out parts of zero, except the last one if all are zero. */
function joinParts(parts: [number, TextKey][]) {
  const some = parts.filter(([amount]) => amount > 0)
  return (some.length ? some : parts.slice(-1))
    .map(([amount, unit]) => count(amount, t(unit)))
    .join(locale.value === 'zh-CN' ? '' : ' ')
}
