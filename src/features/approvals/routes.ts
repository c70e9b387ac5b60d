import { definePage } from '@/core'

/** The list of requests on which a leader decides, of one kind or of all kinds. */
export const approvalList = definePage<'type' | 'itemCode'>('mod/approval/approvalList', {
  title: 'approval_module.title',
  load: () => import('./pages/ApprovalList.vue'),
})

/** The query keys of a request on which the user decides. `status` is the state that the approval list shows. */
export type TaskKeys = 'processInstanceId' | 'flowId' | 'taskId' | 'status'

export const leaveApproval = definePage<TaskKeys>('mod/approval/leaveApprovalDetail', {
  title: 'approval_module.leaveApproval',
  load: () => import('./pages/LeaveApproval.vue'),
})

export const punchApproval = definePage<TaskKeys>('mod/approval/reissueApprovalDetail', {
  title: 'checkin_module.detail',
  load: () => import('./pages/PunchApproval.vue'),
})

export const outputErrorApproval = definePage<TaskKeys>('mod/approval/outputErrorApprovalDetail', {
  title: 'approval_module.outputDetail',
  load: () => import('./pages/OutputErrorApproval.vue'),
})

export const machineErrorApproval = definePage<TaskKeys>('mod/approval/machineErrorApprovalDetail', {
  title: 'approval_module.machineDetail',
  load: () => import('./pages/MachineErrorApproval.vue'),
})

/**
 * The query keys of a request for a dormitory room. Approvers pass the `status`, `nodeId` and `taskId` of their task,
 * applicants the `type` "staff", and administrators only the `id` of the record.
 */
export type RoomKeys = TaskKeys | 'id' | 'nodeId' | 'type'

export const checkInApproval = definePage<RoomKeys>('mod/approval/roomCheckInApprovalDetail', {
  title: 'room_request.checkIn',
  load: () => import('./pages/RoomApproval.vue'),
  props: { of: 'checkIn' },
})

export const checkOutApproval = definePage<RoomKeys>('mod/approval/roomRefoundApprovalDetail', {
  title: 'room_request.checkOut',
  load: () => import('./pages/RoomApproval.vue'),
  props: { of: 'checkOut' },
})

export const roomChangeApproval = definePage<RoomKeys>('mod/approval/roomChangeApprovalDetail', {
  title: 'room_request.change',
  load: () => import('./pages/RoomApproval.vue'),
  props: { of: 'roomChange' },
})
