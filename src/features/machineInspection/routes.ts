import { definePage } from '@/core'

/**
 * The inspections of a day. `status` limits the list to one state, `completeWorkCode` to the inspections that one
 * worker has finished.
 */
export const inspections = definePage<'selectedShiftValue' | 'status' | 'workProcedureId' | 'completeWorkCode'>(
  'mod/checkPoint/checkPointList',
  {
    title: 'inspection.total',
    load: () => import('./pages/Inspections.vue'),
  },
)

export const inspectionForm = definePage<'id' | 'processName'>('mod/checkPoint/checkDetailForm', {
  title: 'inspection.detail',
  load: () => import('./pages/InspectionForm.vue'),
})

export const inspectionResult = definePage<'selectedShiftValue' | 'machineNo' | 'workProcedureId'>('mod/checkPoint/checkDetail', {
  title: 'inspection.detail',
  load: () => import('./pages/InspectionResult.vue'),
})

export const inspectionRanking = definePage<'selectedShiftValue'>('mod/checkPoint/checkRanking', {
  title: 'inspection.finishRanking',
  load: () => import('./pages/InspectionRanking.vue'),
})
