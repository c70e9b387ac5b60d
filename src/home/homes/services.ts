/*
 * Arranges the homes of roller shop, air-conditioning and laboratory staff as ordered card lists.
 * The order matters to homeOf: it takes the first card as the top one, puts the notice under it,
 * then adds the rest as they stand, the attendance card and HomeMyLife. None of these roles is in
 * ownHomeFirst, so users who also manage dormitories get the logistics home in place of the one
 * given here.
 */
import { card, home, type Homes } from './card'

/**
 * The three roller shop homes each hold HomeRollerRegrind twice, and only type and code tell the
 * two cards apart. Their section id is the same, and cardHeights.ts stores heights by that id, so
 * both share one entry and the height kept last counts for both. The options fit one card to
 * several roles: PKZZG_USER gets it without readOnly, PKKXG_USER and PKGDZ_USER with it.
 */
export default {
  /** Roller shop worker who enters the roller records */
  PKZZG_USER: home('PKZZG', [
    'HomeTopSection/PKZZG',
    card('HomeRollerAbnormal', { showFactorySwitch: true }),
    card('HomeRollerRegrind', { type: 1, code: 'PKZZG_DRAFTING_ROLLER_REGRIND' }),
    card('HomeRollerRegrind', { type: 2, code: 'PKZZG_GUIDE_ROLLER_REGRIND' }),
    'HomeRepairList',
  ]),

  /** Roller shop worker who mends rollers at the machines */
  PKKXG_USER: home('PKKXG', [
    'HomeTopSection/PKKXG', 'HomeRollerAbnormal',
    card('HomeRollerRegrind', { type: 1, factoryScoped: false, readOnly: true, code: 'PKKXG_DRAFTING_ROLLER_REGRIND' }),
    card('HomeRollerRegrind', { type: 2, factoryScoped: false, readOnly: true, code: 'PKKXG_GUIDE_ROLLER_REGRIND' }),
    card('HomeFineSpinningBreak', { showWipingPlan: true }),
  ]),

  /** Roller shop section chief */
  PKGDZ_USER: home('PKGDZ', [
    'HomeTopSection/PGGDZ', 'HomeSchedule/PKGDZ',
    card('HomeRepairOrder/PKGDZ', { code: 'PKGDZ_REPAIR_ORDER_REPAIR_TASK' }),
    'HomeDustCleaningRecord',
    card('HomeRollerAbnormal', { showFactorySwitch: true, showSubmitRecord: false, code: 'PKKXG_ROLLER_ABNORMAL' }),
    card('HomeRollerRegrind', { type: 1, readOnly: true, code: 'PKGDZ_DRAFTING_ROLLER_REGRIND' }),
    card('HomeRollerRegrind', { type: 2, readOnly: true, code: 'PKGDZ_GUIDE_ROLLER_REGRIND' }),
  ]),

  /** Air-conditioning repair worker */
  KTWXG_USER: home('KTWXG', [
    'HomeTopSection/ZLWXG',
    card('HomeRepairOrder/XSWXG', { showRankingButtons: false }),
    'HomeCheckPoint', 'HomeTodayWiping/ZLWXG', 'HomeHandOver', 'HomeCareOrderZone', 'HomeRepairList',
    'HomeShiftRecord/ZLWXG', 'HomeFineSpinningBreak', 'mod/warning/home',
  ]),

  /** Air-conditioning section chief */
  KTGDZ_USER: home('KTGDZ', [
    'HomeTopSection/KTGDZ', 'HomeScheduleDZ/KTGDZ',
    card('HomeRepairOrder/WXGDZ', { showRankingButtons: false }),
    card('HomeCheckPoint', { inspects: false, code: null }),
    card('HomeCareOrderZone', { onlyFigures: true, withoutRankings: true, code: null }),
    'HomeWipingStatistics/ZLGDZ',
    card('HomeHandOver', { showScoreButton: true, showCounts: true }),
    'HomeShiftRecord/ZLGDZ', 'HomeFineSpinningBreak', 'mod/warning/home',
  ]),

  /** Laboratory tester */
  SYY_USER: home('SYY', [
    'HomeTopSection/SYY', 'HomeQualityReport', 'mod/quality/home',
  ]),

  /** Laboratory group leader */
  SYSZZ_USER: home('SYSZZ', [
    'HomeTopSection/SYSZZ', 'HomeSchedule/PKGDZ', 'HomeQualityReport', 'mod/quality/home',
  ]),

  /** Laboratory supervisor */
  SYZG_USER: home('SYZG', [
    'HomeTopSection/SYZG', 'HomeSchedule/PKGDZ', 'HomeQualityReport', 'mod/quality/home',
    card('HomeProcessGridProductionStats', { showFactoryTabs: true, code: null }),
    'HomeFineSpinningBreak/YQZ',
  ]),
} satisfies Homes
