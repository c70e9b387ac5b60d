import { definePage } from '@/core'

// Attendance pages for leaders

/** With the query key `adjustment` "true" the page also offers the sub-teams. */
export const rollCall = definePage<'adjustment'>('mod/checkin/clockIn', {
  title: 'leader_module.staffAttendanceTitle',
  load: () => import('./pages/RollCall.vue'),
})

/** People who were late, left early, were absent or on leave. The query key `status` is "late", "early", "absent" or "leave". */
export const staffAttendance = definePage<'status'>('mod/checkin/staffAttendance', {
  title: 'leader_module.attendanceStatus',
  load: () => import('./pages/StaffAttendance.vue'),
})

/** The page about a person. `useClerksDetail` opens it and passes the person. */
export const personDetail = definePage('mod/TJWY/staffInfo', { title: 'staffInfo.title', load: () => import('./pages/PersonDetail.vue') })

// Pages with the user's own attendance in a month

const ownMonth = (path: string, inShifts: boolean) =>
  definePage(path, { title: 'attendanceStatistics', load: () => import('./pages/OwnMonth.vue'), props: { inShifts } })

export const ownShifts = ownMonth('mod/checkin/WXG/checkinHistoryTransfer', true)
export const ownDays = ownMonth('mod/checkin/WXG/checkinHistoryDay', false)
