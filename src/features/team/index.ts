/** What other lists of a leader's people build on. */
export { useNewestShift } from './parts/useNewestShift'
