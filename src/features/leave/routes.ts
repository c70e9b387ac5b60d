import { definePage } from '@/core'

export const leaveApplication = definePage('mod/leave/leaveApplication', { title: 'leave_module.leaveApplication' })
