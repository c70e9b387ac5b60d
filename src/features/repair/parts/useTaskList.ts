import type { Load } from '@/kit'
import type { MaintenanceTask, Offer, Viewer } from '../model'
import { taskColumns } from './columns'
import { useFreshTasks } from './useFreshTasks'
import { useOpenTask } from './useOpenTask'
import { useOwnWork } from './useOwnWork'
import { useRepairActions } from './useRepairActions'

interface Options {
  viewer: Viewer
  load: Load<unknown>
  /** The tasks that the table shows */
  tasks: () => readonly MaintenanceTask[]
  offers?: readonly Offer[]
  /** Whether a tap opens the viewer's own work before any recheck. */
  ownFirst?: boolean
}

/** The columns, the buttons and the taps on rows for a list of tasks with actions. */
export function useTaskList({ viewer, load, tasks, offers, ownFirst }: Options) {
  const actions = useRepairActions(viewer, () => {
    ticked.clear()
    return load.reload()
  })
  const ticked = useOwnWork(viewer, tasks, actions, offers)

  useFreshTasks(load)

  return {
    actions,
    selection: ticked,
    buttons: ticked.actions,
    col: taskColumns(viewer, { selection: ticked.actions.length ? ticked : undefined, grab: actions.grab }),
    openTask: useOpenTask(viewer, { ownFirst }),
  }
}
