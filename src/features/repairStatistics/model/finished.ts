import { NO_VALUE } from '@/core'
import { dateText } from '@/texts'

/**
 * Returns the rate of completed tasks in percent. Some back ends send a percentage, others a fraction of 1. If `rate`
 * can be either, the reading that is closer to `finished / total` is used.
 */
export function percentFinished(rate: number, finished: number, total: number) {
  const share = finished / total
  const isPercentage = rate > 1 || Math.abs(share - rate / 100) < Math.abs(share - rate)
  return Math.round(rate * (isPercentage ? 10 : 1000)) / 10
}

/** Returns the day of the month as a label: "5日" for "2025-06-05" or 5. */
export function dayLabel(date: string | number) {
  const day = Number(String(date).slice(0, 10).slice(-2))
  return day ? dateText({ day }) : NO_VALUE
}
