import { withOpenWork, type ShiftParams, type Show } from '@/kit'
import { isOpenTask, isRated, isWithinUndoWindow, keyOf, presentStatus, TaskStatus, type MaintenanceTask } from '../model'
import type { Search } from './address'

type Tasks = MaintenanceTask[]

/** Whether the back end tells the state of the task. Otherwise a task that was repaired days ago may look open. */
const hasState = (task: MaintenanceTask) => presentStatus(task) !== undefined

const canReopen = (task: MaintenanceTask) =>
  !hasState(task) || (isWithinUndoWindow({ status: TaskStatus.done, doneTime: task.completeTime ?? '' }) && !isRated(task))

interface Options {
  /**
   * The name of the list, so that shifts whose tasks are all done are requested less often. The last two shifts are
   * always requested: their tasks can still pass from mechanics to electricians or back, and then join the other trade's list.
   */
  list: string
  show?: Show<Tasks>
}

/** Adds the open tasks of the last three days to the list of the running shift. */
export const withOpenTasks = <Params extends ShiftParams & Search>(
  params: Params,
  ofShift: Promise<Tasks>,
  load: (params: Params) => Promise<Tasks>,
  { list, show }: Options,
): Promise<Tasks> =>
  withOpenWork(params, ofShift, load, { isOpen: task => hasState(task) && isOpenTask(task), keyOf, growing: 2, canReopen, list, show })
