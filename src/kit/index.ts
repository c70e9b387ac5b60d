export * from './components'
export * from './data'
export { onDemand } from './onDemand'
