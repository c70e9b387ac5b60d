import { defineStore } from 'pinia'
import { computed, watch } from 'vue'
import { buildMonthValues, formatDateTime, isRefusal, momentOf, NO_VALUE, useSystemStore } from '@/core'
import { createResource, getShiftLabelAt, getWorkingDay, useShiftStore, type ShiftParams } from '@/kit'
import { currentTime, inFront, now } from '@/platform'
import { getOwnOfMonth, getTask } from './api'
import { offersFor, viewerOf, type MaintenanceTask, type Viewer } from './model'

type Tasks = readonly MaintenanceTask[]

/** Milliseconds after which the tasks are requested again. The list of a month is long, so this is rare. */
const trustedFor = 10 * 60_000

/**
 * The user's own tasks from before the running shift that can still be completed, or whose completion can be undone. A
 * task may be weeks old, since a rejected repair comes back to its worker.
 */
export const useOwnTaskStore = defineStore('ownTasks', () => {
  const system = useSystemStore()
  const shifts = useShiftStore()
  const asked = computed(() => ({ viewer: viewerOf(system.sessionInfo), shift: shifts.monthlyShiftSchedule[0]! }))

  let requestedAt = 0
  const tasks = createResource({ key: () => asked.value.viewer.mends && asked.value, load: getEarlierTasks, empty: [] as Tasks })
  watch([() => currentTime(), inFront], ([time, isInFront]) => {
    if (isInFront && Math.abs(time.getTime() - requestedAt) > trustedFor) void tasks.renew()
  })

  /**
   * After the first days of a month, tasks of the month before change rarely. They are then requested only at a start and
   * with each new shift.
   */
  async function getEarlierTasks({ viewer, shift }: typeof asked.value): Promise<Tasks> {
    requestedAt = now().getTime()
    const [month, lastMonth] = buildMonthValues({ baseDate: momentOf(shift.planStartTime), count: 2 }) as [string, string]
    const ofMonth = await getOwnTasks(month, viewer)
    const isKnown = tasks.state === 'ready' && momentOf(shift.planStartTime).getDate() > 3
    const ofLastMonth = isKnown ? tasks.data.filter(task => monthOf(task) !== month) : await getOwnTasks(lastMonth, viewer)
    return selectEarlier([...ofMonth, ...ofLastMonth], viewer, shift)
  }

  /** Requests a single task that the user has changed, since the list of the month takes longer. */
  async function renewTask(changed: MaintenanceTask) {
    const { viewer, shift } = asked.value
    if (!viewer.mends || startOf(changed) >= shift.planStartTimeX) return
    const task = await getTask(changed.taskId).catch(() => undefined)
    if (tasks.state !== 'ready') return
    const others = tasks.data.filter(({ taskId }) => taskId !== changed.taskId)
    const isOutdated = !task || tasks.busy // A response on its way may be older than the change.
    tasks.restore(selectEarlier([...others, task ?? changed], viewer, shift))
    if (isOutdated) void tasks.renew()
  }

  return { tasks, renewTask }
})

async function getOwnTasks(yearMonth: string, viewer: Viewer): Promise<Tasks> {
  try {
    return (await getOwnOfMonth({ yearMonth })).tasks
  } catch (error) {
    // The back end may refuse this list to leaders, such as section chiefs.
    if (viewer.seesAllShifts && isRefusal(error)) return []
    throw error
  }
}

/** Leaves out tasks on which the user can't act, and names the shift of the others. The oldest comes first. */
const selectEarlier = (tasks: Tasks, viewer: Viewer, shift: ShiftParams) =>
  tasks
    .filter(task => startOf(task) < shift.planStartTimeX && offersFor(task, viewer).length)
    .sort((one, other) => startOf(one).localeCompare(startOf(other)))
    .map(task => ({ ...task, earlierShift: startOf(task) ? getShiftLabelAt(startOf(task)) : NO_VALUE }))

const startOf = ({ reporterTime, mechanicGrabTime, electricGrabTime }: MaintenanceTask) =>
  reporterTime || mechanicGrabTime || electricGrabTime || ''

/** The month in whose list the back end has a task: that of its shift, "YYYY-MM". */
const monthOf = (task: MaintenanceTask) => formatDateTime(getWorkingDay(momentOf(startOf(task))), 'yyyy-MM')
