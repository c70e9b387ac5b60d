/*
 * Declares the page for reporting a fault, loaded on demand.
 */
import { definePage } from '@/core'

export const faultReport = definePage('mod/report/faultReport', {
  title: 'fault_module.maintenanceReport',
  load: () => import('./pages/FaultReport.vue'),
})
