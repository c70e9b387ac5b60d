/*
 * Declares the page for filling in replaced wear parts and the page with those of a month.
 */
import { definePage } from '@/core'

export const partsForm = definePage<'workDate'>('mod/KCDZ/materialConsumption/fillMaterialConsumption', {
  title: 'wearParts.fill',
  load: () => import('./pages/PartsForm.vue'),
})

export const partsOfMonth = definePage<'workDate'>('mod/KCG/materialConsumption/materialConsumption', {
  title: 'wearParts.title',
  load: () => import('./pages/PartsOfMonth.vue'),
})
