import { definePage } from '@/core'

/** What waits for a leader's decision: of one kind, or all. */
export const approvalList = definePage<'type' | 'itemCode'>('mod/approval/approvalList', { title: 'approval_module.title' })
