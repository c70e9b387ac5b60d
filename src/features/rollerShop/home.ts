/*
 * Registers the three home page sections of the roller shop, each with a card that is imported on
 * demand.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({
  HomeRollerAbnormal: () => import('./cards/RollerAnomalies.vue'),
  HomeRollerRegrind: () => import('./cards/RollerRegrinds.vue'),
  HomeDustCleaningRecord: () => import('./cards/DustCleanings.vue'),
})
