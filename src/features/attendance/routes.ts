import { definePage } from '@/core'

/** With `adjustment` "true" it offers the sub-teams as well. */
export const rollCall = definePage<'adjustment'>('mod/checkin/clockIn', { title: 'leader_module.staffAttendanceTitle' })

/** Who was late, left early, was absent or on leave: `status` is late, early, absent or leave. */
export const staffAttendance = definePage<'status'>('mod/checkin/staffAttendance', { title: 'leader_module.attendanceStatus' })
