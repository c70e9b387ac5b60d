import { card, home, type Homes } from './card'

export default {
  /** Worker who wipes spinning frames */
  XSKCG_USER: home('KCG', [
    'HomeTopSection/KCG', 'HomeHandOver', 'HomewipingPlanAnalysis', 'HomeRepairList', 'HomeFineSpinningBreak',
    'HomeInventoryStatistics',
  ]),

  /** Group leader of the workers who wipe spinning frames */
  XSKCZZ_USER: home('KCDZ', [
    'HomeTopSection/KCDZ', 'HomeWipingOrderZone',
    card('HomeHandOver', { showScoreButton: true }),
    'HomeFineSpinningPrediction',
    card('HomewipingPlanAnalysis', { showAverageTime: true }),
    'HomeFineSpinningBreak', 'HomeInventoryStatistics',
  ]),

  /** Worker who changes rovings */
  XSHSG_USER: home('HSG', [
    'HomeTopSection/HSG', 'HomeRovingChangePrediction', 'HomeRovingChangeInterval/HSG', 'HomeFineSpinningBreak/HSG',
    'HomeRepairList', 'HomeSchedule/HSG',
  ]),

  /** Section chief of the electricians */
  ELEFOREMAN_USER: home('DQWXGDZ', [
    'HomeTopSection/WXDQGDZ', 'HomeRepairOrder/WXDQGDZ', 'HomeTodayWiping/WXDQGDZ', 'HomeWipingStatistics',
    'HomewipingPlanAnalysis', 'HomeSchedule/WXDQGDZ', 'HomeFineSpinningBreak', 'HomeShiftRecord/WXDQGDZ',
    'HomeInventoryStatistics', 'mod/energe/home',
  ]),

  /** Worker who cares for the parts of spinning frames */
  XSUPKEEP_USER: home('BYG', [
    'HomeTopSection/BYG',
    card('HomeCareOrderZone', { code: null }),
    card('HomeRepairList', { code: null }),
    'HomewipingPlanAnalysis',
    card('HomeInventoryStatistics', { code: null }),
  ]),

  /** Cleaner of the spinning workshop */
  XSCLEANER_USER: home('XSCLEANER', [
    'HomeTopSection/XSQJG', 'HomeMyWatch/XSQJG', 'HomeFineSpinningBreak', 'HomeRepairList',
  ]),

  /** Workshop cleaner */
  WORKSHOPCLEANER_USER: home('WORKSHOPCLEANER', [
    'HomeTopSection/XCQJG', 'HomeSchedule/XCQJG',
    card('HomeRepairList', { showRankingButtons: false }),
  ]),

  /** Worker who mops the floor of the spinning workshop */
  XSTDG_USER: home('XSTDG', [
    'HomeTopSection/XSTDG', 'HomeRepairList',
  ]),

  /** All-round worker who enters the daily work records */
  SCWNG_USER: home('SCWNG', [
    'HomeTopSection/SCWNG', 'HomeFineSpinningBreak', 'mod/rovingBreak/home', 'HomeDailyWorkRecord',
    'HomeRovingChangePrediction', 'HomeRovingChangeInterval/HSG',
    card('mod/pushingWarning/home', { code: 'ZLZZ_PUSHING_WARNING' }),
    'HomeAlarmList', 'HomeRepairList',
  ]),

  /** New worker in training */
  NEW_USER: [{ section: 'HomeTopSection/NEWWORKER' }],
} satisfies Homes
