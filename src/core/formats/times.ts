import dayjs from 'dayjs'
import { NO_VALUE } from './values'

type Time = string | number | Date | null | undefined

/** `format` as in "yyyy-MM-dd HH:mm:ss"; "d" and "M" have no leading zero. */
export function formatDateTime(time: Time, format: string | { format: string; fallback?: string }): string {
  const { format: pattern, fallback = NO_VALUE } = typeof format === 'string' ? { format } : format
  const date = dayjs(time || NaN)
  return date.isValid() ? date.format(pattern.replace(/y/g, 'Y').replace(/d/g, 'D')) : fallback
}
