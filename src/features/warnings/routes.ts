import { definePage } from '@/core'

/** Figures that have left their bounds. */
export const parameterWarnings = definePage<'shiftSchedule' | 'factoryCode'>('mod/warning/detail', {
  title: 'home_warning.title',
  load: () => import('./pages/ParameterWarnings.vue'),
})

/** Machines that wait for somebody to push yarn or tubes. */
export const yarnPushWarnings = definePage<'shiftSchedule'>('mod/pushingWarning/detail', {
  title: 'pushing_warning.title',
  load: () => import('./pages/YarnPushWarnings.vue'),
})
