import { now } from '@/platform'
import { locale } from './locale'
import { t } from './t'

type Value = string | number | null | undefined

const known = (value: Value) => value != null && value !== ''

/** A date or a code keeps its order beside Uyghur words: 2025-03-01 would turn into 01-03-2025. */
const inOrder = (value: string) => locale.value === 'ug-CN' ? `\u2068${value}\u2069` : value

/** "机台号：12", or "机台号：--" while there is no value. */
export const field = (label: string, value: Value) =>
  `${label.replace(/\s*[:：]\s*$/, '')}：${known(value) ? inOrder(String(value)) : '--'}`

/** "12台"; a Uyghur unit is a word of its own, unless a hyphen ties it to the number: "12 سېكۇنت", "12-كۈن". They stay on one line. */
export function count(amount: Value, unit: string) {
  const number = known(amount) ? `${amount}` : '--'
  return number + (locale.value === 'ug-CN' && !unit.startsWith('-') ? '\u00a0' : '') + unit
}

/** "产量(kg)"; a line may break before the unit, which it does by itself only after Chinese. */
export const inUnit = (label: string, unit: string) => `${label}${locale.value === 'ug-CN' ? '\u200b' : ''}(${unit})`

/** "待抢单(3)", and the label alone while the number isn't known. */
export const tab = (label: string, amount: Value) => known(amount) ? `${label}(${amount})` : label

/** "细纱耗电趋势", of texts that belong together. */
export const phrase = (...texts: string[]) => texts.join(locale.value === 'ug-CN' ? ' ' : '')

/** "2025年3月1日", of the parts that are given. */
export const dateText = ({ year, month, day }: { year?: Value, month?: Value, day?: Value }) =>
  phrase(...[[year, t('schedule.year')], [month, t('schedule.month')], [day, t('schedule.day')]]
    .filter(([part]) => known(part))
    .map(part => part.join('')))

const minute = 60_000
const hour = 60 * minute
const day = 24 * hour

/** "5分钟前" */
export function ago(time: Date | undefined) {
  const passed = time ? now().getTime() - time.getTime() : 0
  if (passed >= day) return count(Math.floor(passed / day), t('video_module.daysAgo'))
  if (passed >= hour) return count(Math.floor(passed / hour), t('video_module.hoursAgo'))
  if (passed >= minute) return count(Math.floor(passed / minute), t('video_module.minutesAgo'))
  return t('video_module.justNow')
}
