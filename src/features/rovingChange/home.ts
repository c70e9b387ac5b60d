/*
 * Registers the home screen's roving sections, each loaded on demand through a dynamic import.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({
  HomeRovingChangePrediction: () => import('./cards/RovingChangePrediction.vue'),
  'HomeRovingChangeInterval/HSG': () => import('./cards/RovingIntervals.vue'),
  'HomeRovingChangeInterval/YQZ': () => import('./cards/RovingIntervals.vue'),
})
