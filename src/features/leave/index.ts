/** Used by the pages on which leaders decide on requests for leave. */
export { getFirstLeaveDay, leaveRows, leaveSummary, readLeave, startOfLeave } from './model'
