/*
 * Names for each leave page a user to open it with, and a query for a request in the state that
 * the page needs.
 */
import { Status } from '@mill/world/workflow/request'
import type { Samples } from '../../../../tests/pages'
import { requestOf } from '../../../../tests/requests'

export default {
  'mod/leave/leaveApplication': { user: 'zldcg', query: requestOf('zldcg', 'P003', Status.withdrawn) },
  'mod/leave/leaveHistory': { user: 'zldcg' },
  'mod/leave/leaveApplicationDetail': { user: 'xskcg', query: requestOf('xskcg', 'P003', Status.inApproval) },
} satisfies Samples
