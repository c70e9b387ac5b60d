import dayjs from 'dayjs'
import { now } from '@/platform/clock'
import { NO_VALUE } from './values'

type Time = string | number | Date | null | undefined

/**
 * Parses a time that the back end sends, "2025-06-18 14:20:00" or "2025-06-18T14:20:00". Returns an invalid date if
 * the time is missing.
 */
export const momentOf = (time: string | null | undefined) => dayjs(time || NaN).toDate()

/**
 * Formats a time by a pattern such as "yyyy-MM-dd HH:mm:ss". "d" and "M" write no leading zero. If `time` is only a time
 * of day, as some back ends send it, the result has no date.
 */
export function formatDateTime(time: Time, format: string | { format: string, fallback?: string }): string {
  const { format: pattern, fallback = NO_VALUE } = typeof format === 'string' ? { format } : format
  const clock = /HH.*/.exec(pattern)?.[0]
  if (clock && typeof time === 'string' && /^\d\d:\d\d(:\d\d)?$/.test(time)) return time.slice(0, clock.length)
  const date = dayjs(time || NaN)
  return date.isValid() ? date.format(pattern.replace(/y/g, 'Y').replace(/d/g, 'D')) : fallback
}

/**
 * Like `formatDateTime`, but with the year in front if it isn't the current year. `format` begins with "MM-dd". Some
 * back ends send times without a year, which browsers would read as 2001.
 */
export function formatWithForeignYear(time: Time, format: string): string {
  const hasYear = typeof time !== 'string' || /^\d{4}/.test(time)
  const isForeign = hasYear && dayjs(time || NaN).year() !== now().getFullYear()
  return formatDateTime(time, isForeign ? `yyyy-${format}` : format)
}
