import dayjs from 'dayjs'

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

/** The periods of so many days that have begun by now, the running one first. */
export function calendar(now: Date, { start, hours, days }: Rhythm): ShiftScheduleEntry[] {
  const [hour = 0, minute = 0] = start.split(':').map(Number)
  // Before its hour a whole day is still yesterday's.
  const newestDay = hours === 24 ? dayjs(now).subtract(hour * 60 + minute, 'minute') : dayjs(now)
  const entries: ShiftScheduleEntry[] = []
  for (let back = 0; back < days; back++) {
    const day = newestDay.subtract(back, 'day')
    for (let later = 24 - hours; later >= 0; later -= hours) {
      const from = new Date(day.year(), day.month(), day.date(), hour + later, minute)
      const to = new Date(day.year(), day.month(), day.date(), hour + later + hours, minute)
      if (from > now) continue
      entries.push({
        planStartTime: day.format('YYYY-MM-DD'),
        planStartTimeX: timeText(from),
        planEndTimeX: timeText(to),
        ...hours === 24 ? wholeDay : later === 0 ? earlyShift : lateShift,
      })
    }
  }
  return entries
}

/** "YYYY-MM-DD HH:mm:ss": such texts compare as their times do. */
export const timeText = (time: Date) => dayjs(time).format('YYYY-MM-DD HH:mm:ss')

export function getCurrentShift(entries: readonly ShiftScheduleEntry[], now: Date) {
  const time = timeText(now)
  return entries.find(entry => entry.planStartTimeX <= time && time <= entry.planEndTimeX)
}

export function getLastFinishedShift(entries: readonly ShiftScheduleEntry[], now: Date) {
  const time = timeText(now)
  return entries.find(entry => entry.planEndTimeX < time)
}

const wholeDay = { shiftCodeName: '', shiftType: 1, timeSpan: '24:00:00', shiftGroupCode: '' }
const earlyShift = { shiftCodeName: '早班', shiftType: 2, timeSpan: '12:00:00', shiftGroupCode: '甲' }
const lateShift = { ...earlyShift, shiftCodeName: '晚班' }
