/** What was asked for, for those who decide on it. */
export { leaveRows, leaveSummary, startOfLeave } from './model'
