/*
 * Lists sample visits for the pages of the repair feature: the user who opens each page and, where
 * the page needs one, a query. Most queries are functions of the simulated world, so that the ids
 * and the shift they contain exist in the world in use. `taskOf` finds a task that suits a page,
 * and `thisShift` gives the start of the current shift.
 */
import { writeTime } from '@mill/clock'
import { personBy } from '@mill/world/people/people'
import { factories } from '@mill/world/people/factories'
import { processes } from '@mill/world/machines/processes'
import { recentShifts, shiftAt } from '@mill/world/shifts/shifts'
import { placesOf } from '@mill/world/tasks/scope'
import { tasksOf } from '@mill/world/tasks/store'
import type { Task } from '@mill/world/tasks/task'
import type { World } from '@mill/world'
import type { Samples } from '../../../../tests/pages'

const thisShift = (world: World) => ({ selectedShiftValue: writeTime(shiftAt(world).start) })

/** The id of the newest task in the user's workshop for which `test` returns true. */
function taskOf(world: World, username: string, test: (task: Task) => unknown) {
  const places = placesOf(personBy(world, 'username', username)!)
  // Looks only at the last seven shifts and the places of this user. If no task passes the test,
  // reading `taskId` from undefined throws, so a condition must be one that the world meets.
  return tasksOf(world, recentShifts(world, 7).map(shift => shift.number), places).find(test)!.taskId
}

export default {
  'mod/repair/taskAcceptList': { user: 'xswxg', query: thisShift },
  'mod/repair/repairTaskList': { user: 'zlwxg', query: thisShift },
  'mod/repair/alarmTaskList': { user: 'dqwxg', query: thisShift },
  'mod/repair/taskAcceptTotalList': { user: 'xsgdz', query: thisShift },
  'mod/repair/rollerRepairTaskList': { user: 'pkgdz', query: thisShift },
  'mod/repair/taskAcceptGrabbed': { user: 'xswxg', query: thisShift },
  'mod/repair/repairRank': { user: 'zlwxg', query: thisShift },
  'mod/repair/falseCompletionList': { user: 'dqwxg' },
  'mod/task/myTask': { user: 'xswxg', query: thisShift },
  'mod/task/monthTask': { user: 'xswxg' },
  'mod/task/shiftCompletionRate': { user: 'xswxg', query: thisShift },
  'mod/task/taskDetail': {
    user: 'xswxg',
    // The user must have worked on the task, not just belong to the workshop.
    query: world => ({ taskId: taskOf(world, 'xswxg', task => task.mechanic?.worker?.username === 'xswxg') }),
  },
  'mod/repair/taskAcceptDetail': {
    user: 'xswxg',
    // State 0 means that the task still waits for a mechanic. The name of the parameter differs
    // between the pages, here `orderId` instead of `taskId`.
    query: world => ({ orderId: taskOf(world, 'xswxg', task => task.mechanic?.status === 0) }),
  },
  'mod/repair/rollerRepairDetail': {
    user: 'pkgdz',
    query: world => ({ taskId: taskOf(world, 'pkgdz', task => task.mechanic?.status === 1) }),
  },
  'mod/report/faultDetail': { user: 'xsgdz', query: world => ({ id: taskOf(world, 'xsgdz', task => task.electric && task.returned) }) },
  'mod/YZBZ/repair/repairStatDetail': { user: 'yzbz', query: world => ({ taskId: taskOf(world, 'yzbz', task => task.recheck?.by) }) },
  'mod/repair/myRepairList': { user: 'xscleaner' },
  'mod/repair/myRepairDetail': {
    user: 'xscleaner',
    // All three conditions count: the user's own report, finished, and not rated yet.
    query: world => ({ orderId: taskOf(world, 'xscleaner', task => task.reporter?.username === 'xscleaner' && task.done && !task.rating) }),
  },
  'mod/repair/taskCompletedStats': { user: 'xswxg' },
  'mod/repair/repairTaskStatistics': { user: 'xsgdz', query: thisShift },
  'mod/repair/alarmTaskStatistics': { user: 'dqwxg', query: thisShift },
  'mod/YZBZ/repair/manualRepairStatistics': {
    user: 'yzbz',
    // The id is looked up by its code, but the name is written out, so both must be changed
    // together.
    query: world => ({
      ...thisShift(world),
      workProcedureId: processes.find(({ code }) => code === 'WP_Spinning')!.id,
      workProcedureName: '细纱',
    }),
  },
  'mod/YZBZ/repair/alarmRepairStatistics': {
    user: 'yqz',
    query: world => ({ ...thisShift(world), factoryCode: factories[0]!.factoryCode }),
  },
} satisfies Samples
