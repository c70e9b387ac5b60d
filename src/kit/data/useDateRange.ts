import dayjs from 'dayjs'
import { shallowRef } from 'vue'
import { now } from '@/platform'

/** Some days in a row, up to yesterday: today's figures aren't complete. */
export interface DateRange {
  readonly start: Date
  readonly end: Date
  /** The days that may be picked, and how many of them at once. */
  readonly first: Date
  readonly last: Date
  readonly most: number
  readonly params: { startDate: string, endDate: string }
  pick(start: Date, end: Date): void
}

/**
 *     const days = useDateRange({ days: 7, most: 30 })      key: () => days.params
 */
export function useDateRange({ days = 7, most = 30 } = {}): DateRange {
  const yesterday = dayjs(now()).subtract(1, 'day').startOf('day')
  const range = shallowRef({ start: yesterday.subtract(days - 1, 'day').toDate(), end: yesterday.toDate() })
  const dayText = (day: Date) => dayjs(day).format('YYYY-MM-DD')
  return {
    get start() { return range.value.start },
    get end() { return range.value.end },
    first: yesterday.subtract(1, 'year').toDate(),
    last: yesterday.toDate(),
    most,
    get params() { return { startDate: dayText(range.value.start), endDate: dayText(range.value.end) } },
    pick: (start, end) => { range.value = { start, end } },
  }
}
