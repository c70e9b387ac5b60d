/*
 * Registers two energy cards as home sections, each imported on demand.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({
  'mod/energe/home': () => import('./cards/MillPower.vue'),
  HomeEnergyAnalysis: () => import('./cards/ParkPower.vue'),
})
