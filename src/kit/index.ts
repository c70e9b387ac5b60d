export * from './components'
export * from './data'
export * from './sending'
export { onDemand } from './onDemand'
