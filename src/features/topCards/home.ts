/*
 * Registers the top card for each kind of home page, under keys such as `HomeTopSection/KCG`.
 * Small builders combine a card component with its preset and, for leaders, with the `more` value
 * from the routes. The components are imported dynamically, so a card's code is requested when its
 * `load` runs, not when this module does. The presets hold the differences between homes that
 * share a component.
 */
import { foremensMore, groupLeadersMore, parkManagersMore, shiftLeadersMore, type PayKind } from '@/features/pay/routes'
import { repairStaff } from '@/features/repairStatistics/routes'
import { clerksStaff, groupStaff, millStaff, shiftStaff, wipingStaff } from '@/features/team/routes'
import { defineHomeSections, type Section } from '@/home/sections'
import type { ApprovalKind, LeaderPreset, OperatorPreset, OutputLeaderPreset } from './model'

const worker = (pay: PayKind): Section => ({ load: () => import('./cards/WorkerCard.vue'), props: { pay } })
/**
 * The type comes from `OperatorPreset`, so a kind of output that the card doesn't know fails to
 * compile.
 */
const operator = (below: OperatorPreset['below']): Section => ({ load: () => import('./outputs/OperatorCard.vue'), props: { below } })
/**
 * A plain loader instead of a section object, as this card takes neither props nor `more`.
 */
const repairer = () => import('./outputs/RepairerCard.vue')

const leader = (more: Section['more'], props: LeaderPreset): Section => ({ load: () => import('./cards/LeaderCard.vue'), props, more })
/**
 * Differs from `leader` in the component and in the preset, which must also name the output
 * `below` the counts.
 */
const outputLeader = (more: Section['more'], props: OutputLeaderPreset): Section => ({
  load: () => import('./outputs/OutputLeaderCard.vue'),
  props,
  more,
})

/** Homes whose top card shows only the pay by the shift. */
const paidByShift = [
  'HSG', 'QHDCG', 'SCWNG', 'PKZZG', 'PKKXG', 'SYY', 'XSQJG', 'XCQJG', 'ZLTDG', 'XSTDG', 'ZLTSG', 'NEWWORKER',
].map(home => [`HomeTopSection/${home}`, worker('shift')])

/**
 * Several homes share each of these three arrays, so changing one changes all of them.
 * `ofMachines` lacks the output errors, and `ofPeople` lacks the machine errors as well.
 */
const all: ApprovalKind[] = ['reissue', 'leave', 'outputError', 'machineError']
const ofMachines: ApprovalKind[] = ['reissue', 'leave', 'machineError']
const ofPeople: ApprovalKind[] = ['reissue', 'leave']

/**
 * The given props are spread last and replace the defaults. `foreman({ approvals: ofMachines })`
 * still lists `repairStaff` but decides on three kinds of requests instead of two, while
 * `foreman({ people: groupStaff })` keeps the two kinds.
 */
const foreman = (props: Partial<LeaderPreset>) => leader(foremensMore, { people: repairStaff, approvals: ofPeople, ...props })

// The entries of `paidByShift` come first, so an entry below with the same key would replace one
// of them. `HSG`, for example, becomes `HomeTopSection/HSG` with the worker card and `pay:
// 'shift'`.
defineHomeSections({
  ...Object.fromEntries(paidByShift),

  HomeTopSection: operator('ownOutput'),
  'HomeTopSection/CSDCG': operator('processes'),
  'HomeTopSection/BTDCG': operator('processes'),
  'HomeTopSection/SMDCG': operator('processes'),
  'HomeTopSection/CPDBG': operator('packs'),
  'HomeTopSection/LCDBG': operator('dust'),

  'HomeTopSection/XSWXG': repairer,
  'HomeTopSection/ZLWXG': repairer,
  'HomeTopSection/KCG': () => import('./outputs/WiperCard.vue'),
  'HomeTopSection/BYG': worker('month'),

  'HomeTopSection/YZBZ': outputLeader(shiftLeadersMore, { people: shiftStaff, approvals: all, adjustsTeams: true, below: 'shift' }),
  'HomeTopSection/XSJL': outputLeader(shiftLeadersMore, { people: shiftStaff, approvals: all, adjustsTeams: true, below: 'shift' }),
  'HomeTopSection/YYCZ': outputLeader(shiftLeadersMore, { people: millStaff, approvals: all, below: 'mill' }),
  'HomeTopSection/QSLJL': { load: () => import('./outputs/MillOutput.vue'), props: { of: 'coach' }, more: shiftLeadersMore },
  'HomeTopSection/YQZ': leader(parkManagersMore, { people: 'park', approvals: all }),

  'HomeTopSection/WXGDZ': foreman({ approvals: ofMachines }),
  'HomeTopSection/ZLGDZ': foreman({ approvals: ofMachines, adjustsTeams: true }),
  'HomeTopSection/WXDQGDZ': foreman({ adjustsTeams: true }),
  'HomeTopSection/BCGDZ': foreman({ adjustsTeams: true }),
  'HomeTopSection/QSLGDZ': foreman({ adjustsTeams: true }),
  'HomeTopSection/KTGDZ': foreman({ adjustsTeams: true }),
  'HomeTopSection/SYSZZ': foreman({}),
  'HomeTopSection/SYZG': foreman({ people: groupStaff }),
  'HomeTopSection/PGGDZ': foreman({ people: groupStaff }),

  'HomeTopSection/XSZZ': outputLeader(groupLeadersMore, { people: groupStaff, approvals: all, below: 'spinning' }),
  'HomeTopSection/groupLeader': outputLeader(groupLeadersMore, { people: groupStaff, approvals: ofMachines, below: 'processes' }),
  'HomeTopSection/KCDZ': leader(groupLeadersMore, { people: wipingStaff, approvals: ofMachines }),
  'HomeTopSection/HQGLY': () => import('./cards/LogisticsCard.vue'),
  'HomeTopSection/TJWY': leader(groupLeadersMore, { people: clerksStaff, peopleLabel: 'home_module.shiftCount', approvals: all }),
})
