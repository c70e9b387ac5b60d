import { definePage } from '@/core'

/** Warnings about values out of range, such as the air temperature. */
export const parameterWarnings = definePage<'shiftSchedule' | 'factoryCode'>('mod/warning/detail', {
  title: 'home_warning.title',
  load: () => import('./pages/ParameterWarnings.vue'),
})

/** Warnings about machines that wait for yarn or tubes to be brought or taken away. */
export const yarnPushWarnings = definePage<'shiftSchedule'>('mod/pushingWarning/detail', {
  title: 'pushing_warning.title',
  load: () => import('./pages/YarnPushWarnings.vue'),
})
