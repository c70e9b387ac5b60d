import dayjs from 'dayjs'
import { formatDateTime, momentOf, toSeconds, type Id } from '@/core'
import { now } from '@/platform'

// The times of a shift, and those at which people work at their machines.

export interface ShiftTimes {
  shiftStartTime?: string
  shiftEndTime?: string
}

/** The times of a person at a machine. */
interface WorkTimes extends ShiftTimes {
  actualStartTime?: string
  actualEndTime?: string
  timeSpan?: Id
  timeProportion?: Id
  /** The record with these times, as the back end sent it. */
  received: object
}

/** Adds the times of the shift to the rows that came without them. */
export const withShiftTimes = <Row extends ShiftTimes>(rows: readonly Row[], { shiftStartTime, shiftEndTime }: ShiftTimes): Row[] =>
  rows.map(row => ({ ...row, shiftStartTime: row.shiftStartTime || shiftStartTime, shiftEndTime: row.shiftEndTime || shiftEndTime }))

/** Cuts off the seconds, since some back ends write only a part of the times with them. */
const toMinute = (time = '') => time.slice(0, 16)

/** Whether a person leaves the machine before the end of the shift, such as for a planned replacement. */
export const leavesEarly = ({ shiftEndTime, actualEndTime }: WorkTimes) =>
  !!actualEndTime && toMinute(actualEndTime) < toMinute(shiftEndTime)

/** Whether a person is at the machine for only a part of the shift. */
export const isPart = (row: WorkTimes) =>
  toMinute(row.actualStartTime || row.shiftStartTime) !== toMinute(row.shiftStartTime) || leavesEarly(row)

/**
 * Whether a person has left the machine before the end of the shift. A replacement that is planned for later doesn't
 * count yet.
 */
export const hasLeft = (row: WorkTimes, time = now()) => leavesEarly(row) && row.actualEndTime! <= toTimeText(time)

const toTimeText = (time: Date) => formatDateTime(time, 'yyyy-MM-dd HH:mm:ss')

/** The end of a shift. A shift without an end counts as twelve hours long. */
export const endOfShift = ({ shiftStartTime, shiftEndTime }: ShiftTimes) =>
  shiftEndTime || (shiftStartTime ? toTimeText(dayjs(shiftStartTime).add(12, 'hour').toDate()) : '')

/**
 * Whether a shift lies ahead, is running, or is over. Changes of people apply from the start of a coming shift, from
 * now on in a running shift, and to the whole of a past shift.
 */
export function stateOfShift(shift: ShiftTimes, time = now()): 'ahead' | 'running' | 'over' {
  if (!shift.shiftStartTime || toTimeText(time) <= shift.shiftStartTime) return 'ahead'
  return endOfShift(shift) <= toTimeText(time) ? 'over' : 'running'
}

const timeNames = ['shiftStartTime', 'shiftEndTime', 'actualStartTime', 'actualEndTime'] as const
type TimeName = (typeof timeNames)[number]

/** The form of time that is sent back as it came. The app writes "2025-06-18T10:00:00" and numbers in its own form. */
const writtenTime = /^\d{4}-\d\d-\d\d \d\d:\d\d(?::\d\d(\.\d+)?)?$/

const receivedTime = ({ received }: WorkTimes, name: TimeName) => (received as Partial<Record<TimeName, unknown>>)[name]

/**
 * Returns a time of a row as requests send it back. It keeps a fraction such as ".0000000", since a back end that
 * compares texts wouldn't find the person at the machine otherwise. Empty if the row came without this time.
 */
export function timeAsSent(row: WorkTimes, name: TimeName): string {
  const sent = receivedTime(row, name)
  if (typeof sent === 'string' && writtenTime.test(sent)) return sent
  return sent ? row[name] ?? '' : ''
}

/** Writes a time that the app has worked out, with as many zeros as the times of the row have. */
export function writeLike(row: WorkTimes, time: string): string {
  const fractions = timeNames.flatMap(name => writtenTime.exec(String(receivedTime(row, name)))?.[1] ?? [])
  return time.length === 19 ? time + (fractions[0] ?? '').replace(/\d/g, '0') : time
}

export const timesOf = (row: WorkTimes) => ({
  actualStartTime: timeAsSent(row, 'actualStartTime'),
  actualEndTime: timeAsSent(row, 'actualEndTime'),
  timeSpan: row.timeSpan ?? '',
  timeProportion: row.timeProportion ?? '',
})

type SentTimes = Required<ShiftTimes>

/**
 * Returns from when to when a newly assigned person works at a machine: from now on, or from the start of a coming
 * shift. In a past shift, the person gets the time of `colleagues`, so that no hour is paid twice. If none of them has
 * worked, it is the whole shift.
 */
function spanOfNewcomer(times: SentTimes, colleagues: readonly WorkTimes[]): readonly [start: string, end: string] {
  const { shiftStartTime, shiftEndTime } = times
  const state = stateOfShift(times)
  if (state !== 'over') return [state === 'running' ? toTimeText(now()) : shiftStartTime, shiftEndTime]
  const worked = colleagues
    .map(({ actualStartTime, actualEndTime }) => [actualStartTime || shiftStartTime, actualEndTime || shiftEndTime] as const)
    .filter(([start, end]) => toMinute(start) < toMinute(end))
  if (!worked.length) return [shiftStartTime, shiftEndTime]
  return [worked.map(([start]) => start).sort()[0]!, worked.map(([, end]) => end).sort().at(-1)!]
}

/**
 * Returns the times of a person who is new at a machine. `source` is the row of a colleague: its `timeSpan` and its
 * `timeProportion` are adjusted to the shorter or longer time of the new person.
 */
export function timesOfNewcomer(source: WorkTimes, times: SentTimes, colleagues: readonly WorkTimes[]) {
  const [start, end] = spanOfNewcomer(times, colleagues)
  const minutes = minutesBetween(start, end)
  const minutesBefore = minutesBetween(source.actualStartTime || times.shiftStartTime, source.actualEndTime || times.shiftEndTime)
  /** Adjusts a value of the colleague. A colleague who never came has none, so the value of the new person is `own` then. */
  const adjust = (value: number, own: number) => minutesBefore > 0 ? value * minutes / minutesBefore : own

  function adjustSpan(span: Id) {
    if (String(span).includes(':')) return writeMinutes(adjust(toSeconds(String(span)) / 60, minutes))
    return writeHundredths(adjust(Number(span), minutes / 60))
  }
  const isSame = minutes === minutesBefore || Number.isNaN(minutes)
  const { timeSpan = '', timeProportion = '' } = source
  return {
    actualStartTime: writeLike(source, start),
    actualEndTime: writeLike(source, end),
    timeSpan: isSame || timeSpan === '' ? timeSpan : adjustSpan(timeSpan),
    timeProportion: isSame || timeProportion === '' ? timeProportion
      : writeHundredths(adjust(Number(timeProportion), minutes / minutesBetween(times.shiftStartTime, times.shiftEndTime))),
  }
}

const minutesBetween = (from: string, to: string) => (momentOf(to).getTime() - momentOf(from).getTime()) / 60_000

const writeHundredths = (value: number) => String(Math.round(value * 100) / 100 || '')

/** Writes a duration as "02:30:00". */
const writeMinutes = (minutes: number) =>
  [minutes / 60, minutes % 60, 0].map(part => String(Math.floor(part)).padStart(2, '0')).join(':')
