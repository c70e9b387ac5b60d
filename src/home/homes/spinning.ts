import { taskCodes } from '../moduleCodes'
import { card, type Homes } from './card'

export default {
  /** Spinning machine operator */
  XSDCG_USER: [
    card('HomeTopSection'),
    card('HomeRepairList', 'DCG_REPAIR_LIST'),
    card('HomeAlarmList', 'DCG_ALARM_LIST'),
    card('HomeGrandstand', 'DCG_GRANDSTAND'),
    card('HomeFineSpinningBreak', 'DCG_FINE_SPINNING_BREAK'),
    card('HomewipingPlanAnalysis', 'DCG_WIPING_PLAN_ANALYSIS'),
    card('HomeHandOver', 'DCG_HAND_OVER'),
  ],

  /** Spinning repair worker */
  XSWXG_USER: [
    card('HomeTopSection/XSWXG'),
    card('HomeRepairOrder/XSWXG', taskCodes('WXG')),
    card('HomeCheckPoint', 'WXG_CHECK_POINT', { inspects: true }),
    card('HomeTodayWiping/WXDQGDZ', 'WXG_TODAY_WIPING'),
    card('HomeCareOrderZone', 'WXG_CARE_ORDER_ZONE'),
    card('HomeRepairList', 'WXG_REPAIR_LIST'),
    card('HomeMyWatch/XSWXG', 'WXG_MY_WATCH'),
    card('HomeFineSpinningBreak', 'WXG_FINE_SPINNING_BREAK'),
    card('HomeShiftRecord/XSWXG', 'WXG_SHIFT_RECORD'),
    card('HomeInventoryStatistics', 'WXG_INVENTORY_STATISTICS'),
  ],

  /** Electrician */
  DQWXG_USER: [
    card('HomeTopSection/XSWXG'),
    card('HomeRepairOrder/XSWXG', taskCodes('DQWXG')),
    card('HomeTodayWiping/XSWXG', 'DQWXG_TODAY_WIPING'),
    card('HomeSchedule/DQWXG', 'DQWXG_SCHEDULE'),
    card('HomeShiftRecord/XSWXG', 'WXG_SHIFT_RECORD'),
    card('HomeFineSpinningBreak', 'WXG_FINE_SPINNING_BREAK'),
    card('HomeInventoryStatistics', 'WXG_INVENTORY_STATISTICS'),
  ],

  /** Spinning group leader */
  XSZZ_USER: [
    card('HomeTopSection/XSZZ'),
    card('HomeSchedule/XSZZ', 'XSZZ_SCHEDULE'),
    card('HomeManualAlarm', 'XSZZ_MANUAL_ALARM'),
    card('HomeMachineAlarm', 'XSZZ_MACHINE_ALARM'),
    card('HomeFineSpinningBreak', 'XSZZ_FINE_SPINNING_BREAK'),
    card('HomeRovingChangePrediction', 'XSZZ_ROVING_CHANGE_PREDICTION'),
    card('HomeRovingChangeInterval/HSG', 'XSZZ_ROVING_CHANGE_INTERVAL'),
    card('HomewipingPlanAnalysis', 'XSZZ_WIPING_PLAN_ANALYSIS'),
    card('mod/warning/home', 'XSZZ_WARNING'),
  ],

  /** Leader of everybody who works in a shift */
  YZBZ_USER: [
    card('HomeTopSection/YZBZ'),
    card('HomeSchedule/YZBZ', 'YZBZ_SCHEDULE'),
    card('HomeRepairStatistics/YZBZ', 'YZBZ_REPAIR_STATISTICS'),
    card('HomeFineSpinningBreak', 'YZBZ_FINE_SPINNING_BREAK'),
    card('HomeRovingChangePrediction', 'YZBZ_ROVING_CHANGE_PREDICTION'),
    card('HomeRovingChangeInterval/HSG', 'YZBZ_ROVING_CHANGE_INTERVAL'),
    card('HomeHandOver', 'YZBZ_HAND_OVER', { showCounts: true }),
    card('HomewipingPlanAnalysis', 'YZBZ_WIPING_PLAN_ANALYSIS'),
    card('mod/quality/home', 'YZBZ_QUALITY_ANALYSIS'),
    card('mod/energe/home', 'YZBZ_ENERGY_ANALYSIS'),
    card('mod/warning/home', 'YZBZ_WARNING'),
    card('HomeDailyWorkRecord', 'YZBZ_DAILY_WORK_RECORD', { canSubmit: false }),
  ],

  /** Spinning coach */
  XSCOACH_USER: [
    card('HomeTopSection/XSJL'),
    card('HomeSchedule/XSJL', 'XSJL_SCHEDULE'),
    card('HomeHandOver', 'XSJL_HAND_OVER', { showScoreButton: true, showCounts: true }),
    card('HomewipingPlanAnalysis', 'XSJL_WIPING_PLAN_ANALYSIS'),
    card('HomeRepairStatistics/XSJL', 'XSJL_REPAIR_STATISTICS'),
    card('HomeFineSpinningBreak', 'XSJL_FINE_SPINNING_BREAK'),
    card('mod/quality/home', 'XSJL_QUALITY_ANALYSIS'),
    card('mod/energe/home', 'XSJL_ENERGY_ANALYSIS'),
  ],

  /** Leader of the spinning repair workers */
  XSWXDZ_USER: [
    card('HomeTopSection/WXGDZ', undefined, { adjustsTeams: false }),
    card('HomeScheduleDZ/WXGDZ', 'XSWXDZ_SCHEDULE'),
    card('HomeRepairOrder/WXGDZ', taskCodes('XSWXDZ')),
    card('HomeCheckPoint', 'XSWXDZ_CHECK_POINT', { inspects: true }),
    card('HomeCareOrderZone', 'XSWXDZ_CARE_ORDER_ZONE'),
    card('HomeWipingStatistics', 'XSWXDZ_WIPING_STATISTICS'),
    card('HomeMyWatch/WXGDZ', 'XSWXDZ_MY_WATCH'),
    card('HomeFineSpinningBreak', 'XSWXDZ_FINE_SPINNING_BREAK'),
    card('HomeShiftRecord/WXGDZ', 'XSWXDZ_SHIFT_RECORD'),
    card('HomeInventoryStatistics', 'XSWXDZ_INVENTORY_STATISTICS'),
  ],

  /** Spinning section chief */
  XSGDZ_USER: [
    card('HomeTopSection/WXGDZ', undefined, { adjustsTeams: true }),
    card('HomeScheduleDZ/WXGDZ', 'XSGDZ_SCHEDULE'),
    card('HomeRepairOrder/WXGDZ', taskCodes('XSGDZ')),
    card('HomeCheckPoint', undefined, { inspects: false }),
    card('HomeCareOrderZone', undefined, { onlyFigures: true }),
    card('HomeWipingStatistics', 'XSGDZ_WIPING_STATISTICS', { canStart: true }),
    card('HomeHandOver', 'XSGDZ_HAND_OVER', { showScoreButton: true, showCounts: true }),
    card('HomewipingPlanAnalysis', 'XSGDZ_WIPING_PLAN_ANALYSIS'),
    card('HomeFineSpinningBreak', 'XSGDZ_FINE_SPINNING_BREAK'),
    card('HomeDoffingAnomaly', 'XSGDZ_DOFFER_WARN'),
    card('HomeShiftRecord/WXGDZ', 'XSGDZ_SHIFT_RECORD'),
    card('mod/warning/home', 'XSGDZ_WARNING'),
    card('mod/energe/home', 'XSGDZ_ENERGY_ANALYSIS'),
  ],
} satisfies Homes
