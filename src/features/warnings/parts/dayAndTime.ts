import { dayText, formatDateTime, NO_VALUE } from '@/core'
import { phrase } from '@/texts'

/** Formats a time within a shift: "5日08:03". */
export function dayAndTime(time: string | null | undefined) {
  const day = dayText(time)
  return day === NO_VALUE ? day : phrase(day, formatDateTime(time, 'HH:mm'))
}
