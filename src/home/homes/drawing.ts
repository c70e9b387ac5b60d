import { taskCodes } from '../moduleCodes'
import { card, type Homes } from './card'

export default {
  /** Roving frame operator */
  CSDCG_USER: [
    card('HomeTopSection/CSDCG'),
    card('HomeRepairList', 'CSDCG_REPAIR_LIST'),
    card('HomeAlarmList', 'CSDCG_ALARM_LIST'),
    card('HomeGrandstand', 'CSDCG_GRANDSTAND'),
    card('mod/rovingBreak/home', 'CSDCG_ROVING_BREAK'),
    card('HomeHandOver', 'CSDCG_HAND_OVER'),
  ],

  /** Drawing frame operator */
  BTDCG_USER: [
    card('HomeTopSection/BTDCG'),
    card('HomeRepairList', 'BTDCG_REPAIR_LIST'),
    card('HomeAlarmList', 'BTDCG_ALARM_LIST'),
    card('HomeGrandstand', 'BTDCG_GRANDSTAND'),
    card('HomeHandOver', 'BTDCG_HAND_OVER'),
  ],

  /** Worker who sends rovings from the roving frames to the spinning frames */
  CXLDD_USER: [
    card('HomeTopSection/HSG'),
    card('HomeRovingChangePrediction', 'CXLDD_ROVING_CHANGE_PREDICTION', { readOnly: true }),
    card('HomeRovingChangeInterval/HSG', 'CXLDD_ROVING_CHANGE_INTERVAL'),
    card('HomeWindingOutput', 'CXLDD_WINDING_OUTPUT'),
    card('HomeRovingStock', 'CXLDD_ROVING_STOCK'),
    card('HomeRepairList', 'CXLDD_REPAIR_LIST'),
    card('HomeSchedule/HSG', 'CXLDD_SCHEDULE'),
  ],

  /** Drawing and roving repair worker */
  BCWXG_USER: [
    card('HomeTopSection/ZLWXG'),
    card('HomeRepairOrder/ZLWXG', taskCodes('BCWXG')),
    card('HomeCheckPoint', 'BCWXG_CHECK_POINT', { inspects: true }),
    card('HomeTodayWiping/ZLWXG', 'BCWXG_TODAY_WIPING'),
    card('HomeHandOver', 'BCWXG_HAND_OVER'),
    card('HomeCareOrderZone', 'BCWXG_CARE_ORDER_ZONE'),
    card('HomeRepairList', 'BCWXG_REPAIR_LIST'),
    card('HomeShiftRecord/ZLWXG', 'BCWXG_SHIFT_RECORD'),
    card('HomeInventoryStatistics', 'BCWXG_INVENTORY_STATISTICS'),
  ],

  /** Drawing and roving group leader */
  BCZZ_USER: [
    card('HomeTopSection/groupLeader'),
    card('HomeSchedule/XSZZ', 'BCZZ_SCHEDULE'),
    card('HomeManualAlarm', 'BCZZ_MANUAL_ALARM'),
    card('HomeMachineAlarm', 'BCZZ_MACHINE_ALARM'),
    card('mod/rovingBreak/home', 'BCZZ_ROVING_BREAK'),
    card('mod/warning/home', 'BCZZ_WARNING'),
  ],

  /** Drawing and roving section chief */
  BCGDZ_USER: [
    card('HomeTopSection/BCGDZ'),
    card('HomeScheduleDZ/ZLGDZ', 'BCGDZ_SCHEDULE'),
    card('HomeRepairOrder/ZLGDZ', taskCodes('BCGDZ')),
    card('HomeCheckPoint', undefined, { inspects: false }),
    card('HomeCareOrderZone', undefined, { onlyFigures: true }),
    card('HomeWipingStatistics/ZLGDZ', 'BCGDZ_WIPING_STATISTICS'),
    card('HomeHandOver', 'BCGDZ_HAND_OVER', { showCounts: true }),
    card('HomeShiftRecord/ZLGDZ', 'BCGDZ_SHIFT_RECORD'),
  ],

  /** Drawing and roving coach */
  BCCOACH_USER: [
    card('HomeTopSection/QSLJL'),
    card('HomeHandOver', 'BCJL_HAND_OVER', { showScoreButton: true, showCounts: true }),
    card('HomeRepairStatistics/ZLJL', 'BCJL_REPAIR_STATISTICS'),
    card('mod/rovingBreak/home', 'BCJL_ROVING_BREAK'),
    card('mod/qualityRoving/home', 'BCJL_QUALITY_ANALYSIS'),
    card('mod/energe/home', 'BCJL_ENERGY_ANALYSIS'),
    card('HomeSchedule/ZLJL', 'BCJL_SCHEDULE'),
  ],
} satisfies Homes
