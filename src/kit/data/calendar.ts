import { dateOnly, number, orElse, record, textOrEmpty, time, type Read } from '@/core'
import { formatShiftLabel, momentOf, shiftInWords, shiftNameAt, shiftStarts } from '@/core/formats'
import { asSent } from '@/texts'

/** Reads a shift, or a whole day that is chosen like a shift. */
export const readShift = record({
  /** The day on which the shift starts, "YYYY-MM-DD". */
  planStartTime: orElse(dateOnly, ''),
  shiftCodeName: textOrEmpty,
  /** Start and end, "YYYY-MM-DD HH:mm:ss". The start identifies a shift. */
  planStartTimeX: orElse(time, ''),
  planEndTimeX: orElse(time, ''),
  /** 1 for a whole day, 2 for one of the two shifts of twelve hours. Some back ends leave it out. */
  shiftType: number,
  timeSpan: textOrEmpty,
  shiftGroupCode: textOrEmpty,
})
export type ShiftScheduleEntry = Read<typeof readShift>

export interface Rhythm {
  /** The time at which a day, or its first shift, starts: "HH:mm". */
  start: string
  hours: 12 | 24
  days: number
}

/** The lengths and starts of shifts and days. */
export const rhythms = {
  halfDay: { start: shiftStarts.early, hours: 12 },
  shiftDay: { start: shiftStarts.early, hours: 24 },
  productionDay: { start: '09:30', hours: 24 },
  day: { start: '00:00', hours: 24 },
} as const

/** Returns the milliseconds from midnight to a time such as "09:30". */
function sinceMidnight(clock: string) {
  const [hours, minutes] = clock.split(':').map(Number) as [number, number]
  return (hours * 60 + minutes) * 60_000
}

/**
 * Returns a time on the present day of work, which runs from 10:00 to 10:00: before 10:00 this is yesterday. `before`
 * goes back that many days.
 */
export const getWorkingDay = (now: Date, before = 0) =>
  new Date(now.getTime() - sinceMidnight(shiftStarts.early) - before * 24 * 60 * 60_000)

/** Returns the day to which a time belongs where days run from 09:30 to 09:30, such as those of wipings. */
export const getProductionDay = (time: Date) => calendar(time, { ...rhythms.productionDay, days: 1 })[0]!.planStartTime

/** Returns the shifts or days of the last `days` days, newest first. Leaves out those that haven't begun. */
export function calendar(now: Date, { start, hours, days }: Rhythm): ShiftScheduleEntry[] {
  const begin = sinceMidnight(start)
  // Before the start of today's period, the newest whole day is yesterday.
  const newest = hours === 24 ? new Date(now.getTime() - begin) : now
  const entries: ShiftScheduleEntry[] = []
  for (let back = 0; back < days; back++) {
    const [year, month, day] = [newest.getFullYear(), newest.getMonth(), newest.getDate() - back]
    for (let later = 24 - hours; later >= 0; later -= hours) {
      const from = new Date(year, month, day, later, 0, 0, begin)
      const to = new Date(year, month, day, later + hours, 0, 0, begin)
      if (from > now) continue
      entries.push({
        planStartTime: isoDate(new Date(year, month, day)),
        planStartTimeX: timeText(from),
        planEndTimeX: timeText(to),
        ...hours === 24 ? wholeDay : later === 0 ? earlyShift : lateShift,
      })
    }
  }
  return entries
}

/** Returns the six shifts of twelve hours before `shift`, if `shift` is running now. Otherwise the list is empty. */
export function getShiftsBefore(shift: Span, now: Date) {
  if (!getCurrentShift([shift], now)) return []
  return calendar(now, { ...rhythms.halfDay, days: 5 }).filter(({ planEndTimeX }) => planEndTimeX <= shift.planStartTimeX).slice(0, 6)
}

const two = (number: number) => String(number).padStart(2, '0')

/** Writes a day as "YYYY-MM-DD". */
export const isoDate = (day: Date) => `${day.getFullYear()}-${two(day.getMonth() + 1)}-${two(day.getDate())}`

/** Returns the first and last day of a month ("YYYY-MM"). */
export function daysOfMonth(yearMonth: string): [first: string, last: string] {
  const [year, month] = yearMonth.split('-').map(Number) as [number, number]
  return [isoDate(new Date(year, month - 1, 1)), isoDate(new Date(year, month, 0))]
}

/** Writes a time as "YYYY-MM-DD HH:mm:ss". Such texts sort by time. */
export const timeText = (time: Date) => `${isoDate(time)} ${two(time.getHours())}:${two(time.getMinutes())}:${two(time.getSeconds())}`

/** The shift that ran at a time, as lists write it: "06-18 早". */
export const getShiftLabelAt = (time: string) => formatShiftLabel(isoDate(getWorkingDay(momentOf(time))), shiftNameAt(time))

/** Sorts shifts newest first. Of two with the same start, the one of twelve hours comes before that of day workers. */
export const newestFirst = (entries: readonly ShiftScheduleEntry[]) =>
  [...entries].sort((a, b) => b.planStartTimeX.localeCompare(a.planStartTimeX) || Number(a.shiftType === 1) - Number(b.shiftType === 1))

type Span = Pick<ShiftScheduleEntry, 'planStartTimeX' | 'planEndTimeX'>

export function getCurrentShift<Shift extends Span>(entries: readonly Shift[], now: Date) {
  const time = timeText(now)
  return entries.find(entry => entry.planStartTimeX <= time && time <= entry.planEndTimeX)
}

export function getLastFinishedShift(entries: readonly ShiftScheduleEntry[], now: Date) {
  const time = timeText(now)
  return entries.find(entry => entry.planEndTimeX < time)
}

/**
 * Whether to ask for the shifts again, since one has ended and none is known that began then. Longer shifts, such as
 * those of day workers, may still run. The back end may know the next shift late. The longer it is missing, the less
 * often it is asked for: after a minute every few seconds, after an hour every few minutes.
 */
export function isNewShiftDue(known: readonly ShiftScheduleEntry[], time: Date, askedAt = 0) {
  const present = timeText(time)
  const lastEnd = known.map(({ planEndTimeX }) => planEndTimeX).filter(end => end <= present).sort().at(-1)
  if (!lastEnd || known.some(({ planStartTimeX }) => planStartTimeX >= lastEnd)) return false
  const missingFor = time.getTime() - new Date(lastEnd.replace(' ', 'T')).getTime()
  return Math.abs(time.getTime() - askedAt) >= Math.min(missingFor / 8, 10 * 60_000)
}

const wholeDay = { shiftCodeName: '', shiftType: 1, timeSpan: '24:00:00', shiftGroupCode: '' }
const earlyShift = { shiftCodeName: asSent('早班'), shiftType: 2, timeSpan: '12:00:00', shiftGroupCode: asSent('甲') }
const lateShift = { ...earlyShift, shiftCodeName: asSent('晚班') }

/**
 * Writes a shift for a list: "06-18 早". The shift of day workers, which lasts a whole day, keeps its full name "白班":
 * its short name is "早", too.
 */
export const getShiftLabel = ({ planStartTime, shiftCodeName, shiftType }: ShiftScheduleEntry) =>
  shiftType === 1 && shiftCodeName === '白班'
    ? `${formatShiftLabel(planStartTime)} ${shiftInWords(shiftCodeName)}`
    : formatShiftLabel(planStartTime, shiftCodeName)
