import { openFromEarlier, type ShiftParams } from '@/kit'
import { isRated, isWithinUndoWindow, TaskStatus, type MaintenanceTask } from '../model'
import type { Search } from './address'

type Tasks = readonly MaintenanceTask[]

const isOpen = ({ taskStatus }: MaintenanceTask) => taskStatus !== TaskStatus.done
const canReopen = (task: MaintenanceTask) =>
  isWithinUndoWindow({ status: TaskStatus.done, doneTime: task.completeTime ?? '' }) && !isRated(task)

/**
 * Adds the open tasks of the last three days to the list of the running shift. The back end lists a task only in the
 * shift in which it was reported. With `withReopenable`, tasks whose completion can still be undone are added, too.
 */
export async function withOpenTasks<Params extends ShiftParams & Search>(
  list: string,
  params: Params,
  ofShift: Promise<Tasks>,
  load: (params: Params) => Promise<Tasks>,
  { withReopenable = false }: { withReopenable?: boolean } = {},
): Promise<MaintenanceTask[]> {
  const isListed = (task: MaintenanceTask) => isOpen(task) || (withReopenable && canReopen(task))
  const [own, earlier] = await Promise.all([ofShift, openFromEarlier(params, load, isListed, { shifts: 6, list, canReopen })])
  const known = new Set(own.map(({ taskId }) => taskId))
  return [...own, ...earlier.filter(({ taskId }) => !known.has(taskId))]
}
