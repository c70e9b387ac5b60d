export { default as FaultFields, type Fault } from './FaultFields.vue'
export { isFaultReported } from './api'
export { canBeReported, phrasesFor } from './phrases'
