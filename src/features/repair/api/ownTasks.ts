import { apiGet, buildMonthValues, isRefusal, listOf, NO_VALUE, number, record, useSystemStore, type Read } from '@/core'
import { getCurrentShift, getShiftLabelAt, type ShiftParams, type Show } from '@/kit'
import { now } from '@/platform'
import {
  canUndo, isOpenTask, isOwnTask, readMaintenanceTask, TaskStatus, TradeStatus, tradeSide, viewerOf,
  type MaintenanceTask, type Viewer,
} from '../model'
import { taskUrl, type Month } from './address'

type Tasks = MaintenanceTask[]

const readGrabFigures = record({
  grabTotal: number,
  grabRank: number,
  grabFinishTotal: number,
  grabFinishRank: number,
  grabFinishRate: number,
  grabFinishRateRank: number,
  totalFinishRate: number,
  totalFinishRateRank: number,
})
export type GrabFigures = Read<typeof readGrabFigures>

const readOwnReply = record({
  grabStatistics: record({ ...readGrabFigures.fields, grapFinishTotal: number }),
  taskList: listOf(readMaintenanceTask),
})

interface OwnTasks { figures: GrabFigures, tasks: Tasks }

async function getOwn(name: string, period: ShiftParams | Month): Promise<OwnTasks> {
  const reply = await apiGet({ url: taskUrl(name), params: period }, readOwnReply)
  const { grapFinishTotal, ...figures } = reply?.grabStatistics ?? {}
  const viewer = getViewer()
  return {
    figures: { ...figures, grabFinishTotal: grapFinishTotal },
    tasks: (reply?.taskList ?? []).map(task => nameViewer(task, viewer)),
  }
}

const getViewer = () => viewerOf(useSystemStore().sessionInfo)

/**
 * Enters the user as the worker of a task without a name. Some back ends leave out the names in the lists of the user's
 * own tasks. A task that the user has given back waits for any worker.
 */
function nameViewer(task: MaintenanceTask, viewer: Viewer): MaintenanceTask {
  const { status, name } = tradeSide(task, viewer)
  if (name || status === TradeStatus.open) return task
  return { ...task, [viewer.electric ? 'electricName' : 'mechanicName']: viewer.name }
}

export const getOwnOfMonth = (month: Month) => getOwn('getMonthMyTaskList', month)

/** Until this day of a month, tasks of the month before are looked for, too. */
const lastDayForBothMonths = 10

/**
 * Returns the user's own tasks that are still open, or whose completion can be undone, if the shift is running. The
 * oldest comes first. It may be weeks old, since a rejected repair comes back to its worker.
 */
export async function getOwnOpen(shift: ShiftParams): Promise<Tasks> {
  const viewer = getViewer()
  if (!viewer.mends || !getCurrentShift([shift], now())) return []
  const day = new Date(`${shift.planStartTime.slice(0, 10)}T00:00`)
  const months = buildMonthValues({ baseDate: day, count: day.getDate() <= lastDayForBothMonths ? 2 : 1 })
  const lists = await Promise.all(months.map(yearMonth => getOwnOfMonth({ yearMonth }))).catch((error: unknown) => {
    // The back end may refuse this list to leaders, such as section chiefs.
    if (viewer.seesAllShifts && isRefusal(error)) return []
    throw error
  })
  return lists.flatMap(({ tasks }) => tasks)
    .filter(task => isOwnTask(tradeSide(task, viewer), viewer) && (isOpenTask(task) || canUndo(task, viewer)))
    .sort((one, other) => startOf(one).localeCompare(startOf(other)))
    .map(task => ({ ...task, earlierShift: startOf(task) ? getShiftLabelAt(startOf(task)) : NO_VALUE }))
}

const startOf = ({ reporterTime, mechanicGrabTime, electricGrabTime }: MaintenanceTask) =>
  reporterTime || mechanicGrabTime || electricGrabTime || ''

/** Puts the user's own tasks of earlier shifts before the others. Those of the running shift keep their places. */
export function putOwnFirst(own: Tasks, tasks: Tasks): Tasks {
  const earlier = own.map(task => tasks.find(({ taskId }) => taskId === task.taskId) ?? task).filter(({ earlierShift }) => earlierShift)
  return [...earlier, ...tasks.filter(task => !earlier.includes(task))]
}

/** Milliseconds for which a list waits for the user's own tasks, since rows that come later move the others away from a finger. */
const longestWait = 1000

/**
 * Returns a function that shows a first part of a list, together with the user's own tasks. If these take too long or
 * can't be loaded, the part is shown without them.
 */
export function showWithOwn<T>(own: Promise<Tasks>, add: (own: Tasks, part: T) => T, show: Show<T>) {
  const nothingYet = new Promise<Tasks>(resolve => { setTimeout(() => resolve([]), longestWait) })
  const ownSoon = Promise.race([own, nothingYet]).catch(() => [])
  return async (part: T) => show(add(await ownSoon, part))
}

export async function getOwnOfShift(shift: ShiftParams, show: Show<OwnTasks> = () => {}): Promise<OwnTasks> {
  const open = getOwnOpen(shift)
  const showPart = showWithOwn(open, addOpen, show)
  const ofShift = await getOwn('getDayMyTaskList', shift)
  await showPart(ofShift)
  return addOpen(await open, ofShift)
}

/** Adds the user's open tasks of earlier shifts to those of a shift, and counts them. */
function addOpen(open: Tasks, { figures, tasks: ofShift }: OwnTasks): OwnTasks {
  const tasks = putOwnFirst(open, ofShift)
  const earlier = tasks.filter(({ earlierShift }) => earlierShift)
  if (!earlier.length) return { figures, tasks }
  const grabTotal = (figures.grabTotal ?? 0) + earlier.length
  const grabFinishTotal = (figures.grabFinishTotal ?? 0) + earlier.filter(({ taskStatus }) => taskStatus === TaskStatus.done).length
  const grabFinishRate = Math.round(1000 * grabFinishTotal / grabTotal) / 10
  return { figures: { ...figures, grabTotal, grabFinishTotal, grabFinishRate }, tasks }
}
