/** Leave requests for the pages of approvers. */
export { leaveRows, leaveSummary, startOfLeave } from './model'
