export { machineKind } from './model'
