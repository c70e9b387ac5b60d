import { definePage } from '@/core'

/** The query key `processInstanceId` names a withdrawn request that the user files again. */
export const punchCorrection = definePage<'processInstanceId'>('mod/checkin/checkinApplication', {
  title: 'checkin_module.checkinApplication',
  load: () => import('./pages/PunchForm.vue'),
})

export const punchHistory = definePage('mod/checkin/checkinApplicationHistory', {
  title: 'checkin_module.historyRecord',
  load: () => import('./pages/PunchHistory.vue'),
})

export const punchDetail = definePage<'processInstanceId'>('mod/checkin/checkinApplicationDetail', {
  title: 'checkin_module.detail',
  load: () => import('./pages/PunchDetail.vue'),
})
