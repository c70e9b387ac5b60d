import { definePage } from '@/core'

/** Spindles of winding machines on which a fault occurs again and again. */
export const singleSpindles = definePage<'planStartTimeX'>('mod/ZLDCG/single/singleAbnormalList', {
  title: 'single_spindle.title',
  load: () => import('./pages/SpindleAnomalies.vue'),
})
export const singleSpindleHistory = definePage<'planStartTimeX'>('mod/ZLDCG/single/singleAbnormalHistory', {
  title: 'single_spindle.recent',
  load: () => import('./pages/SpindleHistory.vue'),
})
