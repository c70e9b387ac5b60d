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

/** Sorts tasks by their places in `before`. New ones follow in their own order. */
export function keepPlaces(before: Tasks, tasks: Tasks): Tasks {
  const places = new Map(before.map((task, place) => [keyOf(task), place]))
  const placeOf = (task: MaintenanceTask) => places.get(keyOf(task)) ?? before.length
  return [...tasks].sort((one, other) => placeOf(one) - placeOf(other))
}

/**
 * Loads a list of tasks like `useLoad`. In the running shift, the user's own tasks from before the shift come first,
 * unless the user searches. The list doesn't wait for them.
 */
export function useTasks<Asked extends ShiftParams & { keyword?: string }, Listed extends Tasks | { tasks: Tasks }>(
  { adds = isOpenTask, ...request }: TaskRequest<Asked, Listed>,
): TaskLoad<Listed> {
  const { tasks: own, checkMissing } = useOwnTaskStore()
  const tasksIn = (data: Listed): Tasks => 'tasks' in data ? data.tasks : data

  /**
   * The user's own tasks that had loaded when the first part of a response was shown. They stay above its other tasks, so
   * that no row moves below the user's finger when the rest of the list or further own tasks arrive.
   */
  const above = new WeakMap<Listed, Tasks>()

  const load = useLoad<Asked, Listed>({
    ...request,
    async load(asked, show) {
      let first: Tasks | undefined
      const place = (data: Listed) => {
        above.set(data, first ??= own.data)
        return data
      }
      const data = place(await request.load(asked, part => show(place(part))))
      void checkMissing(getMissing(data))
      return data
    },
  })
  reloadWithPage(own)

  const getEarlier = () => {
    const asked = request.key()
    return asked && !asked.keyword && getCurrentShift([asked], now()) ? own : undefined
  }

  /** The user's own earlier tasks that belong to a list, but aren't in its response. */
  function getMissing(data: Listed) {
    const listed = new Set(tasksIn(data).map(keyOf))
    return getEarlier()?.data.filter(task => adds(task) && !listed.has(keyOf(task))) ?? []
  }

  const merged = computed(() => {
    const first = getEarlier() && above.get(load.data)
    if (!first) return load.data
    const tasks = keepPlaces(first, [...tasksIn(load.data), ...getMissing(load.data)])
    return ('tasks' in load.data ? { ...load.data, tasks } : tasks) as Listed
  })

  return extend(load, {
    get data() { return merged.value },
    get earlier() { return getEarlier() },
    get error() { return load.error ?? getEarlier()?.error ?? null },
    reload: async () => { await Promise.all([load.reload(), own.reload()]) },
  })
}
