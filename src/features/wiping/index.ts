export { getAverageWiping } from './api'
