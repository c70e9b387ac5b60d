import { card, home, type Homes } from './card'

export default {
  /** Roving frame operator */
  CSDCG_USER: home('CSDCG', [
    'HomeTopSection/CSDCG', 'HomeRepairList', 'HomeAlarmList', 'HomeGrandstand', 'mod/rovingBreak/home', 'HomeHandOver',
  ]),

  /** Drawing frame operator */
  BTDCG_USER: home('BTDCG', [
    'HomeTopSection/BTDCG', 'HomeRepairList', 'HomeAlarmList', 'HomeGrandstand', 'HomeHandOver',
  ]),

  /** Worker who sends rovings from the roving frames to the spinning frames */
  CXLDD_USER: home('CXLDD', [
    'HomeTopSection/HSG',
    card('HomeRovingChangePrediction', { readOnly: true }),
    'HomeRovingChangeInterval/HSG', 'HomeWindingOutput', 'HomeRovingStock', 'HomeRepairList', 'HomeSchedule/HSG',
  ]),

  /** Drawing and roving repair worker */
  BCWXG_USER: home('BCWXG', [
    'HomeTopSection/ZLWXG', 'HomeRepairOrder/ZLWXG', 'HomeCheckPoint', 'HomeTodayWiping/ZLWXG', 'HomeHandOver',
    'HomeCareOrderZone', 'HomeRepairList', 'HomeShiftRecord/ZLWXG', 'HomeInventoryStatistics',
  ]),

  /** Drawing and roving group leader */
  BCZZ_USER: home('BCZZ', [
    'HomeTopSection/groupLeader', 'HomeSchedule/XSZZ', 'HomeManualAlarm', 'HomeMachineAlarm', 'mod/rovingBreak/home',
    'mod/warning/home',
  ]),

  /** Drawing and roving section chief */
  BCGDZ_USER: home('BCGDZ', [
    'HomeTopSection/BCGDZ', 'HomeScheduleDZ/ZLGDZ', 'HomeRepairOrder/ZLGDZ',
    card('HomeCheckPoint', { inspects: false, code: null }),
    card('HomeCareOrderZone', { onlyFigures: true, code: null }),
    'HomeWipingStatistics/ZLGDZ',
    card('HomeHandOver', { showCounts: true }),
    'HomeShiftRecord/ZLGDZ',
  ]),

  /** Drawing and roving coach */
  BCCOACH_USER: home('BCJL', [
    'HomeTopSection/QSLJL',
    card('HomeHandOver', { showScoreButton: true, showCounts: true }),
    'HomeRepairStatistics/ZLJL', 'mod/rovingBreak/home', 'mod/qualityRoving/home', 'mod/energe/home', 'HomeSchedule/ZLJL',
  ]),
} satisfies Homes
