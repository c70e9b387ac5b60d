import { dateOnly, idAsSent, number, record, text, time, withReceived, type Read } from '@/core'
import { startOfShift } from '@/core/formats'
import { t } from '@/texts'

/** A day in a person's schedule. */
export const readShiftDay = withReceived(record({
  planStartTimeX: time,
  planEndTimeX: time,
  planDate: dateOnly,
  /** The day as the back end writes it, which requests send back. */
  planTime: text,
  shiftCodeName: text,
  /** The origin of the entry: 0 the regular schedule, 1 a shift given by a leader, 2 a cancelled shift, 3 a day of rest or leave. */
  operationFlag: number,
  jobNumber: text,
  shiftGroupId: text,
  deptCode: text,
  jobTypeName: text,
}))
export type ShiftDay = Read<typeof readShiftDay>

export const DayState = { usual: 0, given: 1, taken: 2, resting: 3 } as const

/** A shift that the leader can give to a person on a day. */
export const readOfferedShift = withReceived(record({
  shiftGroupsName: text,
  /** The name of the shift. "1" stands for the shift of a group, whose name is in `shiftGroupsName`. */
  shiftCodeName: text,
  planStartTimeX: time,
  planEndTimeX: time,
  shiftGroupId: idAsSent,
}))
export type OfferedShift = Read<typeof readOfferedShift>

/**
 * Identifies an offered shift, since the next response can have another order. The shifts of one group can have the same
 * start.
 */
export const keyOfOffered = (shift: OfferedShift) =>
  [shift.planStartTimeX, shift.planEndTimeX, shift.shiftGroupsName, shift.shiftCodeName].join(' ')

/** The short name and the colour of an early or late shift. All other shifts have only a colour. */
export function turnOf(shiftName: string | null | undefined) {
  if (/早/.test(shiftName ?? '')) return { text: t('schedule.shiftMorningShort'), tone: 'done' as const }
  return /晚/.test(shiftName ?? '') ? { text: t('schedule.shiftEveningShort'), tone: 'accent' as const } : { tone: 'done' as const }
}

/** The times of the shift on a day. Some back ends send only its date and its name. */
export const timesOf = (date: string, day: ShiftDay | undefined) => ({
  shiftStartTime: day && (day.planStartTimeX || startOfShift(date, day.shiftCodeName)),
  shiftEndTime: day?.planEndTimeX,
})

export const timesOfOffered = ({ planStartTimeX, planEndTimeX }: OfferedShift) =>
  ({ shiftStartTime: planStartTimeX, shiftEndTime: planEndTimeX })

/** Returns the parameters of the request for a person's machines on a day. `deptCode` is the user's own department. */
export const machinesAsked = (jobNumber: string, date: string, day: ShiftDay, deptCode: string) =>
  ({ planTime: day.planTime || date, jobNumber, deptCode: day.deptCode || deptCode })

export const stateOf = ({ operationFlag = DayState.usual }: ShiftDay) => operationFlag

export const isScheduled = (day: ShiftDay | undefined): day is ShiftDay => day !== undefined && stateOf(day) !== DayState.taken

export function byDate(days: readonly ShiftDay[]): Record<string, ShiftDay> {
  return Object.fromEntries(days.flatMap(day => {
    const date = day.planStartTimeX?.split(' ')[0] || day.planDate
    return date ? [[date, day]] : []
  }))
}

/** Returns the time of day: "10:00" from "2025-06-18 10:00:00". */
export const clockOf = (time: string | null | undefined) => /[ T](\d\d:\d\d)/.exec(time ?? '')?.[1] ?? ''

/** Joins times of day: "10:00-15:30". A missing time is shown as "--". */
export function formatHours(...times: (string | null | undefined)[]) {
  const clocks = times.map(clockOf)
  return clocks.some(Boolean) ? clocks.map(clock => clock || '--').join('-') : '--'
}

export const shiftNameOf = ({ shiftCodeName, shiftGroupsName }: OfferedShift) =>
  (shiftCodeName === '1' ? shiftGroupsName : shiftCodeName) ?? ''

/** Whether a person has the given shift on a day. Some back ends send a day without the start of its shift, but with its name. */
export function isShiftOf(day: ShiftDay | undefined, { planStartTimeX, shiftCodeName, shiftGroupsName }: OfferedShift): boolean {
  if (!day) return false
  if (day.planStartTimeX && planStartTimeX) return clockOf(day.planStartTimeX) === clockOf(planStartTimeX)
  return [shiftCodeName, shiftGroupsName].includes(day.shiftCodeName)
}
