/** What other features that show spinning frames build on. */
export { spindleHistoryOf } from './spindleHistory'
