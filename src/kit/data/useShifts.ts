import { computed } from 'vue'
import { formatShiftLabel, momentOf, useSystemStore } from '@/core'
import { currentTime, now } from '@/platform'
import {
  calendar, isoDate, getCurrentShift, getLastFinishedShift, getShiftLabel, getWorkingDay, newestFirst, rhythms, timeText,
  type ShiftScheduleEntry,
} from './calendar'
import { extend } from './extend'
import { createPeriod, type Asked, type Period } from './period'
import { useShiftStore } from './stores/shift'
import { useChoice, useTabs } from './useChoice'

/** The parameters of requests for a shift or day. */
export type ShiftParams = Pick<ShiftScheduleEntry, 'planStartTime' | 'planStartTimeX' | 'planEndTimeX'>

export interface ShiftPeriod extends Period<ShiftParams | null> {
  /** The chosen shift or day with all its details, such as its name. */
  readonly entry: ShiftScheduleEntry | null
}

export type ShiftKind =
  /** The shifts of the user's mill, which the back end sends. */
  | 'shift'
  /** Only the shifts that the user works. */
  | 'ownShift'
  /** The shifts including planned ones. Begins with the user's newest shift. Empty while no shift has begun. */
  | 'plannedShift'
  /** The days on which shifts begin. */
  | 'shiftDay'
  /** The two shifts of each day, from 10:00 and from 22:00. */
  | 'halfDay'
  /** Days from 09:30 to 09:30. */
  | 'productionDay'
  /** Calendar days. */
  | 'day'

export interface ShiftOptions extends Asked {
  /** `first` opens the page with the last finished period. `only` also disables the running one. */
  finished?: 'first' | 'only'
}

export interface DayOptions extends ShiftOptions {
  /** The number of days to offer before and after today. */
  back?: number
  ahead?: number
  /** Opens the page with the present day of work, which until 10:00 is yesterday, or with `finished` the day before it. */
  ofWork?: boolean
}

export function useShifts(kind: ShiftKind, options: DayOptions): ShiftPeriod {
  const { asked, fixed, finished, fallback, stays, back = 29, ahead = 0, ofWork } = options
  const shifts = useShiftStore()

  const isDay = kind === 'shiftDay' || kind === 'productionDay' || kind === 'day'
  const keyOf = (entry: ShiftScheduleEntry) => isDay ? entry.planStartTime : entry.planStartTimeX
  const wantedKey = isDay ? asked?.slice(0, 10) : asked

  const list = computed(() => {
    const own = kind === 'day' ? daysAround(shifts.monthlyScheduleWithoutShift[0]!, back, ahead) : listOf(kind, shifts)
    const isAsked = (entry: ShiftScheduleEntry) => keyOf(entry) === wantedKey
    if (!wantedKey || own.some(isAsked)) return own
    // A page can be opened for a shift that isn't in its list, such as a very old one. It is added to the list.
    const other = findOtherShifts(kind, shifts, wantedKey).find(isAsked)
    return other ? newestFirst([...own, other]) : own
  })

  function findFirst() {
    if (finished) return getLastFinishedShift(list.value, currentTime())
    if (kind === 'plannedShift') return shifts.shiftScheduleList.find(isOwnShift()) ?? shifts.shiftScheduleList[0]
    if (ahead) return getCurrentShift(list.value, currentTime())
    return wantedKey ? list.value[0] : undefined
  }
  function initial() {
    if (ofWork) return isoDate(getWorkingDay(currentTime(), finished ? 1 : 0))
    const entry = findFirst()
    return entry && keyOf(entry)
  }

  /** Writes a day of another year with its year. Short lists leave the year out: there it would only take up room each January. */
  const labelOfDay = ({ planStartTime }: ShiftScheduleEntry) =>
    back >= 365 && !planStartTime.startsWith(String(now().getFullYear())) ? planStartTime : formatShiftLabel(planStartTime)

  function entries() {
    const running = finished === 'only' ? getCurrentShift(list.value, now()) : undefined
    return list.value.map(entry => ({
      value: keyOf(entry),
      label: isDay ? labelOfDay(entry) : getShiftLabel(entry),
      disabled: entry === running,
    }))
  }

  function hasEnded(key: string, chosenAt: Date) {
    const end = list.value.find(entry => keyOf(entry) === key)?.planEndTimeX
    return !!end && timeText(chosenAt) < end && end <= timeText(currentTime())
  }

  const start = { asked: wantedKey, initial, source: shifts.schedules, hasEnded, stays }
  const choice = fallback === false ? useChoice(entries, start) : useTabs(entries, start)
  const chosen = computed(() => list.value.find(entry => keyOf(entry) === choice.selected) ?? null)
  return extend(createPeriod(choice, () => paramsOf(chosen.value!), fixed), { get entry() { return chosen.value } })
}

const paramsOf = ({ planStartTime, planStartTimeX, planEndTimeX }: ShiftScheduleEntry) => ({ planStartTime, planStartTimeX, planEndTimeX })

function daysAround({ planStartTime: today }: ShiftScheduleEntry, back: number, ahead: number) {
  const newest = new Date(`${today}T12:00`)
  newest.setDate(newest.getDate() + ahead)
  return calendar(newest, { ...rhythms.day, days: back + 1 + ahead })
}

function listOf(kind: Exclude<ShiftKind, 'day'>, shifts: ReturnType<typeof useShiftStore>): readonly ShiftScheduleEntry[] {
  const { shiftScheduleList: known, futureShiftScheduleList: planned } = shifts
  switch (kind) {
    // Some back ends list the shifts of cleaners and day workers beside another one with the same start.
    case 'shift': return uniqueBy(entry => entry.planStartTimeX, known)
    case 'ownShift': return uniqueBy(entry => entry.planStartTimeX, known.filter(isOwnShift()))
    case 'plannedShift': return known.length ? uniqueBy(entry => entry.planStartTimeX, newestFirst([...planned, ...known])) : []
    case 'shiftDay': return uniqueBy(entry => entry.planStartTime, known)
    case 'halfDay': return shifts.monthlyShiftSchedule
    case 'productionDay': return shifts.dailyShiftSchedule
  }
}

/**
 * Returns a function that tells whether the user works a shift. Shift groups are compared without "班". Day workers have
 * no group, and work the day shifts, which have none either. All shifts count as the user's in two cases. If none has the
 * user's group: `groupName` isn't a shift group for every user, and park managers work no shifts. And if the back end
 * sends only the user's own shifts, since some of them can be those of another group.
 */
export function isOwnShift() {
  const plain = (group?: string | null) => group?.replace('班', '') ?? ''
  const group = plain(useSystemStore().sessionInfo?.groupName)
  const { isManagerRole, shiftScheduleList } = useShiftStore()
  const isOfGroup = ({ shiftGroupCode, shiftType }: ShiftScheduleEntry) =>
    plain(shiftGroupCode) === group && (group !== '' || shiftType === 1)
  return isManagerRole || !areOfMill(shiftScheduleList) || !shiftScheduleList.some(isOfGroup) ? () => true : isOfGroup
}

/**
 * Whether a list contains all shifts of a mill. On at least half of its days, one shift then begins when another one
 * ends. Further shifts, such as those of day workers and cleaners, don't matter.
 */
function areOfMill(shifts: readonly ShiftScheduleEntry[]) {
  const hourOf = (time: string) => Math.round(momentOf(time).getTime() / 3_600_000) // A shift can also end at 21:59:59.
  const ends = new Set(shifts.map(({ planEndTimeX }) => hourOf(planEndTimeX)))
  const countDays = (some: typeof shifts) => new Set(some.map(({ planStartTime }) => planStartTime)).size
  return countDays(shifts.filter(({ planStartTimeX }) => ends.has(hourOf(planStartTimeX)))) >= countDays(shifts) / 2
}

function findOtherShifts(kind: ShiftKind, shifts: ReturnType<typeof useShiftStore>, asked: string): readonly ShiftScheduleEntry[] {
  const around = (rhythm: Omit<Parameters<typeof calendar>[1], 'days'>, time = asked) => calendar(new Date(time), { ...rhythm, days: 1 })
  if (kind === 'day' || kind === 'productionDay') return around(rhythms[kind], `${asked}T23:59`)
  if (shifts.schedules.state === 'loading') return []
  if (kind === 'shiftDay') return around(rhythms.shiftDay, `${asked}T23:59`)
  return [...shifts.shiftScheduleList, ...around(rhythms.halfDay)]
}

const uniqueBy = (keyOf: (entry: ShiftScheduleEntry) => string, entries: readonly ShiftScheduleEntry[]) =>
  entries.filter((entry, place) => entries.findIndex(other => keyOf(other) === keyOf(entry)) === place)
