import { definePage } from '@/core'

/** Parameters out of range. */
export const parameterWarnings = definePage<'shiftSchedule' | 'factoryCode'>('mod/warning/detail', {
  title: 'home_warning.title',
  load: () => import('./pages/ParameterWarnings.vue'),
})

/** Machines that wait for yarn or tubes to be moved. */
export const yarnPushWarnings = definePage<'shiftSchedule'>('mod/pushingWarning/detail', {
  title: 'pushing_warning.title',
  load: () => import('./pages/YarnPushWarnings.vue'),
})
