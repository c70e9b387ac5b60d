import { formatDateTime } from '@/core'
import { usePeriod } from '@/kit'

/** The month that a page was opened for, told by any day of it. Where that can't be read, none is chosen before the user does. */
export const useAskedMonth = (day: string | undefined, count?: number) =>
  usePeriod('month', { asked: formatDateTime(day, { format: 'yyyy-MM', fallback: '' }), fallback: day === undefined, count })
