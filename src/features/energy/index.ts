/** The parts of this feature that others use to compare machines. */
export { getMachinesOf } from './api'
