/*
 * Defines the list of work records and the form for a new one as pages, each with its component
 * imported on demand.
 */
import { definePage } from '@/core'

export const workRecords = definePage<'selectedMonth'>('mod/scwng/dailyWorkRecordList', {
  title: 'workRecord.title',
  load: () => import('./pages/WorkRecords.vue'),
})

export const workRecordForm = definePage('mod/scwng/submitDailyWorkRecord', {
  title: 'home_shift_record_module.submitToday',
  load: () => import('./pages/WorkRecordForm.vue'),
})
