/** Used by other features that show spinning frames. */
export { spindleHistoryOf } from './spindleHistory'
