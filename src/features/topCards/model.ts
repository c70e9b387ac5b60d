import type { AnyPage } from '@/core'
import type { PayKind } from '@/features/pay/routes'
import type { ApprovalStats, AttendanceStats } from '@/kit'
import type { TextKey } from '@/texts'

// Settings of a home card for each role

export interface WorkerPreset {
  pay: PayKind
}

export interface OperatorPreset extends WorkerPreset {
  /** The output shown below the pay */
  below: 'processes' | 'ownOutput' | 'packs' | 'dust'
}

export interface LeaderPreset {
  /** The page with the leader's staff, or "park" for a list by mill */
  people: AnyPage | 'park'
  peopleLabel?: TextKey
  /** The requests that the leader decides */
  approvals: readonly ApprovalKind[]
  /** Whether the roll call offers the sub-teams. */
  adjustsTeams?: boolean
}

export interface OutputLeaderPreset extends LeaderPreset {
  /** The output shown below: that of the mill, with the pages for shift leaders or directors, or that of the group */
  below: 'shift' | 'mill' | 'spinning' | 'processes'
  /** Whether a page has more about the output of the group's processes. */
  showMore?: boolean
}

export type ApprovalKind = keyof typeof approvalKinds

export const approvalKinds = {
  reissue: { count: 'reissueApprovalCount', label: 'home_module.reissueApproval', itemCode: 'P002' },
  leave: { count: 'leaveApprovalCount', label: 'home_module.leaveApproval', itemCode: 'P003' },
  outputError: { count: 'outputErrorCount', label: 'home_module.outputErrorApproval', itemCode: 'P007' },
  machineError: { count: 'machineErrorCount', label: 'home_module.machineErrorApproval', itemCode: 'P008' },
} as const satisfies Record<string, { count: keyof ApprovalStats, label: TextKey, itemCode: string }>

/** The states of attendance, in the order of the lists behind the counts. */
export const attendanceStates = [
  { status: 'absent', count: 'missingCard', label: 'home_module.shiftAbsent' },
  { status: 'late', count: 'late', label: 'home_module.shiftLate' },
  { status: 'early', count: 'early', label: 'home_module.shiftEarly' },
  { status: 'leave', count: 'leave', label: 'home_module.shiftLeave' },
] as const satisfies { status: string, count: keyof AttendanceStats, label: TextKey }[]
