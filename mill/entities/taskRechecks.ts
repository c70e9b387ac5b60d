/*
 * Lists repairs that wait for a recheck and ranks the menders whose work failed one. Ranking and
 * detail start from the same failed tasks and name the mender by the same rule, so a row's number
 * equals the length of the list behind it.
 */
import { endpoints, type SignedInCall } from '../endpoints'
import { groupBy } from './tasks/counts'
import { tasksFor } from './tasks/scope'
import { hasFailedRecheck, taskRows, waitsForRecheck, type Task } from './tasks/task'
import { ranked } from './tasks/workers'

type Call = SignedInCall

/**
 * The query sets the period, as for the waiting tasks.
 */
const failed = (call: Call) => tasksFor(call).filter(hasFailedRecheck)

/** Who said that it was mended: of two trades the last. */
const menderOf = ({ mechanic, electric }: Task) => [mechanic, electric].find(side => side?.status === 9)!.worker!

export default endpoints({
  'GET admin/mesMaintenanceTask/getMonthRecheckTaskList': call => {
    const taskList = taskRows(call.world, tasksFor(call).filter(waitsForRecheck))
    return { total: taskList.length, taskList }
  },

  'GET admin/mesMaintenanceTask/getMonthRecheckFailRank': call =>
    ranked(groupBy(failed(call), menderOf).map(([mender, tasks]) => [mender, tasks.length])),
  'GET admin/mesMaintenanceTask/getMonthRecheckFailTaskDetail': call =>
    taskRows(call.world, failed(call).filter(task => menderOf(task).workCode === call.query.jobNumber)),
})
