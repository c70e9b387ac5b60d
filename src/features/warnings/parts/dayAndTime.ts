import { formatDateTime, NO_VALUE } from '@/core'
import { dateText, phrase } from '@/texts'

/** Formats a time within a shift: "5日08:03". */
export function dayAndTime(time: string | null | undefined) {
  const day = formatDateTime(time, 'd')
  return day === NO_VALUE ? day : phrase(dateText({ day }), formatDateTime(time, 'HH:mm'))
}
