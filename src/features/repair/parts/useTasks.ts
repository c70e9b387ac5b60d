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

/** The tasks that each list has had in a shift, by the function that requests the list. */
const tasksHad = new WeakMap<object, { shift: string, keys: ReadonlySet<string> }>()

/** What a response tells about the user's own earlier tasks. Each task is named by its key. */
interface Placing {
  /**
   * The tasks above the list: those that had loaded when the first part of the response was shown. So no row moves below
   * the user's finger when the rest of the list or further own tasks arrive.
   */
  above: readonly string[]
  /**
   * Tasks that have ended, since the list has had them in this shift and now lacks them. With a change of shifts it also
   * loses open tasks that are older than three days.
   */
  ended: ReadonlySet<string>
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

  const placings = new WeakMap<Listed, Placing>()

  const load = useLoad<Asked, Listed>({
    ...request,
    async load(asked, show) {
      const shift = asked.planStartTimeX
      let above: Placing['above'] | undefined
      const place = (data: Listed, isWhole: boolean) => {
        const keys = new Set(tasksIn(data).map(keyOf))
        const stoodAbove = placings.get(load.data)?.above ?? []
        above ??= own.data.map(keyOf).filter(key => !keys.has(key) || stoodAbove.includes(key))
        const before = tasksHad.get(request.load)
        const had = before?.shift === shift ? [...before.keys] : []
        placings.set(data, { above, ended: new Set(isWhole ? had.filter(key => !keys.has(key)) : []) })
        if (getCurrentShift([asked], now())) tasksHad.set(request.load, { shift, keys: new Set([...had, ...keys]) })
        return data
      }
      return place(await request.load(asked, part => show(place(part, false))), true)
    },
  })
  reloadWithPage(own)

  const getEarlier = () => {
    const asked = request.key()
    return asked && !asked.keyword && getCurrentShift([asked], now()) ? own : undefined
  }

  const merged = computed(() => {
    const placing = placings.get(load.data)
    const earlier = placing && load.state === 'ready' && getEarlier()
    if (!earlier) return { data: load.data, hasLateTasks: false }

    const listed = tasksIn(load.data)
    const known = new Set([...placing.ended, ...listed.map(keyOf)])
    const added = earlier.data.filter(task => adds(task) && !known.has(keyOf(task)))
    const placeOf = (task: MaintenanceTask) => placing.above.indexOf(keyOf(task))
    const isAbove = (task: MaintenanceTask) => placeOf(task) >= 0
    const first = [...listed, ...added].filter(isAbove).sort((one, other) => placeOf(one) - placeOf(other))
    const late = added.filter(task => !isAbove(task))
    const tasks = [...first, ...listed.filter(task => !isAbove(task)), ...late]
    return { data: ('tasks' in load.data ? { ...load.data, tasks } : tasks) as Listed, hasLateTasks: late.length > 0 }
  })

  return extend(load, {
    get data() { return merged.value.data },
    get hasLateTasks() { return merged.value.hasLateTasks },
    get earlier() { return getEarlier() },
    get error() { return load.error ?? getEarlier()?.error ?? null },
    reload: async () => { await Promise.all([load.reload(), own.reload()]) },
  })
}
