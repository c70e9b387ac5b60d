/*
 * Registers the wiping cards under their home section keys, each loaded through a dynamic import.
 * A key with a suffix after the slash either reuses a card with other props or names a different
 * card.
 */
import { defineHomeSections } from '@/home/sections'

const today = () => import('./cards/TodayWiping.vue')
const statistics = () => import('./cards/DayStatistics.vue')

defineHomeSections({
  'HomeTodayWiping/XSWXG': { load: today, props: { as: 'electrician' } },
  'HomeTodayWiping/ZLWXG': { load: today, props: { as: 'repairer' } },
  'HomeTodayWiping/WXDQGDZ': { load: today, props: { as: 'reader' } },
  HomeWipingOrderZone: () => import('./cards/OrderZone.vue'),
  HomeWipingStatistics: statistics,
  'HomeWipingStatistics/ZLGDZ': { load: statistics, props: { ofWorkshop: true } },
  HomewipingPlanAnalysis: () => import('./cards/DayAnalysis.vue'),
  'HomewipingPlanAnalysis/YQZ': () => import('./cards/ParkAnalysis.vue'),
  HomeHandOver: () => import('./cards/HandOvers.vue'),
})
