import { taskCodes } from '../moduleCodes'
import { card, type Homes } from './card'

export default {
  /** Worker who wipes spinning frames */
  XSKCG_USER: [
    card('HomeTopSection/KCG'),
    card('HomeHandOver', 'KCG_HAND_OVER'),
    card('HomewipingPlanAnalysis', 'KCG_WIPING_PLAN_ANALYSIS'),
    card('HomeRepairList', 'KCG_REPAIR_LIST'),
    card('HomeFineSpinningBreak', 'KCG_FINE_SPINNING_BREAK'),
    card('HomeInventoryStatistics', 'KCG_INVENTORY_STATISTICS'),
  ],

  /** Group leader of the workers who wipe spinning frames */
  XSKCZZ_USER: [
    card('HomeTopSection/KCDZ'),
    card('HomeWipingOrderZone', 'KCDZ_WIPING_ORDER_ZONE'),
    card('HomeHandOver', 'KCDZ_HAND_OVER', { showScoreButton: true }),
    card('HomeFineSpinningPrediction', 'KCDZ_FINE_SPINNING_PREDICTION'),
    card('HomewipingPlanAnalysis', 'KCDZ_WIPING_PLAN_ANALYSIS', { showAverageTime: true }),
    card('HomeFineSpinningBreak', 'KCDZ_FINE_SPINNING_BREAK'),
    card('HomeInventoryStatistics', 'KCDZ_INVENTORY_STATISTICS'),
  ],

  /** Worker who changes rovings */
  XSHSG_USER: [
    card('HomeTopSection/HSG'),
    card('HomeRovingChangePrediction', 'HSG_ROVING_CHANGE_PREDICTION'),
    card('HomeRovingChangeInterval/HSG', 'HSG_ROVING_CHANGE_INTERVAL'),
    card('HomeFineSpinningBreak/HSG', 'HSG_FINE_SPINNING_BREAK'),
    card('HomeRepairList', 'HSG_REPAIR_LIST'),
    card('HomeSchedule/HSG', 'HSG_SCHEDULE'),
  ],

  /** Section chief of the electricians */
  ELEFOREMAN_USER: [
    card('HomeTopSection/WXDQGDZ'),
    card('HomeRepairOrder/WXDQGDZ', taskCodes('DQWXGDZ')),
    card('HomeTodayWiping/WXDQGDZ', 'DQWXGDZ_TODAY_WIPING'),
    card('HomeWipingStatistics', 'DQWXGDZ_WIPING_STATISTICS'),
    card('HomewipingPlanAnalysis', 'DQWXGDZ_WIPING_PLAN_ANALYSIS'),
    card('HomeSchedule/WXDQGDZ', 'DQWXGDZ_SCHEDULE'),
    card('HomeFineSpinningBreak', 'DQWXGDZ_FINE_SPINNING_BREAK'),
    card('HomeShiftRecord/WXDQGDZ', 'DQWXGDZ_SHIFT_RECORD'),
    card('HomeInventoryStatistics', 'DQWXGDZ_INVENTORY_STATISTICS'),
    card('mod/energe/home', 'DQWXGDZ_ENERGY_ANALYSIS'),
  ],

  /** Worker who cares for the parts of spinning frames */
  XSUPKEEP_USER: [
    card('HomeTopSection/BYG'),
    card('HomeCareOrderZone'),
    card('HomeRepairList'),
    card('HomewipingPlanAnalysis', 'BYG_WIPING_PLAN_ANALYSIS'),
    card('HomeInventoryStatistics'),
  ],

  /** Cleaner of the spinning workshop */
  XSCLEANER_USER: [
    card('HomeTopSection/XSQJG'),
    card('HomeMyWatch/XSQJG', 'XSCLEANER_MY_WATCH'),
    card('HomeFineSpinningBreak', 'XSCLEANER_FINE_SPINNING_BREAK'),
    card('HomeRepairList', 'XSCLEANER_REPAIR_LIST'),
  ],

  /** Workshop cleaner */
  WORKSHOPCLEANER_USER: [
    card('HomeTopSection/XCQJG'),
    card('HomeSchedule/XCQJG', 'WORKSHOPCLEANER_SCHEDULE'),
    card('HomeRepairList', 'WORKSHOPCLEANER_REPAIR_LIST', { showRankingButtons: false }),
  ],

  /** Worker who mops the floor of the spinning workshop */
  XSTDG_USER: [
    card('HomeTopSection/XSTDG'),
    card('HomeRepairList', 'XSTDG_REPAIR_LIST'),
  ],

  /** All-round worker who enters the daily work records */
  SCWNG_USER: [
    card('HomeTopSection/SCWNG'),
    card('HomeFineSpinningBreak', 'SCWNG_FINE_SPINNING_BREAK'),
    card('mod/rovingBreak/home', 'SCWNG_ROVING_BREAK'),
    card('HomeDailyWorkRecord', 'SCWNG_DAILY_WORK_RECORD'),
    card('HomeRovingChangePrediction', 'SCWNG_ROVING_CHANGE_PREDICTION'),
    card('HomeRovingChangeInterval/HSG', 'SCWNG_ROVING_CHANGE_INTERVAL'),
    card('mod/pushingWarning/home', 'ZLZZ_PUSHING_WARNING'),
    card('HomeAlarmList', 'SCWNG_ALARM_LIST'),
    card('HomeRepairList', 'SCWNG_REPAIR_LIST', { showRankingButtons: false }),
  ],

  /** New worker in training */
  NEW_USER: [
    card('HomeTopSection/NEWWORKER'),
  ],
} satisfies Homes
