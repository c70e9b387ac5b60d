/*
 * Declares the pages on cotton plates: each has its path, the query keys it accepts as a type
 * parameter, a title key and a dynamic import of its component. The components are therefore not
 * imported statically with the routes. The tests open these pages by the same paths, so a changed
 * path has to be changed there too.
 */
import { definePage } from '@/core'

export const cottonPool = definePage<'planStartTimeX'>('mod/cottonPlate/more', {
  title: 'cottonPlate.title',
  load: () => import('./pages/CottonPool.vue'),
})

export const plateDetail = definePage<'id' | 'page'>('mod/cottonPlate/detail', {
  title: 'cottonPlate_detail.title',
  load: () => import('./pages/PlateDetail.vue'),
})

export const shiftPlates = definePage<'currentShift' | 'planStartTimeX'>('mod/QSLZZ/plate/shiftPlateStats', {
  title: 'cottonPlate.title',
  load: () => import('./pages/ShiftPlates.vue'),
})

export const monthPlates = definePage<'startDate' | 'endDate'>('mod/QSLZZ/plate/monthPlateStats', {
  title: 'cottonPlate.title',
  load: () => import('./pages/MonthPlates.vue'),
})

export const shiftPluckers = definePage<'viewType' | 'processName' | 'currentShift'>('mod/QSLZZ/plate/cottonPickingMachines', {
  title: 'cottonPlate.pluckers',
  load: () => import('./pages/PluckerMachines.vue'),
})
