/** The ids of all home cards. The part after the slash names a variant of the card for certain roles. */
export const sectionIds = [
  'HomeNotification',
  'HomeMyLife',

  'HomeTopSection', 'HomeTopSection/BCGDZ', 'HomeTopSection/BTDCG', 'HomeTopSection/BYG', 'HomeTopSection/CPDBG',
  'HomeTopSection/CSDCG', 'HomeTopSection/groupLeader', 'HomeTopSection/HQGLY', 'HomeTopSection/HSG', 'HomeTopSection/KCDZ',
  'HomeTopSection/KCG', 'HomeTopSection/KTGDZ', 'HomeTopSection/LCDBG', 'HomeTopSection/NEWWORKER', 'HomeTopSection/PGGDZ',
  'HomeTopSection/PKKXG', 'HomeTopSection/PKZZG', 'HomeTopSection/QHDCG', 'HomeTopSection/QSLGDZ', 'HomeTopSection/QSLJL',
  'HomeTopSection/SCWNG', 'HomeTopSection/SMDCG', 'HomeTopSection/SYSZZ', 'HomeTopSection/SYY', 'HomeTopSection/SYZG',
  'HomeTopSection/TJWY', 'HomeTopSection/WXDQGDZ', 'HomeTopSection/WXGDZ', 'HomeTopSection/XCQJG', 'HomeTopSection/XSJL',
  'HomeTopSection/XSQJG', 'HomeTopSection/XSTDG', 'HomeTopSection/XSWXG', 'HomeTopSection/XSZZ', 'HomeTopSection/YQZ',
  'HomeTopSection/YYCZ', 'HomeTopSection/YZBZ', 'HomeTopSection/ZLGDZ', 'HomeTopSection/ZLTDG', 'HomeTopSection/ZLTSG',
  'HomeTopSection/ZLWXG',

  // Repairs and alarms
  'HomeRepairOrder/PKGDZ', 'HomeRepairOrder/WXDQGDZ', 'HomeRepairOrder/WXGDZ', 'HomeRepairOrder/XSWXG', 'HomeRepairOrder/ZLGDZ',
  'HomeRepairOrder/ZLWXG',
  'HomeRepairStatistics/XSJL', 'HomeRepairStatistics/YQZ', 'HomeRepairStatistics/YYCZ', 'HomeRepairStatistics/YZBZ',
  'HomeRepairStatistics/ZLJL',
  'HomeMyWatch/WXGDZ', 'HomeMyWatch/XSWXG', 'HomeMyWatch/XSQJG', 'HomeMyWatch/ZLTSG',
  'HomeShiftRecord/WXDQGDZ', 'HomeShiftRecord/WXGDZ', 'HomeShiftRecord/XSWXG', 'HomeShiftRecord/ZLGDZ', 'HomeShiftRecord/ZLWXG',
  'HomeRepairList', 'HomeAlarmList', 'HomeAlarmList/CPDBG', 'HomeManualAlarm', 'HomeMachineAlarm', 'HomeCheckPoint',
  'HomeInventoryStatistics',

  // Output, quality and energy
  'HomeGrandstand', 'HomeProductionStatistics', 'Home7DayProductionData', 'HomeProcessGridProductionStats', 'HomeDailyWatchDetail',
  'HomeDailyWorkRecord', 'HomeDustPacking', 'HomeWindingOutput', 'HomeRovingStock', 'HomeEfficiencyAnalysis', 'HomeEnergyAnalysis',
  'HomeQualityReport', 'HomeCottonPlate',
  'mod/quality/home', 'mod/qualityRoving/home', 'mod/energe/home', 'mod/warning/home', 'mod/pushingWarning/home',

  // Yarn breaks, doffing and roving changes
  'HomeFineSpinningBreak', 'HomeFineSpinningBreak/HSG', 'HomeFineSpinningBreak/YQZ', 'HomeFineSpinningPrediction',
  'HomeRovingChangePrediction', 'HomeRovingChangeInterval/HSG', 'HomeRovingChangeInterval/YQZ', 'HomeDoffingAnomaly',
  'HomeSingleSpindleAbnormal', 'HomeRollerAbnormal', 'HomeRollerRegrind', 'HomeDustCleaningRecord', 'mod/rovingBreak/home',

  // Wiping and care of machines
  'HomeHandOver', 'HomeTodayWiping/WXDQGDZ', 'HomeTodayWiping/XSWXG', 'HomeTodayWiping/ZLWXG', 'HomewipingPlanAnalysis',
  'HomewipingPlanAnalysis/YQZ', 'HomeWipingStatistics', 'HomeWipingStatistics/ZLGDZ', 'HomeWipingOrderZone', 'HomeCareOrderZone',

  // Shifts and attendance
  'HomeSchedule/DQWXG', 'HomeSchedule/HSG', 'HomeSchedule/PKGDZ', 'HomeSchedule/WXDQGDZ', 'HomeSchedule/XCQJG', 'HomeSchedule/XSJL',
  'HomeSchedule/XSZZ', 'HomeSchedule/YYCZ', 'HomeSchedule/YZBZ', 'HomeSchedule/ZLJL', 'HomeSchedule/ZLTDG',
  'HomeScheduleDZ/KTGDZ', 'HomeScheduleDZ/WXGDZ', 'HomeScheduleDZ/ZLGDZ',
  'HomeCheckInByShift',

  // Dormitories
  'HomeHotelRepair', 'HomeCommonRepair', 'HomeResidenceApplication', 'HomeWithdrawalApplication', 'HomeChangeRoomApplication',
  'HomeApartmentInspection',
] as const

/**
 * Thanks to "as const" this is a union of the exact ids, not just string, so a new card needs its
 * id in the array above before code typed with SectionId accepts it. For example,
 * 'HomeTopSection/HSG' belongs to it and 'HomeTopSection/ZLZZ' doesn't. In ids such as
 * 'mod/quality/home' the slashes don't mark a variant. Spelling and case count, as in
 * 'HomewipingPlanAnalysis'. The ids are also the keys of the heights stored on the phone: each
 * variant has its own entry, and after a rename the new id starts without a height while the old
 * entry stays in storage.
 */
export type SectionId = (typeof sectionIds)[number]
