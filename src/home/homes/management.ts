import { card, type Homes } from './card'

export default {
  /** Mill director */
  YYCZ_USER: [
    card('HomeTopSection/YYCZ'),
    card('HomeFineSpinningBreak', 'YYCZ_FINE_SPINNING_BREAK'),
    card('HomeWipingStatistics', 'YYCZ_WIPING_STATISTICS'),
    card('HomeHandOver', 'YYCZ_HAND_OVER', { showCounts: true }),
    card('HomewipingPlanAnalysis', 'YYCZ_WIPING_PLAN_ANALYSIS'),
    card('HomeCottonPlate', 'YYCZ_COTTON_PLATE'),
    card('HomeDoffingAnomaly', 'YYCZ_DOFFING_ANOMALY'),
    card('HomeRepairStatistics/YYCZ', 'YYCZ_REPAIR_STATISTICS'),
    card('mod/quality/home', 'YYCZ_QUALITY_ANALYSIS'),
    card('mod/energe/home', 'YYCZ_ENERGY_ANALYSIS'),
    card('mod/warning/home', 'YYCZ_WARNING'),
    card('HomeSchedule/YYCZ', 'YYCZ_SCHEDULE'),
  ],

  /** Park manager */
  YQZ_USER: [
    card('HomeTopSection/YQZ'),
    card('HomeProductionStatistics', 'YQZ_PRODUCTION_STATISTICS'),
    card('Home7DayProductionData', 'YQZ_7_DAY_PRODUCTION_DATA'),
    card('HomeEfficiencyAnalysis'),
    card('HomewipingPlanAnalysis/YQZ'),
    card('HomeRepairStatistics/YQZ', 'YQZ_REPAIR_STATISTICS'),
    card('HomeFineSpinningBreak/YQZ', 'YQZ_FINE_SPINNING_BREAK'),
    card('mod/quality/home', 'YQZ_QUALITY_ANALYSIS'),
    card('HomeEnergyAnalysis', 'YQZ_ENERGY_ANALYSIS'),
    card('mod/warning/home', 'YQZ_WARNING'),
    card('HomeRovingChangeInterval/YQZ', 'YQZ_ROVING_CHANGE_INTERVAL'),
  ],

  /** Clerk who checks and corrects the figures */
  TJWY_USER: [
    card('HomeTopSection/TJWY'),
    card('HomeSchedule/YYCZ', 'YZBZ_SCHEDULE'),
    card('HomeDailyWatchDetail', 'TJWY_DAILY_WATCH'),
    card('HomeProcessGridProductionStats'),
    card('HomeDustPacking', 'TJWY_DUST_PACKING'),
    card('HomeRepairStatistics/ZLJL', 'TJWY_REPAIR_STATISTICS'),
    card('HomeWipingStatistics', 'TJWY_WIPING_STATISTICS'),
    card('HomeHandOver', 'TJWY_HAND_OVER', { showCounts: true }),
  ],
} satisfies Homes
