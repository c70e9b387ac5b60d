export { default as FaultFields, type Fault } from './FaultFields.vue'
export { canBeReported, phrasesFor } from './phrases'
