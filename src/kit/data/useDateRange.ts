import dayjs from 'dayjs'
import { computed, shallowRef } from 'vue'
import { dayOfWork, dayText } from './calendar'
import { useToday } from './useToday'

/** Some days in a row. */
export interface DateRange {
  readonly start: Date
  readonly end: Date
  /** The days that may be picked. */
  readonly first: Date
  readonly last: Date
  /** How many at once, from a day on. */
  mostFrom(start: Date): number | undefined
  readonly params: { startDate: string, endDate: string }
  /** null goes back to what stands there at first. */
  pick(days: readonly [start: Date, end: Date] | null): void
}

interface Options {
  /** What the page was opened with, in the form of `params`. */
  asked?: { startDate?: string, endDate?: string }
  /** How many stand there at first: seven, or as many months as may be picked. */
  days?: number
  /** The last day that may be picked: the last one whose figures are complete, today, or so many days to come. */
  until?: 'wholeDay' | 'today' | number
  /** So many days at once, the first and the last counted, or from a day to the same one of a later month. */
  most?: number | { months: number }
}

/**
 *     const range = useDateRange({ asked: query, most: 30 })      key: () => range.params
 */
export function useDateRange({ asked = {}, days, until = 'wholeDay', most }: Options = {}): DateRange {
  const today = useToday()
  const ahead = typeof until === 'number' ? until : 0
  const last = computed(() => dayjs(until === 'wholeDay' ? dayOfWork(today.value, 1) : today.value).startOf('day').add(ahead, 'day'))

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
    get first() { return dayjs(range.value.start).subtract(1, 'year').toDate() },
    get last() { return last.value.toDate() },
    mostFrom: start => typeof most === 'object' ? dayjs(start).add(most.months, 'month').diff(start, 'day') + 1 : most,
    get params() { return { startDate: dayText(range.value.start), endDate: dayText(range.value.end) } },
    pick: days => { picked.value = days ? { start: days[0], end: days[1] } : undefined },
  }
}
