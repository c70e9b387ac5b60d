import { groupBy } from '../../lists'
import type { World } from '../../world'
import { shiftAt } from '../shifts/shifts'
import { isDone, type Task } from './task'

export const count = (tasks: readonly Task[], test: (task: Task) => unknown) => tasks.filter(test).length

export const share = (part: number, whole: number) => whole ? Math.round(1000 * part / whole) / 10 : 0

/** Percentage of the repair tasks that are finished. */
export const finishRate = (tasks: readonly Task[]) => share(count(tasks, isDone), tasks.length)

/**
 * Groups repair tasks by day, in the order of the tasks. After midnight, a task still belongs to the day on which its
 * shift began.
 */
export const byDay = (world: World, tasks: readonly Task[]) => groupBy(tasks, task => shiftAt(world, task.reported).day)

/**
 * The id of the process under which leaders find a repair task. Tail-yarn machines and roller grinders are grouped as
 * "other".
 */
const processIdOf = ({ machine: { process } }: Task) => ['WP_TailYarn', 'WP_TopRoller'].includes(process.id) ? 'other' : process.id

export const ofProcess = (tasks: readonly Task[], workProcedureId?: string) =>
  tasks.filter(task => !workProcedureId || processIdOf(task) === workProcedureId)

export const countByProcess = (tasks: readonly Task[]) =>
  groupBy(tasks, processIdOf).map(([workProcedureId, same]) => ({ workProcedureId, taskCount: same.length }))
