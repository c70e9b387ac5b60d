import { withOpenWork, type ShiftParams, type Show } from '@/kit'
import { isOpenTask, isRated, isWithinUndoWindow, keyOf, TaskStatus, type MaintenanceTask } from '../model'
import type { Search } from './address'

type Tasks = MaintenanceTask[]

const canReopen = (task: MaintenanceTask) =>
  isWithinUndoWindow({ status: TaskStatus.done, doneTime: task.completeTime ?? '' }) && !isRated(task)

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
  withOpenWork(params, ofShift, load, { isOpen: isOpenTask, keyOf, growing: 2, canReopen, list, show })
