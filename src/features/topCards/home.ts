import { foremensMore, groupLeadersMore, parkManagersMore, shiftLeadersMore } from '@/features/pay/routes'
import { repairStaff } from '@/features/repairStatistics/routes'
import { clerksStaff, groupStaff, millStaff, shiftStaff, wipingStaff } from '@/features/team/routes'
import { defineHomeSections, type Section } from '@/home/sections'
import type { LeaderPreset, WorkerPreset } from './model'

const worker = (props: WorkerPreset): Section => ({ load: () => import('./cards/WorkerCard.vue'), props })
const leader = (more: Section['more'], props: LeaderPreset): Section => ({ load: () => import('./cards/LeaderCard.vue'), props, more })

const paidByShift = worker({ pay: 'shift' })
const paidByMonth = worker({ pay: 'month' })
const operator = worker({ pay: 'shift', below: 'processes' })
const repairer = worker({ pay: 'month', headline: 'repairs' })

const foreman = (props: Partial<LeaderPreset>) => leader(foremensMore, { people: repairStaff, approvals: ['reissue', 'leave'], ...props })

defineHomeSections({
  'HomeTopSection/HSG': paidByShift,
  'HomeTopSection/QHDCG': paidByShift,
  'HomeTopSection/SCWNG': paidByShift,
  'HomeTopSection/PKZZG': paidByShift,
  'HomeTopSection/PKKXG': paidByShift,
  'HomeTopSection/SYY': paidByShift,
  'HomeTopSection/XSQJG': paidByShift,
  'HomeTopSection/XCQJG': paidByShift,
  'HomeTopSection/ZLTDG': paidByShift,
  'HomeTopSection/XSTDG': paidByShift,
  'HomeTopSection/ZLTSG': paidByShift,
  'HomeTopSection/NEWWORKER': paidByShift,

  'HomeTopSection/CSDCG': operator,
  'HomeTopSection/BTDCG': operator,
  'HomeTopSection/SMDCG': operator,
  'HomeTopSection': worker({ pay: 'shift', below: 'ownOutput' }),
  'HomeTopSection/CPDBG': worker({ pay: 'shift', below: 'packs' }),
  'HomeTopSection/LCDBG': worker({ pay: 'shift', below: 'dust' }),

  'HomeTopSection/XSWXG': repairer,
  'HomeTopSection/ZLWXG': repairer,
  'HomeTopSection/KCG': paidByMonth,
  'HomeTopSection/BYG': paidByMonth,

  'HomeTopSection/YZBZ': leader(shiftLeadersMore, { people: shiftStaff, adjustsTeams: true, approvals: ['reissue', 'leave', 'outputError', 'machineError'], below: 'shift' }),
  'HomeTopSection/XSJL': leader(shiftLeadersMore, { people: shiftStaff, adjustsTeams: true, approvals: ['reissue', 'leave', 'outputError', 'machineError'], below: 'shift' }),
  'HomeTopSection/YYCZ': leader(shiftLeadersMore, { people: millStaff, approvals: ['reissue', 'leave', 'outputError', 'machineError'], below: 'mill' }),
  'HomeTopSection/QSLJL': leader(shiftLeadersMore, { below: 'coach' }),
  'HomeTopSection/YQZ': leader(parkManagersMore, { people: 'park', approvals: ['reissue', 'leave', 'outputError', 'machineError'] }),

  'HomeTopSection/WXGDZ': foreman({ approvals: ['reissue', 'leave', 'machineError'] }),
  'HomeTopSection/ZLGDZ': foreman({ approvals: ['reissue', 'leave', 'machineError'], adjustsTeams: true }),
  'HomeTopSection/WXDQGDZ': foreman({ adjustsTeams: true }),
  'HomeTopSection/BCGDZ': foreman({ adjustsTeams: true }),
  'HomeTopSection/QSLGDZ': foreman({ adjustsTeams: true }),
  'HomeTopSection/KTGDZ': foreman({ adjustsTeams: true }),
  'HomeTopSection/SYSZZ': foreman({}),
  'HomeTopSection/SYZG': foreman({ people: groupStaff }),
  'HomeTopSection/PGGDZ': foreman({ people: groupStaff }),

  'HomeTopSection/XSZZ': leader(groupLeadersMore, { people: groupStaff, approvals: ['reissue', 'leave', 'outputError', 'machineError'], below: 'spinning' }),
  'HomeTopSection/groupLeader': leader(groupLeadersMore, { people: groupStaff, approvals: ['reissue', 'leave', 'machineError'], below: 'processes' }),
  'HomeTopSection/KCDZ': leader(groupLeadersMore, { people: wipingStaff, approvals: ['reissue', 'leave', 'machineError'] }),
  'HomeTopSection/TJWY': leader(groupLeadersMore, { people: clerksStaff, peopleLabel: 'home_module.shiftCount', approvals: ['reissue', 'leave', 'outputError', 'machineError'] }),
})
