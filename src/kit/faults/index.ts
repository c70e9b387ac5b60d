export { default as FaultFields, type Fault } from './FaultFields.vue'
