/*
 * Gives approval pages a user who opens them and the query that they need. The list takes a fixed
 * type and item code, while the detail pages get a function of the world from `taskOf` or
 * `roomTask`, so their task is looked up only once a world exists.
 */
import type { Samples } from '../../../../tests/pages'
import { roomTask, taskOf } from '../../../../tests/requests'

export default {
  'mod/approval/approvalList': { user: 'yzbz', query: { type: 'reissue', itemCode: 'P002' } },
  'mod/approval/reissueApprovalDetail': { user: 'yzbz', query: taskOf('yzbz', 'P002') },
  'mod/approval/leaveApprovalDetail': { user: 'yzbz', query: taskOf('yzbz', 'P003') },
  'mod/approval/outputErrorApprovalDetail': { user: 'yycz', query: taskOf('yycz', 'P007') },
  'mod/approval/machineErrorApprovalDetail': { user: 'yzbz', query: taskOf('yzbz', 'P008') },
  'mod/approval/roomCheckInApprovalDetail': { user: 'hqgly_room', query: roomTask('P004') },
  'mod/approval/roomRefoundApprovalDetail': { user: 'hqgly_room', query: roomTask('P006') },
  'mod/approval/roomChangeApprovalDetail': { user: 'hqgly_room', query: roomTask('P009') },
} satisfies Samples
