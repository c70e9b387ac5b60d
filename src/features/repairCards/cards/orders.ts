import { shallowRef, watch } from 'vue'
import { usePageShown } from '@/core'
import {
  isGrabbing, keepPlaces, sortByNeed, useTasks, type MaintenanceTask, type TaskLoad, type TaskRequest, type Viewer,
} from '@/features/repair'
import { extend, type ShiftParams } from '@/kit'

type Tasks = readonly MaintenanceTask[]

/**
 * The maximum time in milliseconds for which a card holds back its first rows, since rows that load later can belong above
 * them. It applies to the tasks of earlier shifts, and again to the user's own earlier tasks.
 */
const longestWait = 1000

/** Milliseconds for which clicks on a row are ignored after it has replaced another one: the user meant the former row. */
const aimTime = 500

/**
 * The tasks of a shift for a card with few rows: those that need the viewer most come first. The rows keep their places
 * while the user grabs one of them, so that a second tap doesn't hit another one.
 */
export function useOrders(viewer: Viewer, request: TaskRequest<ShiftParams, Tasks>) {
  const load: TaskLoad<Tasks> = useTasks({
    ...request,
    async load(shift, show) {
      const whole: Promise<Tasks> = request.load(shift, firstPart => {
        const showPart = () => show(firstPart)
        const timer = setTimeout(showPart, longestWait)
        whole.then(() => clearTimeout(timer), showPart)
      })
      const tasks = await whole
      const { state, earlier } = load
      if (state !== 'ready' && earlier?.state === 'loading')
        await Promise.race([earlier.load(), new Promise(resolve => setTimeout(resolve, longestWait))])
      return tasks
    },
  })

  const rows = shallowRef<Tasks>([])
  /** The times at which another task has moved to a place of the list. */
  const changedAt: number[] = []
  watch([() => load.data, usePageShown()], ([tasks, isShown], [, wasShown]) => {
    const sorted = sortByNeed(tasks, viewer)
    const before = rows.value
    rows.value = isShown && wasShown && isGrabbing() ? keepPlaces(rows.value, sorted) : sorted
    before.forEach(({ taskId }, place) => { if (rows.value[place]?.taskId !== taskId) changedAt[place] = performance.now() })
  }, { immediate: true, flush: 'sync' })

  return extend(load, {
    get data(): Tasks { return rows.value },
    /** For the table: a click on a row that has just replaced another one is ignored. */
    listeners: {
      onClickCapture(click: MouseEvent) {
        const row = (click.target as Element).closest('[role=row]')
        const place = row ? [...row.parentElement!.children].indexOf(row) : -1
        if (performance.now() - changedAt[place]! < aimTime) click.stopPropagation()
      },
    },
  })
}
