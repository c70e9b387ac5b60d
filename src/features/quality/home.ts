/*
 * Registers the home cards of the quality feature, each imported on demand; winding and drawing
 * share one card, told apart by `family`.
 */
import { defineHomeSections } from '@/home/sections'
import type { Family } from './families'

const machines = (family: Family) => ({ load: () => import('./cards/MachineQuality.vue'), props: { family } })

defineHomeSections({
  'mod/quality/home': machines('winding'),
  'mod/qualityRoving/home': machines('drawing'),
  HomeQualityReport: () => import('./cards/LabReports.vue'),
})
