/** Used by the home cards of leaders and operators. */
export { getGroupOutput } from './api'
export { default as ProcessOutputs } from './cards/ProcessOutputs.vue'
export { useProcessGrid } from './parts/useProcessGrid'
/** Used by pages about the machines of one work process. */
export { useShiftMachines } from './parts/useShiftMachines'
export { default as OutputScope } from './parts/OutputScope.vue'
