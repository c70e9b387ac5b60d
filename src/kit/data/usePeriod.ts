import { computed } from 'vue'
import { buildMonthOptions, formatDateTime, momentOf } from '@/core'
import { dateText } from '@/texts'
import { getWorkingDay } from './calendar'
import { createPeriod, type Asked, type Period } from './period'
import { useChoice, useTabs } from './useChoice'
import { useShifts, type DayOptions, type ShiftKind, type ShiftOptions, type ShiftPeriod } from './useShifts'
import { useToday } from './useToday'

interface Options extends Asked {
  /** The number of earlier months or years to offer. */
  back?: number
  /** The number of later months to offer. */
  ahead?: number
  /** Begins with the month of today, for data by calendar days. By default the month is that of the running shift. */
  daily?: boolean
  /** Begins with the month or year of this shift instead of the running one. */
  of?: ShiftPeriod
}

/**
 * A choice of the period whose figures a page shows.
 *
 *     const shift = usePeriod('shift', { asked: query.selectedShiftValue })      shift.entry?.shiftCodeName
 *     const day = usePeriod('day', { back: 365, ahead: 7 })
 *     const month = usePeriod('month', { asked: query.yearMonth, back: 5 })      `asked` can be any day of the month
 */
export function usePeriod(kind: 'day', options?: DayOptions): ShiftPeriod
export function usePeriod(kind: ShiftKind, options?: ShiftOptions): ShiftPeriod
export function usePeriod(kind: 'month', options?: Options): Period<{ yearMonth: string } | null>
export function usePeriod(kind: 'year', options?: Options): Period<{ year: string } | null>
export function usePeriod(kind: ShiftKind | 'month' | 'year', given: DayOptions & Options = {}): Period {
  const options = { ...given, stays: given.stays || (given.fixed && !!given.asked) }
  if (kind === 'month') return useMonths(options)
  if (kind === 'year') return useYears(options)
  return useShifts(kind, options)
}

/**
 * A choice of a month. If `asked` can't be read, no month is chosen. In the first hours of a month, the last night
 * shift of the old month still runs. Lists of past months then begin with the old month, lists with later months or
 * calendar days with the new one.
 */
function useMonths({ asked, fixed, fallback = asked === undefined, stays, back = 11, ahead = 0, daily = ahead > 0, of }: Options) {
  const today = useToday()
  const first = firstDay({ asked, of, daily })
  const monthOf = (day?: Date | string) => formatDateTime(day, { format: 'yyyy-MM', fallback: '' })
  const month = monthOf(asked)

  function months() {
    if (!first.value) return []
    const passed = monthsSince(month, today.value)
    const later = Math.max(ahead, -passed)
    const baseDate = new Date(today.value.getFullYear(), today.value.getMonth() + later)
    return buildMonthOptions({ baseDate, count: later + 1 + Math.max(back, passed) })
  }
  const choice = useChoice(months, {
    asked: month,
    initial: () => fallback || month ? monthOf(first.value) : undefined,
    source: asked ? undefined : of?.source,
    hasEnded: hasEnded(monthOf, daily),
    stays,
  })
  return createPeriod(choice, yearMonth => ({ yearMonth }), fixed)
}

/**
 * The number of months since `yearMonth`, negative for a later month. The list is extended to include a month outside
 * the usual range.
 */
function monthsSince(yearMonth: string, today: Date) {
  const [year, month] = yearMonth.split('-').map(Number)
  return year && month ? (today.getFullYear() - year) * 12 + today.getMonth() + 1 - month : 0
}

function useYears({ asked, fixed, stays, back = 10, of }: Options) {
  const today = useToday()
  const first = firstDay({ asked, of })
  const yearOf = (day: Date) => String(day.getFullYear())
  function years() {
    if (!first.value) return []
    const present = today.value.getFullYear()
    const count = 1 + Math.max(back, present - (Number(asked) || present))
    return Array.from({ length: count }, (_, before) => String(present - before)).map(year => ({ value: year, label: dateText({ year }) }))
  }
  const choice = useTabs(years, {
    asked,
    initial: () => first.value && yearOf(first.value),
    source: asked ? undefined : of?.source,
    hasEnded: hasEnded(yearOf),
    stays,
  })
  return createPeriod(choice, year => ({ year }), fixed)
}

/** The day to which figures of a time belong. Those of a shift belong to the day on which it began. */
const runningDay = (time: Date, daily?: boolean) => daily ? time : getWorkingDay(time)

/** Returns whether the running month or year, named by `nameOf`, has ended since it was chosen. */
const hasEnded = (nameOf: (day: Date) => string, daily?: boolean) => (chosen: string, chosenAt: Date) =>
  chosen === nameOf(runningDay(chosenAt, daily)) && chosen !== nameOf(runningDay(useToday().value, daily))

/** The day that determines the first choice. Undefined while the shift that it depends on is loading. */
const firstDay = ({ asked, of, daily }: Pick<Options, 'asked' | 'of' | 'daily'>) => computed(() => {
  const today = useToday().value
  if (!of || asked) return runningDay(today, daily)
  if (of.selected) return momentOf(of.selected.slice(0, 10))
  return ['ready', 'idle'].includes(of.source?.state ?? '') ? today : undefined
})
