import { asSent, phrase, t, wordText } from '@/texts'

/** Texts that stand in place of a shift if none could be loaded: time-out, loading failed, no shift planned. */
const placeholders: unknown[] = asSent(['网络超时', '加载失败', '暂无排班'])

export const isShiftPlaceholder = (value: unknown): value is string => placeholders.includes(value)

/** Shortens "早班" and "白班" to "早", and "晚班" to "晚", in the user's language. */
export function normalizeShiftName(shiftCodeName: string | null | undefined): string {
  const name = (shiftCodeName ?? '').replace('(清洁工)', '').replace('班', '').trim()
  if (name === '早' || name === '白') return t('schedule.shiftMorningShort')
  return name === '晚' ? t('schedule.shiftEveningShort') : name
}

/** Translates the name of a shift, such as "早班", into the user's language. Unknown names stay unchanged. */
export function shiftInWords(shiftCodeName: string | null | undefined): string {
  const words = { 早班: t('morningShift'), 晚班: t('eveningShift'), 白班: t('home_module.dayShift'), 休息: t('shiftOff') }
  return words[shiftCodeName as '早班'] ?? shiftCodeName ?? ''
}

/**
 * Shortens the name of a shift for lists that also have day workers. Their "白班" stays, since its short name "早" would
 * stand for a shift of twelve hours.
 */
export const shortShiftName = (shiftCodeName: string | null | undefined) =>
  shiftCodeName === '白班' ? shiftInWords(shiftCodeName) : normalizeShiftName(shiftCodeName)

/** The short name of a shift group ("甲" or "甲班") in the user's language. */
export function groupInWords(shiftGroup: string | null | undefined): string {
  const name = (shiftGroup ?? '').replace('班', '')
  const words = { 甲: t('schedule.shiftAShort'), 乙: t('schedule.shiftBShort'), 丙: t('schedule.shiftCShort') }
  return words[name as '甲'] ?? wordText(name)
}

/** A shift as lists show it: "06-18 早". */
export function formatShiftLabel(planStartTime: string | null | undefined, shiftCodeName?: string | null): string {
  const date = planStartTime ?? ''
  if (isShiftPlaceholder(date)) return date
  const [, month, day] = /^\d{4}\D(\d{1,2})\D(\d{1,2})/.exec(date) ?? []
  const shown = month && day ? `${month.padStart(2, '0')}-${day.padStart(2, '0')}` : date
  return `${shown} ${normalizeShiftName(shiftCodeName)}`.trim()
}

/** The times at which the two shifts of a day begin. A day of work begins with its early shift. */
export const shiftStarts = { early: '10:00', late: '22:00' } as const

/** The shift that runs at a time: "早班" or "晚班". */
export function shiftNameAt(time: string) {
  const clock = time.slice(11, 16)
  return asSent(clock >= shiftStarts.early && clock < shiftStarts.late ? '早班' : '晚班')
}

/** The time at which a shift of a day begins: "2025-06-18 22:00" for its "晚班". By default this is the first shift. */
export const startOfShift = (date: string, shiftCodeName = '') =>
  `${date.slice(0, 10)} ${/晚|夜|evening|night/i.test(shiftCodeName) ? shiftStarts.late : shiftStarts.early}`

/** The day of the month and the shift that runs at a time: "18早". */
export const formatDayAndShift = (time: string) => phrase(`${Number(time.slice(8, 10))}`, normalizeShiftName(shiftNameAt(time)))
