import { t } from '@/texts'

/** A day of somebody's month, as his leader sees it; whatever else it holds goes back with it. */
export interface ShiftDay {
  planStartTimeX?: string | null
  planEndTimeX?: string | null
  planDate?: string | null
  planTime?: string
  shiftCodeName?: string | null
  /** How it came to be, see `DayState`. */
  operationFlag?: number | string | null
  deptCode?: string | null
  jobTypeName?: string | null
}

export const DayState = { usual: 0, given: 1, taken: 2, onLeave: 3 } as const

/** One shift that can be given on a day; it goes back whole. */
export interface OfferedShift {
  shiftGroupsName?: string | null
  /** "1" where its group names it. */
  shiftCodeName?: string | number | null
  planStartTimeX?: string | null
  planEndTimeX?: string | null
  shiftGroupId?: string
}

/** An early or a late shift, in a word and a colour; days of other names have the colour alone. */
export function turnOf(shiftName: string | null | undefined) {
  if (/早/.test(shiftName ?? '')) return { text: t('schedule.shiftMorningShort'), tone: 'done' as const }
  return /晚/.test(shiftName ?? '') ? { text: t('schedule.shiftEveningShort'), tone: 'action' as const } : { tone: 'done' as const }
}

export const stateOf = ({ operationFlag }: ShiftDay) => Number(operationFlag ?? 0)

export const isScheduled = (day: ShiftDay | undefined): day is ShiftDay => day !== undefined && stateOf(day) !== DayState.taken

/** The days of a month by their dates. */
export function byDate(days: readonly ShiftDay[]): Record<string, ShiftDay> {
  return Object.fromEntries(days.flatMap(day => {
    const date = day.planStartTimeX?.split(' ')[0] || day.planDate
    return date ? [[date, day]] : []
  }))
}

/** "10:00" of "2025-06-18 10:00:00" */
export const clockOf = (time: string | null | undefined) => /[ T](\d\d:\d\d)/.exec(time ?? '')?.[1] ?? ''

/** "10:00-15:30"; two dashes stand for a side that isn't known. */
export function stretch(...times: (string | null | undefined)[]) {
  const clocks = times.map(clockOf)
  return clocks.some(Boolean) ? clocks.map(clock => clock || '--').join('-') : '--'
}

export const shiftNameOf = ({ shiftCodeName, shiftGroupsName }: OfferedShift) =>
  String((String(shiftCodeName) === '1' ? shiftGroupsName : shiftCodeName) ?? '')
