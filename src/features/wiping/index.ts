/** The parts of this feature that others use. */
export { getAverageWiping } from './api'
