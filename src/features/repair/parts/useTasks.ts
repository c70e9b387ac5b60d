import { computed } from 'vue'
import { extend, getCurrentShift, reloadWithPage, useLoad, type Load, type ShiftParams, type Show } from '@/kit'
import { now } from '@/platform'
import { isOpenTask, keyOf, type MaintenanceTask } from '../model'
import { useOwnTaskStore } from '../store'

type Tasks = readonly MaintenanceTask[]

export interface TaskRequest<Asked, Listed> {
  key: () => Asked | null | undefined
  load: (asked: Asked, show: Show<Listed>) => Promise<Listed>
  empty: Listed
  /** Whether one of the user's own earlier tasks belongs to the list. Default: those that are open. */
  adds?: (task: MaintenanceTask) => boolean
}

export interface TaskLoad<Listed> extends Load<Listed> {
  /** The user's own tasks from before the shift. Undefined while the list shows a past shift or the results of a search. */
  readonly earlier: ReturnType<typeof useOwnTaskStore>['tasks'] | undefined
}

/**
 * Loads a list of tasks like `useLoad`. In the running shift, the user's own tasks from before the shift come first,
 * unless the user searches. The list doesn't wait for them.
 */
export function useTasks<Asked extends ShiftParams & { keyword?: string }, Listed extends Tasks | { tasks: Tasks }>(
  { adds = isOpenTask, ...request }: TaskRequest<Asked, Listed>,
): TaskLoad<Listed> {
  const load = useLoad<Asked, Listed>(request)
  const own = useOwnTaskStore().tasks
  reloadWithPage(own)

  const getEarlier = () => {
    const asked = request.key()
    return asked && !asked.keyword && getCurrentShift([asked], now()) ? own : undefined
  }

  const data = computed(() => {
    const earlier = getEarlier()
    if (load.state !== 'ready' || !earlier) return load.data
    const listed: Tasks = 'tasks' in load.data ? load.data.tasks : load.data
    const known = new Set(listed.map(keyOf))
    const added = earlier.data.filter(task => adds(task) && !known.has(keyOf(task)))
    if (!added.length) return load.data
    const tasks = [...added, ...listed]
    return ('tasks' in load.data ? { ...load.data, tasks } : tasks) as Listed
  })

  return extend(load, {
    get data() { return data.value },
    get earlier() { return getEarlier() },
    get error() { return load.error ?? getEarlier()?.error ?? null },
    reload: async () => { await Promise.all([load.reload(), own.reload()]) },
  })
}
