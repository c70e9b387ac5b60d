import { formatDateTime } from '@/core'
import { punchStatus, type AttendanceRecord } from '@/shared/people'
import { now } from '@/platform'
import type { TextKey } from '@/texts'

/** Splits a result such as "迟到-早退" (late, left early). */
export const resultsOf = ({ status }: AttendanceRecord) => (status ?? '').split('-').map(punchStatus)

const wrong: readonly (TextKey | undefined)[] = ['staffInfo.late', 'staffInfo.early', 'staffInfo.absent']

/** Whether the user can still correct a late, early or missing punch: on the same day and the next. */
export function isCorrectable(day: AttendanceRecord) {
  const yesterday = now()
  yesterday.setDate(yesterday.getDate() - 1)
  return (
    !!day.planTime
    && day.planTime.slice(0, 10) >= formatDateTime(yesterday, 'yyyy-MM-dd')
    && resultsOf(day).some(result => wrong.includes(result?.text))
  )
}
