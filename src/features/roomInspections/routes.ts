import { definePage } from '@/core'

// Pages for residents of the dormitories

export const roomInspections = definePage<'fullRoomName' | 'roomCode'>('mod/mylife/roomInspection', {
  title: 'main_module.apartmentInspectionResult',
  load: () => import('./pages/RoomInspections.vue'),
})
export const ownInspections = definePage('mod/mylife/inspectionHistory', {
  title: 'main_module.inspectionHistory',
  load: () => import('./pages/RoomInspections.vue'),
  props: { own: true },
})
export const roomInspectionDetail = definePage<'id'>('mod/mylife/roomInspectionDetail', {
  title: 'main_module.inspectionDetail',
  load: () => import('./pages/InspectionDetail.vue'),
  props: { answers: true },
})

// Pages for the staff that runs the dormitories

export const inspectionRecord = definePage<'yearMonth'>('mod/HQGLY/inspection/inspectionRecord', {
  title: 'inspection.record',
  load: () => import('./pages/InspectionRecord.vue'),
})
export const inspectionDetail = definePage<'id'>('mod/HQGLY/inspection/inspectionDetail', {
  title: 'main_module.inspectionDetail',
  load: () => import('./pages/InspectionDetail.vue'),
})
export const inspectionPlans = definePage('mod/HQGLY/inspection/inspectionPlan', {
  title: 'inspection.plans',
  load: () => import('./pages/Plans.vue'),
})
export const planRooms = definePage<'planId' | 'planDate' | 'parkId' | 'inspectType'>('mod/HQGLY/inspection/inspectionPlanDetail', {
  title: 'inspection.planDetail',
  load: () => import('./pages/PlanRooms.vue'),
})
/**
 * The form to inspect rooms. With `inspectPlanDetailId` it goes through the rooms of a plan, beginning with this one.
 * Otherwise the user chooses the rooms.
 */
export const inspectRoom = definePage<'planId' | 'inspectPlanId' | 'inspectPlanDetailId' | 'parkId' | 'inspectType'>(
  'mod/HQGLY/inspection/inspectionCreate',
  {
    title: 'inspection.ofRooms',
    load: () => import('./pages/InspectRoom.vue'),
  },
)
export const resident = definePage<'workCode' | 'workName' | 'factoryCode'>('mod/HQGLY/inspection/inspectionPersonDetail', {
  title: 'inspection.resident',
  load: () => import('./pages/Resident.vue'),
})
