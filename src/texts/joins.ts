import { currentTime } from '@/platform'
import { locale } from './locale'
import { isolate, t } from './t'
import { valueText } from './valueText'
import { wordText } from './wordText'

type Value = string | number | null | undefined

const known = (value: Value): value is string | number => value != null && value !== ''

/** Isolates a value or text from Uyghur words around it: otherwise 2025-03-01 would read 01-03-2025. */
export const inOrder = (value: string) => locale.value === 'ug-CN' ? isolate(value) : value

/** A label with its value: "机台号：12", or "机台号：--" without one. Known words of the back end are translated. */
export const field = (label: string, value: Value) =>
  `${label.replace(/\s*[:：]\s*$/, '')}${locale.value === 'ug-CN' ? ': ' : '：'}${known(value) ? inOrder(wordText(valueText(value))) : '--'}`

/**
 * A number with its unit: "12台". Uyghur units are separate words unless they begin with a hyphen: "12 سېكۇنت",
 * "12-كۈن". Number and unit stay on one line.
 */
export function count(amount: Value, unit: string) {
  const number = known(amount) ? valueText(amount) : '--'
  if (locale.value !== 'ug-CN') return number + unit
  const figure = /^[-−]/.test(number) ? inOrder(number) : number // Without `inOrder`, a minus sign would appear behind the number.
  return figure + (unit.startsWith('-') ? unit.replace('-', '-\u2060') : `\u00a0${unit}`)
}

/** A label with its unit: "产量(kg)". In Uyghur a blank separates them, where the line may break. */
export const inUnit = (label: string, unit: string) => phrase(label, `(${unit})`)

/** A tab with its count, "待抢单(3)". Without a known count only the label. */
export const tab = (label: string, amount: Value) => known(amount) ? `${label}(${amount})` : label

/** Joins the parts of a line and leaves out empty ones: "10:00-22:00，4台". */
export const inOneLine = (...parts: (string | null | undefined | false)[]) => parts.filter(Boolean).join(locale.value === 'ug-CN' ? '، ' : '，')

/** Joins the entries of a list with the comma of the user's language: "1–8、12". */
export const listText = (entries: readonly string[]) => entries.join(locale.value === 'ug-CN' ? '، ' : '、')

/** Joins texts to one phrase: "细纱耗电趋势". */
export const phrase = (...texts: string[]) => texts.join(locale.value === 'ug-CN' ? ' ' : '')

/** Writes the given parts of a date: "2025年3月1日". */
export function dateText({ year, month, day }: { year?: Value, month?: Value, day?: Value }) {
  const parts: [Value, string][] = [[year, t('schedule.year')], [month, t('schedule.month')], [day, t('schedule.day')]]
  return phrase(...parts.filter(([part]) => known(part)).map(([part, unit]) => count(part, unit)))
}

const minute = 60_000
const hour = 60 * minute
const day = 24 * hour

/** Time since a moment, "5分钟前". The text is updated as time passes. */
export function ago(time: Date | undefined) {
  const passed = time ? currentTime().getTime() - time.getTime() : 0
  // Isolated, since this text often follows a Chinese name.
  const since = (length: number, unit: string) => inOrder(count(Math.floor(passed / length), unit))
  if (passed >= day) return since(day, t('video_module.daysAgo'))
  if (passed >= hour) return since(hour, t('video_module.hoursAgo'))
  if (passed >= minute) return since(minute, t('video_module.minutesAgo'))
  return t('video_module.justNow')
}
