import { number, record, text, type Read } from '@/core'
import { t } from '@/texts'

/** A day in a person's schedule. Unknown fields are sent back unchanged. */
export const readShiftDay = record({
  planStartTimeX: text,
  planEndTimeX: text,
  planDate: text,
  planTime: text,
  shiftCodeName: text,
  /** The origin of the entry: 0 regular shift, 1 assigned by a leader, 2 removed, 3 on leave. */
  operationFlag: number,
  deptCode: text,
  jobTypeName: text,
})
export type ShiftDay = Read<typeof readShiftDay>

export const DayState = { usual: 0, given: 1, taken: 2, onLeave: 3 } as const

/** A shift that can be given on a day. It is sent back unchanged. */
export const readOfferedShift = record({
  shiftGroupsName: text,
  /** "1" stands for a shift group: then `shiftGroupsName` has the name. */
  shiftCodeName: text,
  planStartTimeX: text,
  planEndTimeX: text,
  shiftGroupId: text,
})
export type OfferedShift = Read<typeof readOfferedShift>

/** Text and colour of an early or late shift. Other names have only a colour. */
export function turnOf(shiftName: string | null | undefined) {
  if (/早/.test(shiftName ?? '')) return { text: t('schedule.shiftMorningShort'), tone: 'done' as const }
  return /晚/.test(shiftName ?? '') ? { text: t('schedule.shiftEveningShort'), tone: 'action' as const } : { tone: 'done' as const }
}

export const stateOf = ({ operationFlag }: ShiftDay) => Number(operationFlag ?? 0)

export const isScheduled = (day: ShiftDay | undefined): day is ShiftDay => day !== undefined && stateOf(day) !== DayState.taken

/** Returns the days of a schedule, keyed by date. */
export function byDate(days: readonly ShiftDay[]): Record<string, ShiftDay> {
  return Object.fromEntries(days.flatMap(day => {
    const date = day.planStartTimeX?.split(' ')[0] || day.planDate
    return date ? [[date, day]] : []
  }))
}

/** Returns the time of day: "10:00" from "2025-06-18 10:00:00". */
export const clockOf = (time: string | null | undefined) => /[ T](\d\d:\d\d)/.exec(time ?? '')?.[1] ?? ''

/** "10:00-15:30". Unknown times are two dashes. */
export function stretch(...times: (string | null | undefined)[]) {
  const clocks = times.map(clockOf)
  return clocks.some(Boolean) ? clocks.map(clock => clock || '--').join('-') : '--'
}

export const shiftNameOf = ({ shiftCodeName, shiftGroupsName }: OfferedShift) =>
  String((String(shiftCodeName) === '1' ? shiftGroupsName : shiftCodeName) ?? '')
