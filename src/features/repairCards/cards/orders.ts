import { shallowRef, watch } from 'vue'
import { usePageShown } from '@/core'
import { isGrabbing, sortByNeed, useTasks, type MaintenanceTask, type TaskRequest, type Viewer } from '@/features/repair'
import { extend, type Load, type ShiftParams } from '@/kit'

type Tasks = readonly MaintenanceTask[]

/**
 * Milliseconds for which the first part of a list waits for the rest, whose rows can come before it. If the rest fails,
 * the first part is shown at once.
 */
const longestWait = 1000

/**
 * The tasks of a shift for a card with few rows: those that need the viewer most come first. The rows keep their places
 * while the user grabs one of them, so that a second tap doesn't hit another one.
 */
export function useOrders(viewer: Viewer, request: TaskRequest<ShiftParams, Tasks>): Load<Tasks> {
  const load = useTasks({
    ...request,
    load(shift, show) {
      const whole: Promise<Tasks> = request.load(shift, firstPart => {
        const showPart = () => show(firstPart)
        setTimeout(showPart, longestWait)
        whole.catch(showPart)
      })
      return whole
    },
  })

  const rows = shallowRef<Tasks>([])
  watch([() => load.data, usePageShown()], ([tasks, isShown], [, wasShown]) => {
    const sorted = sortByNeed(tasks, viewer)
    const isSteady = isShown && wasShown && isGrabbing()
    rows.value = isSteady ? keepPlaces(rows.value, sorted) : sorted
  }, { immediate: true, flush: 'sync' })
  return extend(load, { get data() { return rows.value } })
}

function keepPlaces(before: Tasks, tasks: Tasks): Tasks {
  const places = new Map(before.map(({ taskId }, place) => [taskId, place]))
  const placeOf = ({ taskId }: MaintenanceTask) => places.get(taskId) ?? before.length
  return [...tasks].sort((one, other) => placeOf(one) - placeOf(other))
}
