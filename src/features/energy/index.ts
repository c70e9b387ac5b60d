/** What other features that compare machines build on. */
export { getMachinesOf } from './api'
