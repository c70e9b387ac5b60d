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
  /** Those that the table shows. */
  tasks: () => readonly MaintenanceTask[]
  offers?: readonly Offer[]
  /** Where a tap leads to the viewer's own work before any recheck. */
  ownFirst?: boolean
}

/** What a list on which people act needs beside its data: columns, buttons, and what a tap on a row opens. */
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
