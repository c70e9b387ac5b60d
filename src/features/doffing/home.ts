/*
 * Registers two doffing cards for the home page, each imported on demand.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({
  HomeFineSpinningPrediction: () => import('./cards/NextDoffings.vue'),
  HomeDoffingAnomaly: () => import('./cards/DoffingAnomalies.vue'),
})
