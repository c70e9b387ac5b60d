/** What other features build on. */
export { getAverageWiping } from './api'
