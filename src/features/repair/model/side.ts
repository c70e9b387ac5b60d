import { momentOf } from '@/core'
import { currentTime } from '@/platform'
import { codeOf, RecheckStatus, TaskStatus, TradeStatus, type MaintenanceTask } from './task'
import type { Viewer } from './viewer'

/** A task as one viewer sees it: the state, the worker and the times of his trade. */
export interface TradeSide {
  status: number | undefined
  name: string
  grabTime: string
  completeTime: string
  /** As the above, else when the whole task was done. */
  doneTime: string
}

export function tradeSide(task: MaintenanceTask, { electric, director }: Pick<Viewer, 'electric' | 'director'>): TradeSide {
  const [status, name, grabTime, completeTime] = electric
    ? [task.electricStatus, task.electricName, task.electricGrabTime, task.electricCompleteTime]
    : [task.mechanicStatus, task.mechanicName, task.mechanicGrabTime, task.mechanicCompleteTime]
  return {
    status: codeOf(director ? task.taskStatus : status),
    name: name?.trim() ?? '',
    grabTime: grabTime ?? '',
    completeTime: completeTime ?? '',
    doneTime: completeTime || task.completeTime || '',
  }
}

/** In the roller workshop one trade does it all: where its state is missing, that of the whole task counts. */
export const ofOneTrade = (task: MaintenanceTask): MaintenanceTask => ({
  ...task,
  mechanicStatus: codeOf(task.mechanicStatus ?? task.taskStatus) ?? 0,
})

export const isOwnTask = (side: TradeSide, viewer: Viewer) => side.name !== '' && side.name === viewer.name

const UNDO_WINDOW_MS = 3_600_000

/** A repairer may take back that a task is done, for an hour. */
export function isWithinUndoWindow({ status, doneTime }: TradeSide, at = currentTime()) {
  if (status !== TradeStatus.done) return false
  const age = at.getTime() - momentOf(doneTime).getTime()
  return age >= 0 && age <= UNDO_WINDOW_MS
}

/** What the viewer can still do something to: he has it in repair, or can take back that it is done. */
export function isOwnWork(task: MaintenanceTask, viewer: Viewer) {
  const side = tradeSide(task, viewer)
  return !viewer.director && isOwnTask(side, viewer) && (side.status === TradeStatus.inRepair || isWithinUndoWindow(side))
}

export function waitsForRecheck(task: MaintenanceTask, viewer: Viewer) {
  const side = tradeSide(task, viewer)
  return viewer.rechecks
    && codeOf(task.taskStatus) === TaskStatus.done
    && codeOf(task.recheckStatus) === RecheckStatus.pending
    && !(isOwnTask(side, viewer) && isWithinUndoWindow(side))
}

/** What a tap on a task's row leads to. */
export function rowTarget(task: MaintenanceTask, viewer: Viewer, { ownFirst = false } = {}): 'recheck' | 'own' | 'other' {
  const own = isOwnWork(task, viewer)
  if (own && ownFirst) return 'own'
  if (waitsForRecheck(task, viewer)) return 'recheck'
  return own ? 'own' : 'other'
}

export const isRated = (task: MaintenanceTask) =>
  codeOf(task.taskStatus) === TaskStatus.done && codeOf(task.evaluateStatus) !== undefined

/** The reporter says once what he thinks of a repair. */
export const canBeRated = (task: MaintenanceTask) => codeOf(task.taskStatus) === TaskStatus.done && !isRated(task)
