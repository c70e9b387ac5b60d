import { definePage } from '@/core'

// The settings of a list of rewards and deductions, for the people of a leader.

export interface RewardList {
  /** Shows the job of each person. */
  tellsJob?: boolean
  /** Hides the search field. */
  isShort?: boolean
  /** Colours the deductions, but not the rewards. */
  plainRewards?: boolean
}

const rewards = (path: string, props: RewardList) =>
  definePage(path, { title: 'leader_module.rewardPunishmentTitle', load: () => import('./pages/Rewards.vue'), props: { ...props } })

export const groupRewards = rewards('mod/XSZZ/leader/rewardPunishmentStaff', { isShort: true })
export const shiftRewards = rewards('mod/YZBZ/leader/rewardPunishmentStaff', { tellsJob: true })
export const repairersRewards = rewards('mod/WXGDZ/leader/rewardPunishmentStaff', { plainRewards: true })

// The settings of a list of people who work for a leader.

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

/** The page on which clerks see the people who work on any day. */
export const clerksStaff = definePage('mod/TJWY/staffList', {
  title: 'leader_module.shiftStaffTitle',
  load: () => import('./pages/ClerksStaff.vue'),
})
