import type { AnyPage } from '@/core'
import type { PayKind } from '@/features/pay/routes'
import type { ApprovalStats, AttendanceStats } from '@/kit'
import type { TextKey } from '@/texts'

// How somebody's own card differs from that of others

export interface WorkerPreset {
  pay: PayKind
}

export interface OperatorPreset extends WorkerPreset {
  /** What he has turned out in the shift. */
  below: 'processes' | 'ownOutput' | 'packs' | 'dust'
}

export interface LeaderPreset {
  /** Where his people are listed; those of a park, by their mills. */
  people: AnyPage | 'park'
  peopleLabel?: TextKey
  /** What he decides on. */
  approvals: readonly ApprovalKind[]
  /** The roll call offers him the sub-teams. */
  adjustsTeams?: boolean
}

export interface OutputLeaderPreset extends LeaderPreset {
  /** The output of his mill, in the pages of a shift leader or of a director; that of his group. */
  below: 'shift' | 'mill' | 'spinning' | 'processes'
  /** There is a page with more of what his group's processes have turned out. */
  showMore?: boolean
}

export type ApprovalKind = keyof typeof approvalKinds

export const approvalKinds = {
  reissue: { count: 'reissueApprovalCount', label: 'home_module.reissueApproval', itemCode: 'P002' },
  leave: { count: 'leaveApprovalCount', label: 'home_module.leaveApproval', itemCode: 'P003' },
  outputError: { count: 'outputErrorCount', label: 'home_module.outputErrorApproval', itemCode: 'P007' },
  machineError: { count: 'machineErrorCount', label: 'home_module.machineErrorApproval', itemCode: 'P008' },
} as const satisfies Record<string, { count: keyof ApprovalStats, label: TextKey, itemCode: string }>

/** How people came and went, as the list behind each count is opened. */
export const attendanceStates = [
  { status: 'absent', count: 'missingCard', label: 'home_module.shiftAbsent' },
  { status: 'late', count: 'late', label: 'home_module.shiftLate' },
  { status: 'early', count: 'early', label: 'home_module.shiftEarly' },
  { status: 'leave', count: 'leave', label: 'home_module.shiftLeave' },
] as const satisfies { status: string, count: keyof AttendanceStats, label: TextKey }[]
