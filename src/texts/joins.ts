import { currentTime } from '@/platform'
import { locale } from './locale'
import { t } from './t'

type Value = string | number | null | undefined

const known = (value: Value) => value != null && value !== ''

/** Keeps its order beside words of another direction: 2025-03-01 would turn into 01-03-2025. */
const inOrder = (value: string) => locale.value === 'ug-CN' ? `\u2068${value}\u2069` : value

/** "机台号：12", or "机台号：--" while there is no value. */
export const field = (label: string, value: Value) =>
  `${label.replace(/\s*[:：]\s*$/, '')}${locale.value === 'ug-CN' ? ': ' : '：'}${known(value) ? inOrder(String(value)) : '--'}`

/** "12台"; a Uyghur unit is a word of its own, unless a hyphen ties it to the number: "12 سېكۇنت", "12-كۈن". They stay on one line. */
export function count(amount: Value, unit: string) {
  const number = known(amount) ? `${amount}` : '--'
  if (locale.value !== 'ug-CN') return number + unit
  const figure = /^[-−]/.test(number) ? inOrder(number) : number // else the sign would stand behind it
  return figure + (unit.startsWith('-') ? unit.replace('-', '-\u2060') : `\u00a0${unit}`)
}

/** "产量(kg)"; after a Uyghur word stands a blank, where the line may break. */
export const inUnit = (label: string, unit: string) => phrase(label, `(${unit})`)

/** "待抢单(3)", and the label alone while the number isn't known. */
export const tab = (label: string, amount: Value) => known(amount) ? `${label}(${amount})` : label

/** "细纱耗电趋势", of texts that belong together. */
export const phrase = (...texts: string[]) => texts.join(locale.value === 'ug-CN' ? ' ' : '')

/** "2025年3月1日", of the parts that are given. */
export function dateText({ year, month, day }: { year?: Value, month?: Value, day?: Value }) {
  const parts: [Value, string][] = [[year, t('schedule.year')], [month, t('schedule.month')], [day, t('schedule.day')]]
  return phrase(...parts.filter(([part]) => known(part)).map(([part, unit]) => count(part, unit)))
}

const minute = 60_000
const hour = 60 * minute
const day = 24 * hour

/** "5分钟前"; goes on with the time. */
export function ago(time: Date | undefined) {
  const passed = time ? currentTime().getTime() - time.getTime() : 0
  const since = (length: number, unit: string) => inOrder(count(Math.floor(passed / length), unit)) // often after somebody's Chinese post
  if (passed >= day) return since(day, t('video_module.daysAgo'))
  if (passed >= hour) return since(hour, t('video_module.hoursAgo'))
  if (passed >= minute) return since(minute, t('video_module.minutesAgo'))
  return t('video_module.justNow')
}
