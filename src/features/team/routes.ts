import { definePage } from '@/core'

// Rewards and deductions of a leader's people.

export interface RewardList {
  /** Shows the job of each person. */
  tellsJob?: boolean
  /** Leaves out the search. */
  isShort?: boolean
  /** Colours only deductions. */
  plainRewards?: boolean
}

const rewards = (path: string, props: RewardList) =>
  definePage(path, { title: 'leader_module.rewardPunishmentTitle', load: () => import('./pages/Rewards.vue'), props: { ...props } })

export const groupRewards = rewards('mod/XSZZ/leader/rewardPunishmentStaff', { isShort: true })
export const shiftRewards = rewards('mod/YZBZ/leader/rewardPunishmentStaff', { tellsJob: true })
export const repairersRewards = rewards('mod/WXGDZ/leader/rewardPunishmentStaff', { plainRewards: true })

// A leader's people in the leader's latest shift.

export interface StaffList {
  shows: readonly ('job' | 'machines' | 'output' | 'factory')[]
  /** Adds a tab for each process. */
  byProcess?: boolean
  rewards: typeof groupRewards
}

const staff = (path: string, props: StaffList) =>
  definePage(path, { title: 'leader_module.subordinateDetailTitle', load: () => import('./pages/StaffList.vue'), props: { ...props } })

export const groupStaff = staff('mod/XSZZ/leader/staffList', { shows: ['job', 'machines', 'output', 'factory'], rewards: groupRewards })
export const wipingStaff = staff('mod/KCDZ/leader/staffList', { shows: ['machines'], rewards: groupRewards })
export const shiftStaff = staff('mod/YZBZ/leader/staffList', {
  shows: ['job', 'machines'],
  byProcess: true,
  rewards: shiftRewards,
})
export const millStaff = staff('mod/YYCZ/leader/staffList', { shows: ['job'], byProcess: true, rewards: shiftRewards })

/** The people of any day, for clerks. */
export const clerksStaff = definePage('mod/TJWY/staffList', {
  title: 'leader_module.shiftStaffTitle',
  load: () => import('./pages/ClerksStaff.vue'),
})
