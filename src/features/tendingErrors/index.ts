/** The parts that approvers need to show a report about wrongly assigned machines. */
export { getPossibleMachines, readErrorRequest } from './api'
export { machineTag, shiftTitle, tellGivenUp } from './model'
export { default as ReportedMachines } from './parts/ReportedMachines.vue'
