import { taskCodes } from '../moduleCodes'
import { card, type Homes } from './card'

export default {
  /** Roller shop worker who enters the roller records */
  PKZZG_USER: [
    card('HomeTopSection/PKZZG'),
    card('HomeRollerAbnormal', 'PKZZG_ROLLER_ABNORMAL', { showFactorySwitch: true }),
    card('HomeRollerRegrind', 'PKZZG_DRAFTING_ROLLER_REGRIND', { type: 1 }),
    card('HomeRollerRegrind', 'PKZZG_GUIDE_ROLLER_REGRIND', { type: 2 }),
    card('HomeRepairList', 'PKZZG_REPAIR_LIST', { showRankingButtons: false }),
  ],

  /** Roller shop worker who mends rollers at the machines */
  PKKXG_USER: [
    card('HomeTopSection/PKKXG'),
    card('HomeRollerAbnormal', 'PKKXG_ROLLER_ABNORMAL'),
    card('HomeRollerRegrind', 'PKKXG_DRAFTING_ROLLER_REGRIND', { type: 1, factoryScoped: false, readOnly: true }),
    card('HomeRollerRegrind', 'PKKXG_GUIDE_ROLLER_REGRIND', { type: 2, factoryScoped: false, readOnly: true }),
    card('HomeFineSpinningBreak', 'PKKXG_FINE_SPINNING_BREAK', { showWipingPlan: true }),
  ],

  /** Roller shop section chief */
  PKGDZ_USER: [
    card('HomeTopSection/PGGDZ'),
    card('HomeSchedule/PKGDZ', 'PKGDZ_SCHEDULE'),
    card('HomeRepairOrder/PKGDZ', 'PKGDZ_REPAIR_ORDER_REPAIR_TASK'),
    card('HomeDustCleaningRecord', 'PKGDZ_DUST_CLEANING_RECORD'),
    card('HomeRollerAbnormal', 'PKKXG_ROLLER_ABNORMAL', { showFactorySwitch: true, showSubmitRecord: false }),
    card('HomeRollerRegrind', 'PKGDZ_DRAFTING_ROLLER_REGRIND', { type: 1, readOnly: true }),
    card('HomeRollerRegrind', 'PKGDZ_GUIDE_ROLLER_REGRIND', { type: 2, readOnly: true }),
  ],

  /** Air-conditioning repair worker */
  KTWXG_USER: [
    card('HomeTopSection/ZLWXG'),
    card('HomeRepairOrder/XSWXG', taskCodes('KTWXG'), { showRankingButtons: false }),
    card('HomeCheckPoint', 'KTWXG_CHECK_POINT', { inspects: true }),
    card('HomeTodayWiping/ZLWXG', 'KTWXG_TODAY_WIPING'),
    card('HomeHandOver', 'KTWXG_HAND_OVER'),
    card('HomeCareOrderZone', 'KTWXG_CARE_ORDER_ZONE'),
    card('HomeRepairList', 'KTWXG_REPAIR_LIST', { showRankingButtons: false }),
    card('HomeShiftRecord/ZLWXG', 'KTWXG_SHIFT_RECORD'),
    card('HomeFineSpinningBreak', 'KTWXG_FINE_SPINNING_BREAK'),
    card('mod/warning/home', 'KTWXG_WARNING'),
  ],

  /** Air-conditioning section chief */
  KTGDZ_USER: [
    card('HomeTopSection/KTGDZ'),
    card('HomeScheduleDZ/KTGDZ', 'KTGDZ_SCHEDULE'),
    card('HomeRepairOrder/WXGDZ', taskCodes('KTGDZ'), { showRankingButtons: false }),
    card('HomeCheckPoint', undefined, { inspects: false }),
    card('HomeCareOrderZone', undefined, { onlyFigures: true, withoutRankings: true }),
    card('HomeWipingStatistics/ZLGDZ', 'KTGDZ_WIPING_STATISTICS'),
    card('HomeHandOver', 'KTGDZ_HAND_OVER', { showScoreButton: true, showCounts: true }),
    card('HomeShiftRecord/ZLGDZ', 'KTGDZ_SHIFT_RECORD'),
    card('HomeFineSpinningBreak', 'KTGDZ_FINE_SPINNING_BREAK'),
    card('mod/warning/home', 'KTGDZ_WARNING'),
  ],

  /** Laboratory tester */
  SYY_USER: [
    card('HomeTopSection/SYY'),
    card('HomeQualityReport', 'SYY_QUALITY_REPORT'),
    card('mod/quality/home', 'SYY_QUALITY_ANALYSIS'),
  ],

  /** Laboratory group leader */
  SYSZZ_USER: [
    card('HomeTopSection/SYSZZ'),
    card('HomeSchedule/PKGDZ', 'SYSZZ_SCHEDULE'),
    card('HomeQualityReport', 'SYSZZ_QUALITY_REPORT'),
    card('mod/quality/home', 'SYSZZ_QUALITY_ANALYSIS'),
  ],

  /** Laboratory supervisor */
  SYZG_USER: [
    card('HomeTopSection/SYZG'),
    card('HomeSchedule/PKGDZ', 'SYZG_SCHEDULE'),
    card('HomeQualityReport', 'SYZG_QUALITY_REPORT'),
    card('mod/quality/home', 'SYZG_QUALITY_ANALYSIS'),
    card('HomeProcessGridProductionStats', undefined, { showFactoryTabs: true }),
    card('HomeFineSpinningBreak/YQZ', 'SYZG_FINE_SPINNING_BREAK'),
  ],
} satisfies Homes
