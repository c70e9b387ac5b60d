import { taskCodes } from '../moduleCodes'
import { card, type Homes } from './card'

export default {
  /** Blowing room operator */
  QHDCG_USER: [
    card('HomeTopSection/QHDCG'),
    card('HomeCottonPlate', 'QHDCG_COTTON_PLATE'),
    card('HomeRepairList', 'QHDCG_REPAIR_LIST'),
    card('HomeAlarmList', 'QHDCG_ALARM_LIST'),
    card('HomeGrandstand', 'QHDCG_GRANDSTAND'),
    card('HomeHandOver', 'QHDCG_HAND_OVER'),
  ],

  /** Operator of carding machines */
  SMDCG_USER: [
    card('HomeTopSection/SMDCG'),
    card('HomeRepairList', 'SMDCG_REPAIR_LIST'),
    card('HomeAlarmList', 'SMDCG_ALARM_LIST'),
    card('HomeGrandstand', 'SMDCG_GRANDSTAND'),
    card('HomeHandOver', 'SMDCG_HAND_OVER'),
  ],

  /** Lap former operator */
  TJDCG_USER: [
    card('HomeTopSection'),
    card('HomeRepairList', 'TJDCG_REPAIR_LIST'),
    card('HomeAlarmList', 'TJDCG_ALARM_LIST'),
    card('HomeGrandstand', 'SMDCG_GRANDSTAND'),
    card('HomeHandOver', 'TJDCG_HAND_OVER'),
  ],

  /** Comber operator */
  JSDCG_USER: [
    card('HomeTopSection'),
    card('HomeRepairList', 'JSDCG_REPAIR_LIST'),
    card('HomeAlarmList', 'JSDCG_ALARM_LIST'),
    card('HomeGrandstand', 'JSDCG_GRANDSTAND'),
    card('HomeHandOver', 'JSDCG_HAND_OVER'),
  ],

  /** Worker who packs the dust from the filters */
  LCDBG_USER: [
    card('HomeTopSection/LCDBG'),
    card('HomeRepairList', 'LCDBG_REPAIR_LIST'),
    card('HomeAlarmList', 'LCDBG_ALARM_LIST'),
    card('HomeShiftRecord/ZLWXG', 'LCDBG_SHIFT_RECORD'),
  ],

  /** Blowing and carding repair worker */
  QSLWXG_USER: [
    card('HomeTopSection/ZLWXG'),
    card('HomeRepairOrder/ZLWXG', taskCodes('QSLWXG')),
    card('HomeCheckPoint', 'QSLWXG_CHECK_POINT', { inspects: true }),
    card('HomeTodayWiping/ZLWXG', 'QSLWXG_TODAY_WIPING'),
    card('HomeHandOver', 'QSLWXG_HAND_OVER'),
    card('HomeCareOrderZone', 'QSLWXG_CARE_ORDER_ZONE'),
    card('HomeRepairList', 'QSLWXG_REPAIR_LIST'),
    card('HomeInventoryStatistics', 'QSLWXG_INVENTORY_STATISTICS'),
  ],

  /** Group leader of pre-drawing, lap and combing */
  JBCZZ_USER: [
    card('HomeTopSection/groupLeader'),
    card('HomeSchedule/XSZZ', 'JBCZZ_SCHEDULE'),
    card('HomeManualAlarm', 'JBCZZ_MANUAL_ALARM'),
    card('HomeAlarmList', 'JBCZZ_MACHINE_ALARM'),
    card('mod/warning/home', 'JBCZZ_WARNING'),
  ],

  /** Blowing and carding group leader */
  QSLZZ_USER: [
    card('HomeTopSection/groupLeader', undefined, { showMore: false }),
    card('HomeSchedule/XSZZ', 'QSLZZ_SCHEDULE'),
    card('HomeManualAlarm', 'QSLZZ_MANUAL_ALARM'),
    card('HomeAlarmList', 'QSLZZ_MACHINE_ALARM'),
  ],

  /** Blowing and carding section chief */
  QSLGDZ_USER: [
    card('HomeTopSection/QSLGDZ'),
    card('HomeScheduleDZ/ZLGDZ', 'QSLGDZ_SCHEDULE'),
    card('HomeRepairOrder/ZLGDZ', taskCodes('QSLGDZ')),
    card('HomeCheckPoint', undefined, { inspects: false }),
    card('HomeCareOrderZone', undefined, { onlyFigures: true }),
    card('HomeWipingStatistics/ZLGDZ', 'QSLGDZ_WIPING_STATISTICS'),
    card('HomeHandOver', 'QSLGDZ_HAND_OVER', { showCounts: true }),
    card('mod/energe/home', 'QSLGDZ_ENERGY_ANALYSIS'),
    card('mod/warning/home', 'QSLGDZ_WARNING'),
  ],

  /** Blowing and carding coach */
  QSLJL_USER: [
    card('HomeTopSection/QSLJL'),
    card('HomeCottonPlate', 'QSLCOACH_COTTON_PLATE'),
    card('HomeDustPacking', 'QSLCOACH_DUST_PACKING'),
    card('HomeHandOver', 'QSLCOACH_HAND_OVER', { showScoreButton: true, showCounts: true }),
    card('HomeRepairStatistics/ZLJL', 'QSLCOACH_REPAIR_STATISTICS'),
    card('mod/quality/home', 'QSLCOACH_QUALITY_ANALYSIS'),
    card('mod/energe/home', 'QSLCOACH_ENERGY_ANALYSIS'),
    card('HomeSchedule/ZLJL', 'QSLCOACH_SCHEDULE'),
  ],
} satisfies Homes
