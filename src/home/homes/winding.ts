import { taskCodes } from '../moduleCodes'
import { card, type Homes } from './card'

export default {
  /** Winding machine operator */
  ZLDCG_USER: [
    card('HomeTopSection'),
    card('HomeRepairList', 'ZLDCG_REPAIR_LIST'),
    card('HomeSingleSpindleAbnormal', 'ZLDCG_SINGLE_SPINDLE_ABNORMAL'),
    card('HomeAlarmList', 'ZLDCG_ALARM_LIST'),
    card('HomeGrandstand', 'ZLDCG_GRANDSTAND'),
  ],

  /** Winding repair worker */
  ZLWXG_USER: [
    card('HomeTopSection/ZLWXG'),
    card('HomeRepairOrder/ZLWXG', taskCodes('ZLWXG')),
    card('HomeCheckPoint', 'ZLWXG_CHECK_POINT', { inspects: true }),
    card('HomeTodayWiping/ZLWXG', 'ZLWXG_TODAY_WIPING'),
    card('HomeHandOver', 'ZLWXG_HAND_OVER'),
    card('HomeCareOrderZone', 'ZLWXG_CARE_ORDER_ZONE'),
    card('HomeSingleSpindleAbnormal', 'ZLWXG_SINGLE_SPINDLE_ABNORMAL'),
    card('HomeRepairList', 'ZLWXG_REPAIR_LIST'),
    card('HomeShiftRecord/ZLWXG', 'ZLWXG_SHIFT_RECORD'),
    card('HomeInventoryStatistics', 'ZLWXG_INVENTORY_STATISTICS'),
  ],

  /** Winding section chief */
  ZLGDZ_USER: [
    card('HomeTopSection/ZLGDZ'),
    card('HomeScheduleDZ/ZLGDZ', 'ZLGDZ_SCHEDULE'),
    card('HomeRepairOrder/ZLGDZ', taskCodes('ZLGDZ')),
    card('HomeCheckPoint', undefined, { inspects: false }),
    card('HomeCareOrderZone', undefined, { onlyFigures: true }),
    card('HomeWipingStatistics/ZLGDZ', 'ZLGDZ_WIPING_STATISTICS'),
    card('HomeHandOver', 'ZLGDZ_HAND_OVER', { showCounts: true }),
    card('HomeShiftRecord/ZLGDZ', 'ZLGDZ_SHIFT_RECORD'),
    card('mod/quality/home', 'ZLGDZ_QUALITY_ANALYSIS'),
  ],

  /** Winding group leader */
  ZLZZ_USER: [
    card('HomeTopSection/groupLeader', undefined, { approvals: ['reissue', 'leave', 'outputError', 'machineError'] }),
    card('mod/pushingWarning/home', 'ZLZZ_PUSHING_WARNING'),
    card('HomeSchedule/XSZZ', 'ZLZZ_SCHEDULE'),
    card('HomeManualAlarm', 'ZLZZ_MANUAL_ALARM'),
    card('HomeSingleSpindleAbnormal', 'ZLZZ_SINGLE_SPINDLE_ABNORMAL'),
    card('HomeMachineAlarm', 'ZLZZ_MACHINE_ALARM'),
    card('mod/quality/home', 'ZLZZ_QUALITY_ANALYSIS'),
  ],

  /** Worker who brings bobbins and takes yarn away */
  ZLTSG_USER: [
    card('HomeTopSection/ZLTSG'),
    card('mod/pushingWarning/home', 'ZLTSG_PUSHING_WARNING'),
    card('HomeMyWatch/ZLTSG', 'ZLTSG_MY_WATCHLT', { type: 1 }),
    card('HomeMyWatch/ZLTSG', 'ZLTSG_MY_WATCHXS', { type: 2 }),
    card('HomeRepairList', 'ZLTSG_REPAIR_LIST'),
  ],

  /** Winding coach */
  ZLCOACH_USER: [
    card('HomeTopSection/QSLJL'),
    card('HomeHandOver', 'ZLJL_HAND_OVER', { showScoreButton: true, showCounts: true }),
    card('HomeRepairStatistics/ZLJL', 'ZLJL_REPAIR_STATISTICS'),
    card('mod/quality/home', 'ZLJL_QUALITY_ANALYSIS'),
    card('mod/energe/home', 'ZLJL_ENERGY_ANALYSIS'),
    card('HomeSchedule/ZLJL', 'ZLJL_SCHEDULE'),
  ],

  /** Worker who mops the floor of the winding workshop */
  ZLTDG_USER: [
    card('HomeTopSection/ZLTDG'),
    card('HomeSchedule/ZLTDG', 'ZLTDG_SCHEDULE'),
    card('HomeRepairList', 'ZLTDG_REPAIR_LIST'),
  ],

  /** Worker who packs finished cones of yarn */
  CPDBG_USER: [
    card('HomeTopSection/CPDBG'),
    card('HomeRepairList', 'CPDBG_REPAIR_LIST'),
    card('HomeAlarmList/CPDBG', 'CPDBG_ALARM_LIST'),
    card('HomeShiftRecord/ZLWXG', 'CPDBG_SHIFT_RECORD'),
  ],
} satisfies Homes
