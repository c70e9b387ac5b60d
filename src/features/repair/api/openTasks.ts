import { withOpenWork, type ShiftParams, type Show } from '@/kit'
import { isRated, isWithinUndoWindow, TaskStatus, type MaintenanceTask } from '../model'
import type { Search } from './address'

type Tasks = MaintenanceTask[]

const isOpen = ({ taskStatus }: MaintenanceTask) => taskStatus !== TaskStatus.done
const canReopen = (task: MaintenanceTask) =>
  isWithinUndoWindow({ status: TaskStatus.done, doneTime: task.completeTime ?? '' }) && !isRated(task)

interface Options {
  /**
   * The name of the list, so that shifts whose tasks are all done are requested less often. The last two shifts are
   * always requested: their tasks can still pass from mechanics to electricians or back, and then join the other trade's list.
   * The user's own tasks have no name, since the user can grab a task of any shift.
   */
  list?: string
  /** Whether to add tasks whose completion can still be undone, too. */
  withReopenable?: boolean
  show?: Show<Tasks>
}

/** Adds the open tasks of the last three days to the list of the running shift. */
export async function withOpenTasks<Params extends ShiftParams & Search>(
  params: Params,
  ofShift: Promise<Tasks>,
  load: (params: Params) => Promise<Tasks>,
  { withReopenable, ...options }: Options,
): Promise<Tasks> {
  const tasks = await withOpenWork(params, ofShift, load, { isOpen, keyOf: ({ taskId }) => taskId, growing: 2, canReopen, ...options })
  return withReopenable ? tasks : tasks.filter(task => isOpen(task) || !task.earlierShift)
}
