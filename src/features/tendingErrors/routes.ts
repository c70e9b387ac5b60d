/*
 * Declares the pages for reporting wrongly assigned machines and for reading such reports, each
 * with its path, its title and a component that is imported only when `load` runs.
 */
import { definePage } from '@/core'

export const errorReport = definePage<'selectedShiftValue' | 'processInstanceId' | 'jobType'>('mod/report/errorReport', {
  title: 'report_module.errorReport',
  load: () => import('./pages/ErrorReport.vue'),
})

/** The form for users who know machines only by their numbers. */
export const numberedErrorReport = definePage<'selectedShiftValue' | 'jobType'>('mod/repair/errorReport', {
  title: 'repair_module.errorReportTitle',
  // The same component as for `errorReport`; the prop `byNumber` tells it which form to show.
  load: () => import('./pages/ErrorReport.vue'),
  props: { byNumber: true },
})

export const errorHistory = definePage('mod/report/errorHistory', {
  title: 'historyData',
  load: () => import('./pages/ErrorHistory.vue'),
})

export const errorDetail = definePage<'processInstanceId'>('mod/report/errorDetail', {
  title: 'tending_error.detail',
  load: () => import('./pages/ErrorDetail.vue'),
})
