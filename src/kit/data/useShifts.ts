import { computed, watch } from 'vue'
import { formatShiftLabel, usePageShown } from '@/core'
import { now } from '@/platform'
import { calendar, getCurrentShift, getLastFinishedShift, type ShiftScheduleEntry } from './calendar'
import { asPeriod, type Period } from './period'
import { useShiftStore } from './stores/shift'
import { useChoice } from './useChoice'

/** A shift or a day as requests take it. */
export type ShiftParams = Pick<ShiftScheduleEntry, 'planStartTime' | 'planStartTimeX' | 'planEndTimeX'>

export type ShiftKind =
  /** The user's own shifts. They may come late, or not at all. */
  | 'shift'
  /** His shifts, with those planned for the month before them. */
  | 'plannedShift'
  /** The days on which his shifts begin. */
  | 'shiftDay'
  /** The two shifts of each day, from 10:00 and from 22:00. */
  | 'halfDay'
  /** Days from 09:30 to 09:30. */
  | 'productionDay'
  /** Calendar days. */
  | 'day'

export interface ShiftOptions {
  /** The start of the shift, or the day, that the page was opened with. */
  asked?: string
  /** first: the last finished one stands there at first. only: nor can the running one be picked. */
  finished?: 'first' | 'only'
  /** false: where no such shift was asked for, none is chosen. */
  fallback?: boolean
}

export function useShifts(kind: ShiftKind, { asked, finished, fallback }: ShiftOptions): Period<ShiftParams | null> {
  const shifts = useShiftStore()
  const shown = usePageShown()
  watch(shown, isShown => { if (isShown) void shifts.loadShiftSchedule() }, { immediate: true })

  const isDay = kind === 'shiftDay' || kind === 'productionDay' || kind === 'day'
  const keyOf = (entry: ShiftScheduleEntry) => isDay ? entry.planStartTime : entry.planStartTimeX
  const askedKey = isDay ? asked?.slice(0, 10) : asked

  const list = computed(() => {
    const own = listOf(kind, shifts)
    const isAsked = (entry: ShiftScheduleEntry) => keyOf(entry) === askedKey
    if (!askedKey || own.some(isAsked)) return own
    // Opened for a shift of another list, or a day long past, the page shows that.
    const other = othersOf(kind, shifts, askedKey).find(isAsked)
    return other ? [other, ...own] : own
  })

  function entries() {
    const running = finished === 'only' ? getCurrentShift(list.value, now()) : undefined
    return list.value.map(entry => ({
      value: keyOf(entry),
      label: formatShiftLabel(entry.planStartTime, isDay ? '' : entry.shiftCodeName),
      disabled: entry === running,
    }))
  }

  function initial() {
    const entry = finished ? getLastFinishedShift(list.value, now()) : kind === 'plannedShift' ? shifts.shiftScheduleList[0] : undefined
    return entry && keyOf(entry)
  }

  const choice = useChoice(entries, { asked: askedKey, initial, fallback, source: shifts.schedules })
  return asPeriod(choice, selected => {
    const { planStartTime, planStartTimeX, planEndTimeX } = list.value.find(entry => keyOf(entry) === selected)!
    return { planStartTime, planStartTimeX, planEndTimeX }
  })
}

function listOf(kind: ShiftKind, shifts: ReturnType<typeof useShiftStore>): readonly ShiftScheduleEntry[] {
  const { shiftScheduleList: own, futureShiftScheduleList: planned } = shifts
  switch (kind) {
    case 'shift': return own
    case 'plannedShift': return onePer(entry => entry.planStartTimeX, [...planned, ...own])
    case 'shiftDay': return onePer(entry => entry.planStartTime, own)
    case 'halfDay': return shifts.monthlyShiftSchedule
    case 'productionDay': return shifts.dailyShiftSchedule
    case 'day': return shifts.monthlyScheduleWithoutShift
  }
}

function othersOf(kind: ShiftKind, shifts: ReturnType<typeof useShiftStore>, asked: string): readonly ShiftScheduleEntry[] {
  if (kind === 'day') return calendar(new Date(`${asked}T23:59`), { start: '00:00', hours: 24, days: 1 })
  if (kind === 'shiftDay' || kind === 'productionDay' || shifts.schedules.state === 'loading') return []
  return [...shifts.shiftScheduleList, ...shifts.monthlyShiftSchedule]
}

const onePer = (keyOf: (entry: ShiftScheduleEntry) => string, entries: ShiftScheduleEntry[]) =>
  entries.filter((entry, place) => entries.findIndex(other => keyOf(other) === keyOf(entry)) === place)
