/*
 * Gives each spinning role its home as a list of cards in display order, where a plain string is a
 * card without options and card() adds some. index.ts merges these lists with those of the other
 * areas, and homeOf frames the one it picks. For XSDCG_USER this puts HomeNotification between
 * HomeTopSection and HomeRepairList, and the attendance card and HomeMyLife after HomeHandOver.
 * All roles here are in ownHomeFirst, so they keep these homes even if the user manages
 * dormitories.
 */
import { card, home, type Homes } from './card'

/**
 * The first argument of home can't be derived from the key: XSDCG_USER passes 'DCG', XSWXG_USER
 * 'WXG' and XSCOACH_USER 'XSJL'. Three cards of DQWXG_USER name codes that begin with WXG, not
 * DQWXG, so keep them when you edit that list. The closing satisfies checks the lists but leaves
 * the exact keys in the type. The Record type of homes in index.ts relies on them: remove a role
 * here and the type check fails there.
 */
export default {
  /** Spinning machine operator */
  XSDCG_USER: home('DCG', [
    'HomeTopSection', 'HomeRepairList', 'HomeAlarmList', 'HomeGrandstand', 'HomeFineSpinningBreak', 'HomewipingPlanAnalysis',
    'HomeHandOver',
  ]),

  /** Spinning repair worker */
  XSWXG_USER: home('WXG', [
    'HomeTopSection/XSWXG', 'HomeRepairOrder/XSWXG', 'HomeCheckPoint', 'HomeTodayWiping/WXDQGDZ', 'HomeCareOrderZone',
    'HomeRepairList', 'HomeMyWatch/XSWXG', 'HomeFineSpinningBreak', 'HomeShiftRecord/XSWXG', 'HomeInventoryStatistics',
  ]),

  /** Electrician */
  DQWXG_USER: home('DQWXG', [
    'HomeTopSection/XSWXG', 'HomeRepairOrder/XSWXG', 'HomeTodayWiping/XSWXG', 'HomeSchedule/DQWXG',
    card('HomeShiftRecord/XSWXG', { code: 'WXG_SHIFT_RECORD' }),
    card('HomeFineSpinningBreak', { code: 'WXG_FINE_SPINNING_BREAK' }),
    card('HomeInventoryStatistics', { code: 'WXG_INVENTORY_STATISTICS' }),
  ]),

  /** Spinning group leader */
  XSZZ_USER: home('XSZZ', [
    'HomeTopSection/XSZZ', 'HomeSchedule/XSZZ', 'HomeManualAlarm', 'HomeMachineAlarm', 'HomeFineSpinningBreak',
    'HomeRovingChangePrediction', 'HomeRovingChangeInterval/HSG', 'HomewipingPlanAnalysis', 'mod/warning/home',
  ]),

  /** Leader of everybody who works in a shift */
  YZBZ_USER: home('YZBZ', [
    'HomeTopSection/YZBZ', 'HomeSchedule/YZBZ', 'HomeRepairStatistics/YZBZ', 'HomeFineSpinningBreak',
    'HomeRovingChangePrediction', 'HomeRovingChangeInterval/HSG',
    card('HomeHandOver', { showCounts: true }),
    'HomewipingPlanAnalysis', 'mod/quality/home', 'mod/energe/home', 'mod/warning/home',
    card('HomeDailyWorkRecord', { canSubmit: false }),
  ]),

  /** Spinning coach */
  XSCOACH_USER: home('XSJL', [
    'HomeTopSection/XSJL', 'HomeSchedule/XSJL',
    card('HomeHandOver', { showScoreButton: true, showCounts: true }),
    'HomewipingPlanAnalysis', 'HomeRepairStatistics/XSJL', 'HomeFineSpinningBreak', 'mod/quality/home', 'mod/energe/home',
  ]),

  /** Leader of the spinning repair workers */
  XSWXDZ_USER: home('XSWXDZ', [
    'HomeTopSection/WXGDZ', 'HomeScheduleDZ/WXGDZ', 'HomeRepairOrder/WXGDZ', 'HomeCheckPoint', 'HomeCareOrderZone',
    'HomeWipingStatistics', 'HomeMyWatch/WXGDZ', 'HomeFineSpinningBreak', 'HomeShiftRecord/WXGDZ', 'HomeInventoryStatistics',
  ]),

  /** Spinning section chief */
  XSGDZ_USER: home('XSGDZ', [
    card('HomeTopSection/WXGDZ', { adjustsTeams: true }),
    'HomeScheduleDZ/WXGDZ', 'HomeRepairOrder/WXGDZ',
    card('HomeCheckPoint', { inspects: false, code: null }),
    card('HomeCareOrderZone', { onlyFigures: true, code: null }),
    card('HomeWipingStatistics', { canStart: true }),
    card('HomeHandOver', { showScoreButton: true, showCounts: true }),
    'HomewipingPlanAnalysis', 'HomeFineSpinningBreak',
    card('HomeDoffingAnomaly', { code: 'XSGDZ_DOFFER_WARN' }),
    'HomeShiftRecord/WXGDZ', 'mod/warning/home', 'mod/energe/home',
  ]),
} satisfies Homes
