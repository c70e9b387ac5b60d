import { asSent } from '@/texts'

/** One shift, or one day. */
export interface ShiftScheduleEntry {
  /** The day it starts on, "YYYY-MM-DD". */
  planStartTime: string
  shiftCodeName: string
  /** Its start and end, "YYYY-MM-DD HH:mm:ss". The start tells one shift from another. */
  planStartTimeX: string
  planEndTimeX: string
  /** 1 a whole day, 2 one of two shifts of twelve hours. */
  shiftType: number
  timeSpan: string
  shiftGroupCode: string
}

export interface Rhythm {
  /** When the day's first period starts, "HH:mm". */
  start: string
  hours: 12 | 24
  days: number
}

/** Shifts begin at 10:00 and 22:00. */
export const rhythms = {
  halfDay: { start: '10:00', hours: 12 },
  shiftDay: { start: '10:00', hours: 24 },
  productionDay: { start: '09:30', hours: 24 },
  day: { start: '00:00', hours: 24 },
} as const

/** Lies on the day whose shifts run, or on one so many days before: until 10:00 yesterday's figures aren't complete. */
export const dayOfWork = (now: Date, before = 0) => new Date(now.getTime() - (10 + before * 24) * 60 * 60_000)

/** The periods of so many days that have begun by now, the running one first. */
export function calendar(now: Date, { start, hours, days }: Rhythm): ShiftScheduleEntry[] {
  const [hour = 0, minute = 0] = start.split(':').map(Number)
  // Before its hour a whole day is still yesterday's.
  const newest = hours === 24 ? new Date(now.getTime() - (hour * 60 + minute) * 60_000) : now
  const entries: ShiftScheduleEntry[] = []
  for (let back = 0; back < days; back++) {
    const [year, month, day] = [newest.getFullYear(), newest.getMonth(), newest.getDate() - back]
    for (let later = 24 - hours; later >= 0; later -= hours) {
      const from = new Date(year, month, day, hour + later, minute)
      const to = new Date(year, month, day, hour + later + hours, minute)
      if (from > now) continue
      entries.push({
        planStartTime: dayText(new Date(year, month, day)),
        planStartTimeX: timeText(from),
        planEndTimeX: timeText(to),
        ...hours === 24 ? wholeDay : later === 0 ? earlyShift : lateShift,
      })
    }
  }
  return entries
}

/** The four shifts of twelve hours before a shift or day that runs now; none before any other. */
export function shiftsBefore(shift: Pick<ShiftScheduleEntry, 'planStartTimeX' | 'planEndTimeX'>, now: Date) {
  if (!getCurrentShift([shift as ShiftScheduleEntry], now)) return []
  return calendar(now, { ...rhythms.halfDay, days: 4 }).filter(({ planEndTimeX }) => planEndTimeX <= shift.planStartTimeX).slice(0, 4)
}

const two = (number: number) => String(number).padStart(2, '0')

/** "YYYY-MM-DD" */
export const dayText = (day: Date) => `${day.getFullYear()}-${two(day.getMonth() + 1)}-${two(day.getDate())}`

/** The first and the last day of "YYYY-MM". */
export function daysOfMonth(yearMonth: string): [first: string, last: string] {
  const [year, month] = yearMonth.split('-').map(Number) as [number, number]
  return [dayText(new Date(year, month - 1, 1)), dayText(new Date(year, month, 0))]
}

/** "YYYY-MM-DD HH:mm:ss": such texts compare as their times do. */
export const timeText = (time: Date) => `${dayText(time)} ${two(time.getHours())}:${two(time.getMinutes())}:${two(time.getSeconds())}`

export function getCurrentShift(entries: readonly ShiftScheduleEntry[], now: Date) {
  const time = timeText(now)
  return entries.find(entry => entry.planStartTimeX <= time && time <= entry.planEndTimeX)
}

export function getLastFinishedShift(entries: readonly ShiftScheduleEntry[], now: Date) {
  const time = timeText(now)
  return entries.find(entry => entry.planEndTimeX < time)
}

const wholeDay = { shiftCodeName: '', shiftType: 1, timeSpan: '24:00:00', shiftGroupCode: '' }
const earlyShift = { shiftCodeName: asSent('早班'), shiftType: 2, timeSpan: '12:00:00', shiftGroupCode: asSent('甲') }
const lateShift = { ...earlyShift, shiftCodeName: asSent('晚班') }
