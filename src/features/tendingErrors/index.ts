export { getPossibleMachines } from './api'
