/*
 * Defines the homes of the winding roles as ordered card lists, which index.ts merges into homes
 * and homeOf then frames with the cards that all homes have. Several entries are variants shared
 * with other areas, such as HomeTopSection/QSLJL, which the carding and drawing coaches have too,
 * so a change to such a card reaches beyond winding.
 */
import { card, home, type Homes } from './card'

/**
 * A role key may stand in only one of the objects that index.ts spreads. If drawing.ts also had
 * ZLTSG_USER, its list would silently replace this one, because it is spread later. ZLTSG_USER has
 * HomeMyWatch/ZLTSG twice, told apart by type and code, yet both cards share one stored height.
 */
export default {
  /** Winding machine operator */
  ZLDCG_USER: home('ZLDCG', [
    'HomeTopSection', 'HomeRepairList', 'HomeSingleSpindleAbnormal', 'HomeAlarmList', 'HomeGrandstand',
  ]),

  /** Winding repair worker */
  ZLWXG_USER: home('ZLWXG', [
    'HomeTopSection/ZLWXG', 'HomeRepairOrder/ZLWXG', 'HomeCheckPoint', 'HomeTodayWiping/ZLWXG', 'HomeHandOver',
    'HomeCareOrderZone', 'HomeSingleSpindleAbnormal', 'HomeRepairList', 'HomeShiftRecord/ZLWXG', 'HomeInventoryStatistics',
  ]),

  /** Winding section chief */
  ZLGDZ_USER: home('ZLGDZ', [
    'HomeTopSection/ZLGDZ', 'HomeScheduleDZ/ZLGDZ', 'HomeRepairOrder/ZLGDZ',
    card('HomeCheckPoint', { inspects: false, code: null }),
    card('HomeCareOrderZone', { onlyFigures: true, code: null }),
    'HomeWipingStatistics/ZLGDZ',
    card('HomeHandOver', { showCounts: true }),
    'HomeShiftRecord/ZLGDZ', 'mod/quality/home',
  ]),

  /** Winding group leader */
  ZLZZ_USER: home('ZLZZ', [
    card('HomeTopSection/groupLeader', { approvals: ['reissue', 'leave', 'outputError', 'machineError'] }),
    'mod/pushingWarning/home', 'HomeSchedule/XSZZ', 'HomeManualAlarm', 'HomeSingleSpindleAbnormal', 'HomeMachineAlarm',
    'mod/quality/home',
  ]),

  /** Worker who brings bobbins and takes yarn away */
  ZLTSG_USER: home('ZLTSG', [
    'HomeTopSection/ZLTSG', 'mod/pushingWarning/home',
    card('HomeMyWatch/ZLTSG', { type: 1, code: 'ZLTSG_MY_WATCHLT' }),
    card('HomeMyWatch/ZLTSG', { type: 2, code: 'ZLTSG_MY_WATCHXS' }),
    'HomeRepairList',
  ]),

  /** Winding coach */
  ZLCOACH_USER: home('ZLJL', [
    'HomeTopSection/QSLJL',
    card('HomeHandOver', { showScoreButton: true, showCounts: true }),
    'HomeRepairStatistics/ZLJL', 'mod/quality/home', 'mod/energe/home', 'HomeSchedule/ZLJL',
  ]),

  /** Worker who mops the floor of the winding workshop */
  ZLTDG_USER: home('ZLTDG', [
    'HomeTopSection/ZLTDG', 'HomeSchedule/ZLTDG', 'HomeRepairList',
  ]),

  /** Worker who packs finished cones of yarn */
  CPDBG_USER: home('CPDBG', [
    'HomeTopSection/CPDBG', 'HomeRepairList', 'HomeAlarmList/CPDBG', 'HomeShiftRecord/ZLWXG',
  ]),
} satisfies Homes
