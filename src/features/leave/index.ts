/** What was asked for, for those who decide on it. */
export { leaveRows, leaveTimes } from './model'
