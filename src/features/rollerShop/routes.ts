/*
 * Defines the pages of the roller shop. Each has an address, the key of its title, a component
 * that is imported on demand and, as type parameter, the names of the values its address may
 * carry, as in "submitRegrind?type=1&factoryCode=10020101".
 */
import { definePage } from '@/core'

export const anomalyList = definePage<'selectedShiftValue' | 'factoryCode'>('mod/roller/abnormalList', {
  title: 'rollers.anomalies',
  load: () => import('./pages/AnomalyList.vue'),
})
export const anomalyForm = definePage<'factoryCode'>('mod/roller/submitAbnormal', {
  title: 'rollers.anomalyForm',
  load: () => import('./pages/AnomalyForm.vue'),
})

export const regrindList = definePage<'type' | 'factoryCode'>('mod/roller/regrindList', {
  title: 'rollers.regrinds',
  load: () => import('./pages/RegrindList.vue'),
})
export const regrindForm = definePage<'type' | 'factoryCode'>('mod/roller/submitRegrind', {
  title: 'rollers.regrindForm',
  load: () => import('./pages/RegrindForm.vue'),
})

export const dustCleaningList = definePage<'selectedMonth'>('mod/PGGDZ/dustClean/dustCleaningRecordList', {
  title: 'dustCleaning.title',
  load: () => import('./pages/DustCleaningList.vue'),
})
