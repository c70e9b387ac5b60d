import { NO_VALUE } from '@/core'
import { dateText } from '@/texts'

/**
 * A rate of finished tasks in percent. It may come as a percentage or as a share of 1;
 * where it can be either, it is the one that agrees better with the counts beside it.
 */
export function percentFinished(rate: number, finished: number, total: number) {
  const share = finished / total
  const isPercentage = rate > 1 || Math.abs(share - rate / 100) < Math.abs(share - rate)
  return Math.round(rate * (isPercentage ? 10 : 1000)) / 10
}

/** "5日", of "2025-06-05" or of the 5 alone. */
export function dayLabel(date: string | number) {
  const day = Number(String(date).slice(0, 10).slice(-2))
  return day ? dateText({ day }) : NO_VALUE
}
