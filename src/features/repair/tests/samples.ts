import { writeTime } from '../../../../mill/clock'
import { personBy } from '../../../../mill/entities/people'
import { recentShifts, shiftAt } from '../../../../mill/entities/shifts'
import { placesOf } from '../../../../mill/entities/tasks/scope'
import { tasksOf } from '../../../../mill/entities/tasks/store'
import type { Task } from '../../../../mill/entities/tasks/task'
import type { World } from '../../../../mill/world'
import type { Samples } from '../../../../tests/pages'

const thisShift = (world: World) => ({ selectedShiftValue: writeTime(shiftAt(world).start) })

/** The newest task of a workshop with which it stands like that. */
function taskOf(world: World, username: string, test: (task: Task) => unknown) {
  const places = placesOf(personBy(world, 'username', username)!)
  return tasksOf(world, recentShifts(world, 7).map(shift => shift.number), places).find(test)!.taskId
}

export default {
  'mod/repair/taskAcceptList': { user: 'xswxg', query: thisShift },
  'mod/repair/alarmTaskList': { user: 'dqwxg', query: thisShift },
  'mod/task/taskDetail': { user: 'xswxg', query: world => ({ taskId: taskOf(world, 'xswxg', task => task.mechanic?.worker?.username === 'xswxg') }) },
} satisfies Samples
