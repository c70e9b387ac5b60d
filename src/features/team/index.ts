/** Used by other lists of a leader's people. */
export { useNewestShift } from './parts/useNewestShift'
