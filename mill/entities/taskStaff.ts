/*
 * Shows a foreman how many tasks his people have grabbed and finished, and the tasks behind each
 * number. Counts and details use the same rules for whom a task counts.
 */
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import { avatarOf, teamOf, type Person } from './people'
import { tasksFor } from './tasks/scope'
import { taskRows, type Task } from './tasks/task'
import { finishersOf, grabbersOf } from './tasks/workers'

function tasksOfOne(call: SignedInCall, countsFor: (task: Task) => Person[]) {
  const { world, user, query } = call
  // Searched within the user's own team, so other people's job numbers are refused.
  const person = teamOf(world, user).find(({ workCode }) => workCode === query.jobNumber) ?? refuse('您不能查看该员工的维修单')
  return taskRows(world, tasksFor(call).filter(task => countsFor(task).includes(person)))
}

/** What a foreman's people have mended in a shift. */
export default endpoints({
  'GET admin/mesMaintenanceTask/getTaskSubUser': call => {
    const tasks = tasksFor(call)
    // A worker appears once for each task that counts for him: three entries mean three tasks. Who
    // has none is still listed, with 0.
    const [grabbed, finished] = [grabbersOf, finishersOf].map(countsFor => tasks.flatMap(countsFor)) as [Person[], Person[]]
    return teamOf(call.world, call.user).map(person => ({
      jobNumber: person.workCode,
      userName: person.name,
      avatar: avatarOf(person),
      grabTotal: grabbed.filter(worker => worker === person).length,
      finishedTotal: finished.filter(worker => worker === person).length,
    }))
  },

  'GET admin/mesMaintenanceTask/getGrapRankNumDetail': call => tasksOfOne(call, grabbersOf),
  'GET admin/mesMaintenanceTask/getFinishedRankNumDetail': call => tasksOfOne(call, finishersOf),
})
