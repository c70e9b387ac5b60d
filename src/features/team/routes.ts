import { definePage } from '@/core'

// What a leader's people have got, and lost, beside their pay

export interface RewardList {
  /** With the job of each. */
  tellsJob?: boolean
  /** Its people can't be searched. */
  isShort?: boolean
  /** Only deductions have a colour. */
  plainRewards?: boolean
}

const rewards = (path: string, props: RewardList) =>
  definePage(path, { title: 'leader_module.rewardPunishmentTitle', load: () => import('./pages/Rewards.vue'), props: { ...props } })

export const groupRewards = rewards('mod/XSZZ/leader/rewardPunishmentStaff', { isShort: true })
export const shiftRewards = rewards('mod/YZBZ/leader/rewardPunishmentStaff', { tellsJob: true })
export const repairersRewards = rewards('mod/WXGDZ/leader/rewardPunishmentStaff', { plainRewards: true })

// A leader's people in his newest shift

export interface StaffList {
  shows: readonly ('job' | 'machines' | 'output' | 'factory')[]
  /** With a tab for each process. */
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

/** A clerk's, of any day. */
export const clerksStaff = definePage('mod/TJWY/staffList', {
  title: 'leader_module.shiftStaffTitle',
  load: () => import('./pages/ClerksStaff.vue'),
})
