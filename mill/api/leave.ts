/*
 * Answers what a leave request needs: the types of leave, the user's days in a time range and
 * earlier requests.
 */
import { leaveTypes } from '../data/requests'
import { endpoints } from '../endpoints'
import type { Leave } from '../world/shifts/leaves'
import { leaveDays } from '../world/workflow/leaveDays'
import { history } from '../world/workflow/ownRequests'

/**
 * The codes are places in leaveTypes counted from 1, so reordering that list changes them.
 */
export default endpoints({
  'GET task/flowBusiness/getLeaveType': () => leaveTypes.map((label, place) => ({ value: String(place + 1), label })),

  'GET task/flowBusiness/getTimeRangeDutySchedule': ({ world, user, query }) =>
    leaveDays(world, user, query as unknown as Leave),

  'POST task/process-instance/queryMineStartWithLeave': history('P003'),
})
