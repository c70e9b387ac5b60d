/*
 * Registers the end-break section of the home page and two variants, whose keys add a suffix.
 */
import { defineHomeSections } from '@/home/sections'

defineHomeSections({
  HomeFineSpinningBreak: () => import('./cards/SpinningBreaks.vue'),
  'HomeFineSpinningBreak/HSG': () => import('./cards/ChangerBreaks.vue'),
  'HomeFineSpinningBreak/YQZ': () => import('./cards/ParkBreaks.vue'),
})
