import { defineStore } from 'pinia'
import { computed, watch } from 'vue'
import { buildMonthValues, isRefusal, momentOf, NO_VALUE, useSystemStore } from '@/core'
import { createResource, getShiftLabelAt, getShiftsBefore, useShiftStore, type ShiftParams } from '@/kit'
import { currentTime, inFront, now } from '@/platform'
import { getOwnOfMonth, getTask } from './api'
import { keyOf, offersFor, staysWith, viewerOf, type MaintenanceTask, type Viewer } from './model'

type Tasks = readonly MaintenanceTask[]

/** Milliseconds after which the tasks are requested again. The list of a month is long, so this is rare. */
const trustedFor = 20 * 60_000

/**
 * The user's own tasks from before the running shift that aren't finished, or whose completion can be undone. A task
 * may be weeks old, since a rejected repair comes back to its worker.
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

  /** Requests the lists of two months, or that of this month for a renewal. Known tasks that they lack are requested one by one. */
  async function getEarlierTasks({ viewer, shift }: typeof asked.value, _: unknown, isRenewal: boolean): Promise<Tasks> {
    requestedAt = now().getTime()
    const months = buildMonthValues({ baseDate: momentOf(shift.planStartTime), count: isRenewal ? 1 : 2 })
    const listed = (await Promise.all(months.map(month => getOwnTasks(month, viewer)))).flat()
    const keys = new Set(listed.map(keyOf))
    const others = await requestEach(tasks.data.filter(task => !keys.has(keyOf(task))))
    return Promise.all(selectEarlier([...listed, ...others], viewer, shift).map(addClass))
  }

  /** Requests own tasks that a list of all workers lacks, and drops those that have ended. */
  async function checkMissing(missing: Tasks) {
    const present = await requestEach(missing)
    const { viewer, shift } = asked.value
    await tasks.extend(async known => selectEarlier([...known, ...present], viewer, shift))
  }

  /** Requests a single task that the user has changed, since the lists of the months take longer. */
  async function renewTask(changed: MaintenanceTask) {
    const { viewer, shift } = asked.value
    if (!viewer.mends || startOf(changed) >= shift.planStartTimeX) return
    if (tasks.state !== 'ready') {
      tasks.clear() // The response on its way may be older than the change, so it is ignored.
      return tasks.reload()
    }
    const task = await findTask(changed)
    if (tasks.state !== 'ready') return
    const isOutdated = !task || tasks.busy // A response on its way may be older than the change.
    const known = tasks.data.find(one => keyOf(one) === keyOf(changed)) ?? changed
    tasks.restore(selectEarlier([...tasks.data, update(known, task ?? changed)], viewer, shift))
    if (isOutdated) void tasks.renew()
  }

  return { tasks, checkMissing, renewTask }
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

/**
 * Returns the tasks from before the shift that still concern the user, oldest first, each with the name of its own shift.
 * If `tasks` has several entries with the same id, the last one is used.
 */
function selectEarlier(tasks: Tasks, viewer: Viewer, shift: ShiftParams) {
  // The lists of all workers already have the open tasks of the last three days, and are requested more often.
  const listedSince = getShiftsBefore(shift, momentOf(shift.planStartTimeX)).at(-1)!.planStartTimeX
  const concernsUser = (task: MaintenanceTask) =>
    offersFor(task, viewer).length > 0 || (startOf(task) < listedSince && staysWith(task, viewer))
  return [...new Map(tasks.map(task => [keyOf(task), task])).values()]
    .filter(task => startOf(task) < shift.planStartTimeX && concernsUser(task))
    .sort((one, other) => startOf(one).localeCompare(startOf(other)))
    .map(task => ({ ...task, earlierShift: startOf(task) ? getShiftLabelAt(startOf(task)) : NO_VALUE }))
}

/** Requests a single task. Returns undefined after a failure. */
const findTask = ({ taskId }: MaintenanceTask) => getTask(taskId).catch(() => undefined)

/** Requests tasks one by one. After a failure, a task stays as it is. */
const requestEach = (tasks: Tasks) => Promise.all(tasks.map(async task => update(task, await findTask(task) ?? task)))

/** Replaces a task with its present version. Some back ends leave out these fields of a single task. */
const update = ({ taskClass, mechanicName, electricName }: MaintenanceTask, present: MaintenanceTask): MaintenanceTask =>
  ({ taskClass, mechanicName, electricName, ...present })

/** Adds `taskClass` to a task. Some back ends leave it out in the list of a month. */
async function addClass(task: MaintenanceTask): Promise<MaintenanceTask> {
  if (task.taskClass !== undefined) return task
  const single = await findTask(task)
  return { ...task, taskClass: single?.taskClass }
}

const startOf = ({ reporterTime, mechanicGrabTime, electricGrabTime }: MaintenanceTask) =>
  reporterTime || mechanicGrabTime || electricGrabTime || ''
