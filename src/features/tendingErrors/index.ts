/** Tending reports for the pages of approvers. */
export { getPossibleMachines, reportIn } from './api'
export { shiftTitle } from './model'
export { default as ReportedMachines } from './parts/ReportedMachines.vue'
