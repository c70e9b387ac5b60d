import { shallowRef, watch } from 'vue'
import { usePageShown } from '@/core'
import { sortByNeed, useTasks, type MaintenanceTask, type TaskRequest, type Viewer } from '@/features/repair'
import { changes, extend, type Load, type ShiftParams } from '@/kit'

type Tasks = readonly MaintenanceTask[]

/**
 * Milliseconds for which the first part of a list waits for the rest, whose rows can come before it. If the rest fails,
 * the first part is shown at once.
 */
const longestWait = 1000

/**
 * The tasks of a shift for a card with few rows: those that need the viewer most come first. After the user's own tap
 * the rows keep their places until the next renewal or return, so that a second tap doesn't hit a row that has moved.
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
  let seenChanges = changes.value
  watch([() => load.data, usePageShown()], ([tasks, isShown], [, wasShown]) => {
    const sorted = sortByNeed(tasks, viewer)
    const isAfterTap = isShown && wasShown && seenChanges !== changes.value
    rows.value = isAfterTap ? keepPlaces(rows.value, sorted) : sorted
    seenChanges = changes.value
  }, { immediate: true, flush: 'sync' })
  return extend(load, { get data() { return rows.value } })
}

function keepPlaces(before: Tasks, tasks: Tasks): Tasks {
  const places = new Map(before.map(({ taskId }, place) => [taskId, place]))
  const placeOf = ({ taskId }: MaintenanceTask) => places.get(taskId) ?? before.length
  return [...tasks].sort((one, other) => placeOf(one) - placeOf(other))
}
