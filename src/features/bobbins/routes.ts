/*
 * Defines the tail-yarn page, typed with two query keys and loaded on demand.
 */
import { definePage } from '@/core'

export const tailYarnOutput = definePage<'shiftStartTime' | 'source'>('mod/BTS/output/windingOutputList', {
  title: 'bobbins.tailYarnOutput',
  load: () => import('./pages/TailYarn.vue'),
})
