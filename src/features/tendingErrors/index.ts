/** All that somebody may tend, and what was reported, for those who decide on it. */
export { getPossibleMachines, reportIn } from './api'
export { shiftTitle } from './model'
export { default as ReportedMachines } from './parts/ReportedMachines.vue'
