import type { AnyPage } from '@/core'
import type { ApprovalStats, AttendanceStats } from '@/kit'
import type { TextKey } from '@/texts'

export interface OperatorPreset {
  /** The kind of output that the card shows below the pay */
  below: 'processes' | 'ownOutput' | 'packs' | 'dust'
}

export interface LeaderPreset {
  /** The page that lists the people of the leader. "park" opens a list by mill */
  people: AnyPage | 'park'
  peopleLabel?: TextKey
  /** The kinds of requests that the leader decides on */
  approvals: readonly ApprovalKind[]
  /** Whether the leader can change the sub-teams on the page with the roll call. */
  adjustsTeams?: boolean
}

export interface OutputLeaderPreset extends LeaderPreset {
  /**
   * The output that the card shows below the counts: `shift` and `mill` show that of the whole mill, `spinning` and
   * `processes` that of the leader's group
   */
  below: 'shift' | 'mill' | 'spinning' | 'processes'
  /** Whether the card has a link to a page with more about the output. */
  showMore?: boolean
}

export type ApprovalKind = keyof typeof approvalKinds

export const approvalKinds = {
  reissue: { count: 'reissueApprovalCount', label: 'home_module.reissueApproval', itemCode: 'P002' },
  leave: { count: 'leaveApprovalCount', label: 'home_module.leaveApproval', itemCode: 'P003' },
  outputError: { count: 'outputErrorCount', label: 'home_module.outputErrorApproval', itemCode: 'P007' },
  machineError: { count: 'machineErrorCount', label: 'home_module.machineErrorApproval', itemCode: 'P008' },
} as const satisfies Record<string, { count: keyof ApprovalStats, label: TextKey, itemCode: string }>

/** The states of attendance that the card counts. */
export const attendanceStates = [
  { status: 'absent', count: 'missingCard', label: 'home_module.shiftAbsent' },
  { status: 'late', count: 'late', label: 'home_module.shiftLate' },
  { status: 'early', count: 'early', label: 'home_module.shiftEarly' },
  { status: 'leave', count: 'leave', label: 'home_module.shiftLeave' },
] as const satisfies { status: string, count: keyof AttendanceStats, label: TextKey }[]
