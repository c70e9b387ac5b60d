import { momentOf } from '@/core'
import { currentTime } from '@/platform'
import { statusByTrades, TaskClass, TaskStatus, TradeStatus, type MaintenanceTask } from './task'
import type { Viewer } from './viewer'

/**
 * A task as one viewer sees it: the state, the worker and the times of the viewer's trade (mechanics or electricians).
 * Directors see the state of the whole task, and the worker who has it.
 */
export interface TradeSide {
  status: number | undefined
  name: string
  grabTime: string
  completeTime: string
  /** The time at which the trade finished its part. If it is missing, the time at which the whole task was completed. */
  doneTime: string
}

export function tradeSide(task: MaintenanceTask, { electric, director }: Pick<Viewer, 'electric' | 'director'>): TradeSide {
  const [status, name, grabTime, completeTime] = electric
    ? [task.electricStatus, task.electricName, task.electricGrabTime, task.electricCompleteTime]
    : [task.mechanicStatus, task.mechanicName, task.mechanicGrabTime, task.mechanicCompleteTime]
  const side = {
    status: status ?? impliedStatus(task, electric),
    name: name ?? '',
    grabTime: grabTime ?? '',
    completeTime: completeTime ?? '',
    doneTime: completeTime || task.completeTime || '',
  }
  return director ? { ...side, ...holderOf(task), status: presentStatus(task) } : side
}

/**
 * The state of a trade as far as the state of the whole task tells it, since some back ends leave it out before the
 * trade has grabbed the task. Undefined if the trade has no part in an open task. A finished task is done for both trades.
 */
function impliedStatus({ taskStatus = 0, mechanicStatus }: MaintenanceTask, electric: boolean) {
  switch (taskStatus) {
    case TaskStatus.waiting: return electric && mechanicStatus !== undefined ? undefined : TradeStatus.open
    case TaskStatus.withMechanic: return electric ? undefined : TradeStatus.inRepair
    case TaskStatus.forElectrician: return electric ? TradeStatus.open : TradeStatus.handedOver
    case TaskStatus.withElectrician: return electric ? TradeStatus.inRepair : TradeStatus.handedOver
    case TaskStatus.done: return TradeStatus.done
    default: return undefined
  }
}

const sideOf = (task: MaintenanceTask, electric: boolean) => tradeSide(task, { electric, director: false })

/** Returns the trade that finished a repair. If both trades are done, it is the one that was done last. */
function finisherOf(mechanic: TradeSide, electrician: TradeSide) {
  if (!mechanic.name) return electrician
  if (!electrician.name || electrician.status !== TradeStatus.done) return mechanic
  return mechanic.status === TradeStatus.done && mechanic.completeTime > electrician.completeTime ? mechanic : electrician
}

/**
 * The mechanics' or the electricians' side of a task: the side that has the task now, or that has repaired the
 * machine. Undefined while the task waits.
 */
export function holderOf(task: MaintenanceTask): TradeSide | undefined {
  const [mechanic, electrician] = [sideOf(task, false), sideOf(task, true)]
  switch (presentStatus(task)) {
    case TaskStatus.withMechanic: return mechanic
    case TaskStatus.withElectrician: return electrician
    case TaskStatus.done: return finisherOf(mechanic, electrician)
    default: return undefined
  }
}

/**
 * The state of the whole task. After a rejected repair a worker has the task again, but some back ends don't reset
 * `taskStatus`.
 */
export function presentStatus(task: MaintenanceTask) {
  const isInRepair = [task.mechanicStatus, task.electricStatus].includes(TradeStatus.inRepair)
  return task.taskStatus === TaskStatus.done && isInRepair ? statusByTrades(task) : task.taskStatus
}

/** Whether the machine still has to be repaired. */
export const isOpenTask = (task: MaintenanceTask) => presentStatus(task) !== TaskStatus.done

export const isOpenAlarm = (task: MaintenanceTask) => isOpenTask(task) && task.taskClass === TaskClass.alarm
export const isOpenReport = (task: MaintenanceTask) => isOpenTask(task) && task.taskClass !== TaskClass.alarm

/** The time at which the machine was repaired: that of the whole task or, if it is missing, of the last trade. Empty until then. */
export function mendedTime(task: MaintenanceTask) {
  if (isOpenTask(task)) return ''
  const { completeTime, mechanicCompleteTime = '', electricCompleteTime = '' } = task
  return completeTime || (mechanicCompleteTime > electricCompleteTime ? mechanicCompleteTime : electricCompleteTime)
}

/** Whether the viewer has the task, or had it last. */
export function isOwnTask({ name, status }: TradeSide, viewer: Viewer) {
  if (viewer.alsoOwns === 'allAccepted') return !!status
  if (name) return name === viewer.name
  return viewer.alsoOwns === 'unnamedInRepair' && viewer.mends && status === TradeStatus.inRepair
}

const UNDO_WINDOW_MS = 3_600_000
/** The app's clock may be this far behind the back end's, so that a new completion seems to lie in the future. */
const CLOCK_LAG_MS = 2000

/** Whether a worker completed the repair within the last hour. */
export function isWithinUndoWindow({ status, doneTime }: Pick<TradeSide, 'status' | 'doneTime'>, at = currentTime()) {
  if (status !== TradeStatus.done) return false
  const age = at.getTime() - momentOf(doneTime).getTime()
  return age >= -CLOCK_LAG_MS && age <= UNDO_WINDOW_MS
}

export const isRated = (task: MaintenanceTask) =>
  task.taskStatus === TaskStatus.done && task.evaluateStatus !== undefined

/** Whether the reporter can rate the repair. Each completed repair can be rated once. */
export const canBeRated = (task: MaintenanceTask) => !isOpenTask(task) && !isRated(task)
