import { momentOf } from '@/core'
import { currentTime } from '@/platform'
import { TaskStatus, TradeStatus, type MaintenanceTask } from './task'
import type { Viewer } from './viewer'

/** A task as one viewer sees it: the state, the worker and the times of the viewer's trade. */
export interface TradeSide {
  status: number | undefined
  name: string
  grabTime: string
  completeTime: string
  /** When the trade finished its part. If that is unknown, the completion of the whole task. */
  doneTime: string
}

export function tradeSide(task: MaintenanceTask, { electric, director }: Pick<Viewer, 'electric' | 'director'>): TradeSide {
  const [status, name, grabTime, completeTime] = electric
    ? [task.electricStatus, task.electricName, task.electricGrabTime, task.electricCompleteTime]
    : [task.mechanicStatus, task.mechanicName, task.mechanicGrabTime, task.mechanicCompleteTime]
  return {
    status: director ? task.taskStatus : status,
    name: name?.trim() ?? '',
    grabTime: grabTime ?? '',
    completeTime: completeTime ?? '',
    doneTime: completeTime || task.completeTime || '',
  }
}

const sideOf = (task: MaintenanceTask, electric: boolean) => tradeSide(task, { electric, director: false })

/** The side of the trade that works on the task or has repaired the machine; undefined while the task waits. */
export function holderOf(task: MaintenanceTask): TradeSide | undefined {
  const [mechanic, electrician] = [sideOf(task, false), sideOf(task, true)]
  switch (task.taskStatus) {
    case TaskStatus.withMechanic: return mechanic
    case TaskStatus.withElectrician: return electrician
    case TaskStatus.done: return electrician.status === TradeStatus.done || !mechanic.name ? electrician : mechanic
    default: return undefined
  }
}

/** When the repair was completed, by whichever trade finished last. */
export const mendedTime = (task: MaintenanceTask) =>
  task.taskStatus === TaskStatus.done ? task.completeTime || holderOf(task)!.completeTime : ''

/** Fills in the missing states of the trades from the whole task. For the roller workshop, which has only one trade. */
export const ofOneTrade = (task: MaintenanceTask): MaintenanceTask => ({
  ...task,
  mechanicStatus: task.mechanicStatus ?? task.taskStatus ?? 0,
})

export const isOwnTask = (side: TradeSide, viewer: Viewer) => side.name !== '' && side.name === viewer.name

const UNDO_WINDOW_MS = 3_600_000

/** Whether a repairer's completion is at most an hour old. */
export function isWithinUndoWindow({ status, doneTime }: Pick<TradeSide, 'status' | 'doneTime'>, at = currentTime()) {
  if (status !== TradeStatus.done) return false
  const age = at.getTime() - momentOf(doneTime).getTime()
  return age >= 0 && age <= UNDO_WINDOW_MS
}

export const isRated = (task: MaintenanceTask) =>
  task.taskStatus === TaskStatus.done && task.evaluateStatus !== undefined

/** Whether the reporter can rate the repair: once, after its completion. */
export const canBeRated = (task: MaintenanceTask) => task.taskStatus === TaskStatus.done && !isRated(task)
