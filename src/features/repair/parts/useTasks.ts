import { computed } from 'vue'
import { extend, getCurrentShift, reloadWithPage, useLoad, type Load, type ShiftParams, type Show } from '@/kit'
import { now } from '@/platform'
import { isOpenTask, type MaintenanceTask } from '../model'
import { useOwnTaskStore } from '../store'

type Tasks = readonly MaintenanceTask[]

export interface TaskRequest<Asked, Listed> {
  key: () => Asked | null | undefined
  load: (asked: Asked, show: Show<Listed>) => Promise<Listed>
  empty: Listed
  /** Whether one of the user's own earlier tasks belongs to the list. Default: those that are open. */
  adds?: (task: MaintenanceTask) => boolean
}

/**
 * Loads a list of tasks like `useLoad`. In the running shift, the user's own tasks from before the shift come first,
 * unless the user searches. The list doesn't wait for them.
 */
export function useTasks<Asked extends ShiftParams & { keyword?: string }, Listed extends Tasks | { tasks: Tasks }>(
  { adds = isOpenTask, ...request }: TaskRequest<Asked, Listed>,
): Load<Listed> {
  const load = useLoad<Asked, Listed>(request)
  const own = useOwnTaskStore().tasks
  reloadWithPage(own)

  /** Whether the earlier tasks belong to the list. If not, their failure doesn't concern the user. */
  const includesEarlier = () => {
    const asked = request.key()
    return !!asked && !asked.keyword && !!getCurrentShift([asked], now())
  }

  const data = computed(() => {
    if (load.state !== 'ready' || !includesEarlier()) return load.data
    const listed: Tasks = 'tasks' in load.data ? load.data.tasks : load.data
    const known = new Set(listed.map(({ taskId }) => taskId))
    const added = own.data.filter(task => adds(task) && !known.has(task.taskId))
    if (!added.length) return load.data
    const tasks = [...added, ...listed]
    return ('tasks' in load.data ? { ...load.data, tasks } : tasks) as Listed
  })

  return extend(load, {
    get data() { return data.value },
    get error() { return load.error ?? (includesEarlier() ? own.error : null) },
    reload: async () => { await Promise.all([load.reload(), own.reload()]) },
  })
}
