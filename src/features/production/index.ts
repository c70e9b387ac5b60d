/** For the home cards of leaders and operators */
export { getGroupOutput } from './api'
export { default as ProcessOutputs } from './cards/ProcessOutputs.vue'
export { useProcessGrid } from './parts/useProcessGrid'
/** For pages about the machines of one process */
export { useShiftMachines } from './parts/useShiftMachines'
export { default as OutputScope } from './parts/OutputScope.vue'
