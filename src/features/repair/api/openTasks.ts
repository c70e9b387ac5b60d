import { withOpenWork, type ShiftParams, type Show } from '@/kit'
import { isOpenTask, isRated, isWithinUndoWindow, TaskStatus, type MaintenanceTask } from '../model'
import type { Search } from './address'
import { getOwnOpen, putOwnFirst, showWithOwn } from './ownTasks'

type Tasks = MaintenanceTask[]

const canReopen = (task: MaintenanceTask) =>
  isWithinUndoWindow({ status: TaskStatus.done, doneTime: task.completeTime ?? '' }) && !isRated(task)

interface Options {
  /**
   * The name of the list, so that shifts whose tasks are all done are requested less often. The last two shifts are
   * always requested: their tasks can still pass from mechanics to electricians or back, and then join the other trade's list.
   */
  list: string
  /** Whether a task belongs to the list. If given, the user's own open tasks are added first, however old they are. */
  lists?: (task: MaintenanceTask) => boolean
  show?: Show<Tasks>
}

/** Adds the open tasks of the last three days to the list of the running shift. */
export async function withOpenTasks<Params extends ShiftParams & Search>(
  params: Params,
  ofShift: Promise<Tasks>,
  load: (params: Params) => Promise<Tasks>,
  { list, lists, show = () => {} }: Options,
): Promise<Tasks> {
  const own = lists && !params.keyword ? getOwnOpen(params).then(tasks => tasks.filter(lists)) : Promise.resolve([])
  const arrange = (own: Tasks, tasks: Tasks) => putOwnFirst(own, tasks).filter(task => isOpenTask(task) || !task.earlierShift)
  const showPart = showWithOwn(own, arrange, show)
  const tasks = await withOpenWork(params, ofShift, load, {
    isOpen: isOpenTask,
    keyOf: ({ taskId }) => taskId,
    growing: 2,
    canReopen,
    list,
    show: part => void showPart(part),
  })
  await showPart(tasks)
  return arrange(await own, tasks)
}
