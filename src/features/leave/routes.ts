import { definePage } from '@/core'

/** With the id of a withdrawn leave it asks for that once more. */
export const leaveApplication = definePage<'processInstanceId'>('mod/leave/leaveApplication', {
  title: 'leave_module.leaveApplication',
  load: () => import('./pages/LeaveForm.vue'),
})

export const leaveHistory = definePage('mod/leave/leaveHistory', {
  title: 'leave_module.historyRecord',
  load: () => import('./pages/LeaveHistory.vue'),
})

export const leaveDetail = definePage<'processInstanceId'>('mod/leave/leaveApplicationDetail', {
  title: 'leave_module.detail',
  load: () => import('./pages/LeaveDetail.vue'),
})
