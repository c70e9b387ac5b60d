/*
 * Registers the production cards of the home page, each imported when its loader is called.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({
  HomeProcessGridProductionStats: () => import('./cards/ProcessGrid.vue'),
  HomeProductionStatistics: () => import('./cards/ParkDay.vue'),
  Home7DayProductionData: () => import('./cards/MillFigures.vue'),
})
