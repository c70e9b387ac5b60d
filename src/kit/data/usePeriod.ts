import { buildMonthOptions } from '@/core'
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
  const months = () => buildMonthOptions({ count: Math.max(count, monthsSince(asked) + 1) })
  return asPeriod(useChoice(months, { asked, fallback }), yearMonth => ({ yearMonth }))
}

/** A month far back is offered as well, with those between. */
function monthsSince(yearMonth = '') {
  const [year, month] = yearMonth.split('-').map(Number)
  return year && month ? (now().getFullYear() - year) * 12 + now().getMonth() + 1 - month : 0
}

function useYears({ asked, fallback, count = 11 }: Options) {
  const years = () => Array.from({ length: count }, (_, back) => String(now().getFullYear() - back))
  return asPeriod(useChoice(() => years().map(year => ({ value: year, label: dateText({ year }) })), { asked, fallback }), year => ({ year }))
}
