/*
 * Sets out the homes of YYCZ_USER, YQZ_USER and TJWY_USER as card lists, from the top card down.
 * The homes object in index.ts reuses the list of YYCZ_USER for SCZG_USER, so an edit to it
 * changes the home of both roles.
 */
import { card, home, type Homes } from './card'

/**
 * homeOf adds the attendance card to two of these homes but leaves it out for YQZ_USER. TJWY_USER
 * is not in ownHomeFirst, so such a user who also manages dormitories gets the logistics home
 * instead.
 */
export default {
  /** Mill director */
  YYCZ_USER: home('YYCZ', [
    'HomeTopSection/YYCZ', 'HomeFineSpinningBreak', 'HomeWipingStatistics',
    card('HomeHandOver', { showCounts: true }),
    'HomewipingPlanAnalysis', 'HomeCottonPlate', 'HomeDoffingAnomaly', 'HomeRepairStatistics/YYCZ', 'mod/quality/home',
    'mod/energe/home', 'mod/warning/home', 'HomeSchedule/YYCZ',
  ]),

  /** Park manager */
  YQZ_USER: home('YQZ', [
    'HomeTopSection/YQZ', 'HomeProductionStatistics', 'Home7DayProductionData',
    card('HomeEfficiencyAnalysis', { code: null }),
    card('HomewipingPlanAnalysis/YQZ', { code: null }),
    'HomeRepairStatistics/YQZ', 'HomeFineSpinningBreak/YQZ', 'mod/quality/home', 'HomeEnergyAnalysis', 'mod/warning/home',
    'HomeRovingChangeInterval/YQZ',
  ]),

  /** Clerk who checks and corrects the figures */
  TJWY_USER: home('TJWY', [
    'HomeTopSection/TJWY',
    card('HomeSchedule/YYCZ', { code: 'YZBZ_SCHEDULE' }),
    card('HomeDailyWatchDetail', { code: 'TJWY_DAILY_WATCH' }),
    card('HomeProcessGridProductionStats', { code: null }),
    'HomeDustPacking', 'HomeRepairStatistics/ZLJL', 'HomeWipingStatistics',
    card('HomeHandOver', { showCounts: true }),
  ]),
} satisfies Homes
