import { card, home, type Homes } from './card'

export default {
  /** Blowing room operator */
  QHDCG_USER: home('QHDCG', [
    'HomeTopSection/QHDCG', 'HomeCottonPlate', 'HomeRepairList', 'HomeAlarmList', 'HomeGrandstand', 'HomeHandOver',
  ]),

  /** Operator of carding machines */
  SMDCG_USER: home('SMDCG', [
    'HomeTopSection/SMDCG', 'HomeRepairList', 'HomeAlarmList', 'HomeGrandstand', 'HomeHandOver',
  ]),

  /** Lap former operator */
  TJDCG_USER: home('TJDCG', [
    'HomeTopSection', 'HomeRepairList', 'HomeAlarmList',
    card('HomeGrandstand', { code: 'SMDCG_GRANDSTAND' }),
    'HomeHandOver',
  ]),

  /** Comber operator */
  JSDCG_USER: home('JSDCG', [
    'HomeTopSection', 'HomeRepairList', 'HomeAlarmList', 'HomeGrandstand', 'HomeHandOver',
  ]),

  /** Worker who packs the dust from the filters */
  LCDBG_USER: home('LCDBG', [
    'HomeTopSection/LCDBG', 'HomeRepairList', 'HomeAlarmList', 'HomeShiftRecord/ZLWXG',
  ]),

  /** Blowing and carding repair worker */
  QSLWXG_USER: home('QSLWXG', [
    'HomeTopSection/ZLWXG', 'HomeRepairOrder/ZLWXG', 'HomeCheckPoint', 'HomeTodayWiping/ZLWXG', 'HomeHandOver',
    'HomeCareOrderZone', 'HomeRepairList', 'HomeInventoryStatistics',
  ]),

  /** Group leader of pre-drawing, lap and combing */
  JBCZZ_USER: home('JBCZZ', [
    'HomeTopSection/groupLeader', 'HomeSchedule/XSZZ', 'HomeManualAlarm',
    card('HomeAlarmList', { code: 'JBCZZ_MACHINE_ALARM' }),
    'mod/warning/home',
  ]),

  /** Blowing and carding group leader */
  QSLZZ_USER: home('QSLZZ', [
    card('HomeTopSection/groupLeader', { showMore: false }),
    'HomeSchedule/XSZZ', 'HomeManualAlarm',
    card('HomeAlarmList', { code: 'QSLZZ_MACHINE_ALARM' }),
  ]),

  /** Blowing and carding section chief */
  QSLGDZ_USER: home('QSLGDZ', [
    'HomeTopSection/QSLGDZ', 'HomeScheduleDZ/ZLGDZ', 'HomeRepairOrder/ZLGDZ',
    card('HomeCheckPoint', { inspects: false, code: null }),
    card('HomeCareOrderZone', { onlyFigures: true, code: null }),
    'HomeWipingStatistics/ZLGDZ',
    card('HomeHandOver', { showCounts: true }),
    'mod/energe/home', 'mod/warning/home',
  ]),

  /** Blowing and carding coach */
  QSLJL_USER: home('QSLCOACH', [
    'HomeTopSection/QSLJL', 'HomeCottonPlate', 'HomeDustPacking',
    card('HomeHandOver', { showScoreButton: true, showCounts: true }),
    'HomeRepairStatistics/ZLJL', 'mod/quality/home', 'mod/energe/home', 'HomeSchedule/ZLJL',
  ]),
} satisfies Homes
