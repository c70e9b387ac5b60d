import { definePage } from '@/core'

export const shiftPlates = definePage<'currentShift'>('mod/QSLZZ/plate/shiftPlateStats', { title: 'cottonPlate.title' })
export const monthPlates = definePage<'startDate' | 'endDate'>('mod/QSLZZ/plate/monthPlateStats', { title: 'cottonPlate.title' })
export const shiftPluckers = definePage<'viewType' | 'processName' | 'currentShift'>('mod/QSLZZ/plate/cottonPickingMachines', { title: 'home_module.stationNum' })
