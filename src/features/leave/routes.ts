import { definePage } from '@/core'

/** The query key `processInstanceId` names a withdrawn request that the user files again. */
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
