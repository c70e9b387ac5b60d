/*
 * Names a user for each page about punches; the detail page shows a request that is still in
 * approval.
 */
import { Status } from '@mill/world/workflow/request'
import type { Samples } from '../../../../tests/pages'
import { requestOf } from '../../../../tests/requests'

export default {
  'mod/checkin/checkinApplication': { user: 'xskcg' },
  'mod/checkin/checkinApplicationHistory': { user: 'xskczz' },
  'mod/checkin/checkinApplicationDetail': { user: 'xskczz', query: requestOf('xskczz', 'P002', Status.inApproval) },
} satisfies Samples
