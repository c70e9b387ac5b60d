import { t } from '@/texts'
import { isOpenTask, isOwnTask, isRated, isWithinUndoWindow, tradeSide } from './side'
import { isStopped, RecheckStatus, TaskStatus, TradeStatus, type MaintenanceTask } from './task'
import type { Viewer } from './viewer'

/**
 * An action on a task. `pass` and `reject` are the results of a recheck; the other actions belong to the worker who
 * grabbed the task.
 */
export type Offer = 'complete' | 'undo' | 'callElectricians' | 'giveAway' | 'pass' | 'reject'

/** Whether the viewer can grab the task: it waits for the viewer's trade (mechanics or electricians). */
export const canGrab = (task: MaintenanceTask, viewer: Viewer) =>
  viewer.mends && !viewer.director && tradeSide(task, viewer).status === TradeStatus.open

/** The actions that the viewer can take on a task. */
export function offersFor(task: MaintenanceTask, viewer: Viewer, { forRecheck = false } = {}): Offer[] {
  if (forRecheck && waitsForRecheck(task, viewer)) return ['reject', 'pass']
  const side = tradeSide(task, viewer)
  if (viewer.director || !isOwnTask(side, viewer)) return []
  if (canUndo(task, viewer)) return ['undo']
  if (side.status !== TradeStatus.inRepair) return []
  return viewer.electric ? ['complete', 'giveAway'] : ['complete', 'callElectricians', 'giveAway']
}

/** Whether the viewer can undo the completion of a task: within an hour, unless the reporter has rated the repair. */
export function canUndo(task: MaintenanceTask, viewer: Viewer) {
  const side = tradeSide(task, viewer)
  return !viewer.director && isOwnTask(side, viewer) && isWithinUndoWindow(side) && !isRated(task)
}

/**
 * Whether an open task stays in the list of a worker who has grabbed it before. If the worker has given it back, or
 * handed it to the other trade, it stays until a colleague grabs it or the machine is repaired. After three days it is
 * in no other list.
 */
export const staysWith = (task: MaintenanceTask, viewer: Viewer) =>
  isOpenTask(task) && (canGrab(task, viewer) || isOwnTask(tradeSide(task, viewer), viewer))

export const waitsForRecheck = (task: MaintenanceTask, viewer: Viewer) =>
  viewer.rechecks
  && task.taskStatus === TaskStatus.done
  && task.recheckStatus === RecheckStatus.pending
  && !canUndo(task, viewer)

/**
 * The page that a tap on a task opens: to recheck the task, to work on the viewer's own task, or to read another
 * worker's task.
 */
export function rowTarget(task: MaintenanceTask, viewer: Viewer, { ownFirst = false } = {}): 'recheck' | 'own' | 'other' {
  const isOwn = offersFor(task, viewer).length > 0
  if (isOwn && ownFirst) return 'own'
  if (waitsForRecheck(task, viewer)) return 'recheck'
  return isOwn ? 'own' : 'other'
}

/** Sorts tasks by how much they need the viewer. Tasks that need the viewer equally keep their order. */
export function sortByNeed(tasks: readonly MaintenanceTask[], viewer: Viewer) {
  const placeOf = (task: MaintenanceTask) => {
    if (offersFor(task, viewer).includes('complete')) return task.earlierShift ? 0 : 1
    if (canGrab(task, viewer)) return isStopped(task) ? 2 : 3
    return isOpenTask(task) ? 4 : 5
  }
  return [...tasks].sort((one, other) => placeOf(one) - placeOf(other))
}

export function offerText(offer: Offer, { electric }: Viewer) {
  switch (offer) {
    case 'complete': return t('task_module.repairComplete')
    case 'undo': return t('repair_module.undoCompletion')
    case 'callElectricians': return t('task_module.transferToElectric')
    case 'giveAway': return t(electric ? 'task_module.transferToOtherElectric' : 'task_module.transferToOtherMechanic')
    case 'pass': return t('recheck.pass')
    case 'reject': return t('recheck.reject')
  }
}
