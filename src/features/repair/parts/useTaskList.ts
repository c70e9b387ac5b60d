import type { MaintenanceTask, Offer, Viewer } from '../model'
import { taskColumns } from './columns'
import { useOpenTask } from './useOpenTask'
import { useOwnWork } from './useOwnWork'
import { useRepairActions } from './useRepairActions'

interface Options {
  viewer: Viewer
  tasks: () => readonly MaintenanceTask[]
  offers?: readonly Offer[]
  /** Whether a tap on a task opens the viewer's own work on it, even if the viewer also has to recheck the task. */
  ownFirst?: boolean
}

/** The columns, buttons and taps for a list of tasks that the viewer can act on. */
export function useTaskList({ viewer, tasks, offers, ownFirst }: Options) {
  const actions = useRepairActions(viewer, { changed: () => ticked.clear() })
  const ticked = useOwnWork(viewer, tasks, actions, offers)

  return {
    selection: ticked,
    buttons: ticked.actions,
    col: taskColumns(viewer, { selection: ticked.actions.length ? ticked : undefined, grab: actions.grab }),
    openTask: useOpenTask(viewer, { ownFirst }),
  }
}
