import { computed, type Ref } from 'vue'
import { buildMonthOptions, formatDateTime, momentOf } from '@/core'
import { dateText } from '@/texts'
import { calendar, rhythms } from './calendar'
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
export function usePeriod(kind: ShiftKind | 'month' | 'year', options: DayOptions & Options = {}): Period {
  if (kind === 'month') return useMonths(options)
  if (kind === 'year') return useYears(options)
  return useShifts(kind, options)
}

/**
 * A choice of a month. If `asked` can't be read, no month is chosen. In the first hours of a month, the last night
 * shift of the old month still runs. Lists of past months then begin with the old month, lists with later months or
 * calendar days with the new one.
 */
function useMonths({ asked, fixed, fallback = asked === undefined, back = 11, ahead = 0, daily = ahead > 0, of }: Options) {
  const today = useToday()
  const first = firstDay({ asked, of }, today, daily)
  const monthOf = (day?: Date | string) => formatDateTime(day, { format: 'yyyy-MM', fallback: '' })
  const month = monthOf(asked)

  function months() {
    if (!first.value) return []
    const passed = monthsSince(month, today.value)
    const later = Math.max(ahead, -passed)
    const baseDate = new Date(today.value.getFullYear(), today.value.getMonth() + later)
    return buildMonthOptions({ baseDate, count: later + 1 + Math.max(back, passed) })
  }
  const start = { asked: month, source: asked ? undefined : of?.source }
  const choice = fallback ? useTabs(months, { ...start, initial: () => monthOf(first.value) }) : useChoice(months, start)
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

function useYears({ asked, fixed, back = 10, of }: Options) {
  const today = useToday()
  const first = firstDay({ asked, of }, today)
  function years() {
    if (!first.value) return []
    const present = today.value.getFullYear()
    const count = 1 + Math.max(back, present - (Number(asked) || present))
    return Array.from({ length: count }, (_, before) => String(present - before)).map(year => ({ value: year, label: dateText({ year }) }))
  }
  const initial = () => String(first.value?.getFullYear())
  return createPeriod(useTabs(years, { asked, initial, source: asked ? undefined : of?.source }), year => ({ year }), fixed)
}

/** The day that determines the first choice. Undefined while the shift that it depends on is loading. */
const firstDay = ({ asked, of }: Pick<Options, 'asked' | 'of'>, today: Ref<Date>, daily = false) => computed(() => {
  if (!of || asked) return daily ? today.value : dayOf(calendar(today.value, { ...rhythms.shiftDay, days: 1 })[0]!.planStartTime)
  if (of.selected) return dayOf(of.selected)
  return ['ready', 'idle'].includes(of.source?.state ?? '') ? today.value : undefined
})

const dayOf = (time: string) => momentOf(time.slice(0, 10))
