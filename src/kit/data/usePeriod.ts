import { shallowRef, watch } from 'vue'
import { buildMonthOptions, usePageShown } from '@/core'
import { now } from '@/platform'
import { dateText } from '@/texts'
import { asPeriod, type Period } from './period'
import { useChoice } from './useChoice'
import { useShifts, type ShiftKind, type ShiftOptions, type ShiftParams } from './useShifts'

interface Options {
  /** The month or year that the page was opened with. */
  asked?: string
  /** How many to offer, the present one first. */
  count?: number
  /** false: without an asked one nothing is chosen before the user does. */
  fallback?: boolean
}

/**
 *     const shift = usePeriod('shift', { asked: query.selectedShiftValue })
 *     const month = usePeriod('month', { asked: query.yearMonth })
 */
export function usePeriod(kind: ShiftKind, options?: ShiftOptions): Period<ShiftParams | null>
export function usePeriod(kind: 'month', options?: Options): Period<{ yearMonth: string } | null>
export function usePeriod(kind: 'year', options?: Options): Period<{ year: string } | null>
export function usePeriod(kind: ShiftKind | 'month' | 'year', options: ShiftOptions & Options = {}): Period {
  if (kind === 'month') return useMonths(options)
  if (kind === 'year') return useYears(options)
  return useShifts(kind, options)
}

function useMonths({ asked, fallback, count = 12 }: Options) {
  const today = useToday()
  const months = () => buildMonthOptions({ baseDate: today.value, count: Math.max(count, monthsSince(asked, today.value) + 1) })
  return asPeriod(useChoice(months, { asked, fallback }), yearMonth => ({ yearMonth }))
}

/** A month far back is offered as well, with those between. */
function monthsSince(yearMonth = '', today: Date) {
  const [year, month] = yearMonth.split('-').map(Number)
  return year && month ? (today.getFullYear() - year) * 12 + today.getMonth() + 1 - month : 0
}

function useYears({ asked, fallback, count = 11 }: Options) {
  const today = useToday()
  const years = () => Array.from({ length: count }, (_, back) => String(today.value.getFullYear() - back))
  return asPeriod(useChoice(() => years().map(year => ({ value: year, label: dateText({ year }) })), { asked, fallback }), year => ({ year }))
}

/** Goes on when the page is seen again: who left it open over the end of a month finds the new one. */
function useToday() {
  const today = shallowRef(now())
  watch(usePageShown(), () => { today.value = now() })
  return today
}
