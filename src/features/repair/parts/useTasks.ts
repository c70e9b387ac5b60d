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
  /** Whether some of the user's own tasks have loaded after the list. They follow its rows until its next response. */
  readonly hasLateTasks: boolean
}

/** The keys of the tasks that each list has had in a shift, by the function that requests the list. */
const keysHad = new WeakMap<object, { shift: string, keys: ReadonlySet<string> }>()

function getKeysHad(list: object, shift: string): ReadonlySet<string> {
  const had = keysHad.get(list)
  return had?.shift === shift ? had.keys : new Set()
}

/**
 * Loads a list of tasks like `useLoad`. In the running shift, the user's own tasks from before the shift come first,
 * unless the user searches. The list doesn't wait for them.
 */
export function useTasks<Asked extends ShiftParams & { keyword?: string }, Listed extends Tasks | { tasks: Tasks }>(
  { adds = isOpenTask, ...request }: TaskRequest<Asked, Listed>,
): TaskLoad<Listed> {
  const own = useOwnTaskStore().tasks
  const tasksIn = (data: Listed): Tasks => 'tasks' in data ? data.tasks : data

  /**
   * The keys of the own tasks above the rows of each response: those that had loaded when its first part was shown. So no
   * row moves below the user's finger when the rest of the list or further own tasks arrive.
   */
  const keysAbove = new WeakMap<Listed, readonly string[]>()

  const load = useLoad<Asked, Listed>({
    ...request,
    async load(asked, show) {
      const { planStartTimeX: shift } = asked
      let above: readonly string[] | undefined
      const note = (data: Listed) => {
        const keys = new Set([...getKeysHad(request.load, shift), ...tasksIn(data).map(keyOf)])
        above ??= own.data.map(keyOf).filter(key => !keys.has(key))
        keysAbove.set(data, above)
        if (getCurrentShift([asked], now())) keysHad.set(request.load, { shift, keys })
        return data
      }
      return note(await request.load(asked, part => show(note(part))))
    },
  })
  reloadWithPage(own)

  const getEarlier = () => {
    const asked = request.key()
    return asked && !asked.keyword && getCurrentShift([asked], now()) ? own : undefined
  }

  const merged = computed(() => {
    const listed = tasksIn(load.data)
    const earlier = load.state === 'ready' && getEarlier()
    if (!earlier) return { data: load.data, hasLateTasks: false }

    // A task that the list has had in this shift has ended if the list lacks it now. Open tasks that are older than three
    // days leave the list only with a change of shifts.
    const known = new Set([...getKeysHad(request.load, request.key()!.planStartTimeX), ...listed.map(keyOf)])
    const all = [...listed, ...earlier.data.filter(task => adds(task) && !known.has(keyOf(task)))]

    const above = keysAbove.get(load.data) ?? []
    const placeOf = (task: MaintenanceTask) => above.indexOf(keyOf(task))
    const first = all.filter(task => placeOf(task) >= 0).sort((one, other) => placeOf(one) - placeOf(other))
    const tasks = [...first, ...all.filter(task => placeOf(task) < 0)]
    return {
      data: ('tasks' in load.data ? { ...load.data, tasks } : tasks) as Listed,
      hasLateTasks: all.slice(listed.length).some(task => placeOf(task) < 0),
    }
  })

  return extend(load, {
    get data() { return merged.value.data },
    get hasLateTasks() { return merged.value.hasLateTasks },
    get earlier() { return getEarlier() },
    get error() { return load.error ?? getEarlier()?.error ?? null },
    reload: async () => { await Promise.all([load.reload(), own.reload()]) },
  })
}
