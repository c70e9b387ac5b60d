/** Used by other features that compare machines. */
export { getMachinesOf } from './api'
export { windersId } from './categories'
