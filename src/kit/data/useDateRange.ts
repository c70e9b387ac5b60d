import dayjs from 'dayjs'
import { computed, shallowRef } from 'vue'
import { getWorkingDay, isoDate } from './calendar'
import { useToday } from './useToday'

export type DateRange = ReturnType<typeof useDateRange>

interface Options {
  /** The range for which the page was opened. */
  asked?: { startDate?: string, endDate?: string }
  /** The number of days in the initial range. Default: 7, or the months of `most`. */
  days?: number
  /** The last day that can be picked: the last one with complete figures, today, or a number of days from now. */
  until?: 'wholeDay' | 'today' | number
  /** The maximum length in days, including the first and last, or in months. */
  most?: number | { months: number }
}

/**
 * A choice of a range of days.
 *
 *     const range = useDateRange({ asked: query, most: 30 })      key: () => range.params
 */
export function useDateRange({ asked = {}, days, until = 'wholeDay', most }: Options = {}) {
  const today = useToday()
  const ahead = typeof until === 'number' ? until : 0
  const last = computed(() => dayjs(until === 'wholeDay' ? getWorkingDay(today.value, 1) : today.value).startOf('day').add(ahead, 'day'))

  const initial = computed(() => {
    const [from, to] = asked.startDate && asked.endDate ? [dayjs(asked.startDate), dayjs(asked.endDate)] : []
    const end = to?.isValid() && !to.isAfter(last.value) ? to : last.value.subtract(ahead, 'day')
    const before =
      days === undefined && typeof most === 'object' ? end.subtract(most.months, 'month') : end.subtract((days ?? 7) - 1, 'day')
    return { start: (from?.isValid() && !from.isAfter(end) ? from : before).toDate(), end: end.toDate() }
  })
  const picked = shallowRef<{ start: Date, end: Date }>()
  const range = computed(() => picked.value ?? initial.value)

  return {
    get start() { return range.value.start },
    get end() { return range.value.end },
    /** The first and last day that can be picked. */
    get first() { return dayjs(range.value.start).subtract(1, 'year').toDate() },
    get last() { return last.value.toDate() },
    /** The maximum number of days in a range that begins with `start`. */
    mostFrom: (start: Date) => typeof most === 'object' ? dayjs(start).add(most.months, 'month').diff(start, 'day') + 1 : most,
    get params() { return { startDate: isoDate(range.value.start), endDate: isoDate(range.value.end) } },
    /** Sets the range. null returns to the initial one. */
    pick: (days: readonly [start: Date, end: Date] | null) => { picked.value = days ? { start: days[0], end: days[1] } : undefined },
  }
}
