/*
 * Registers the two cards with warnings for the home page, each loaded on demand.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({
  'mod/warning/home': () => import('./cards/ParameterWarnings.vue'),
  'mod/pushingWarning/home': () => import('./cards/YarnPushWarnings.vue'),
})
