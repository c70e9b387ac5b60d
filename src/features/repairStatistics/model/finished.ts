import { NO_VALUE } from '@/core'
import { dateText } from '@/texts'

/**
 * Returns the rate of completed tasks in percent. The back end sends a percentage or a share of 1. If it can be
 * either, the one that fits the counts better is used.
 */
export function percentFinished(rate: number, finished: number, total: number) {
  const share = finished / total
  const isPercentage = rate > 1 || Math.abs(share - rate / 100) < Math.abs(share - rate)
  return Math.round(rate * (isPercentage ? 10 : 1000)) / 10
}

/** "5日", from "2025-06-05" or from 5. */
export function dayLabel(date: string | number) {
  const day = Number(String(date).slice(0, 10).slice(-2))
  return day ? dateText({ day }) : NO_VALUE
}
