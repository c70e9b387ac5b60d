import { t } from '@/texts'
import { isOwnWork, tradeSide, waitsForRecheck } from './side'
import { TradeStatus, type MaintenanceTask } from './task'
import type { Viewer } from './viewer'

/** What can be done with a task once somebody has it. */
export type Offer = 'complete' | 'undo' | 'callElectricians' | 'giveAway' | 'pass' | 'reject'

/** What the viewer can do with a task that he has opened. */
export function offersFor(task: MaintenanceTask, viewer: Viewer, { forRecheck = false } = {}): Offer[] {
  if (forRecheck && waitsForRecheck(task, viewer)) return ['pass', 'reject']
  const status = tradeSide(task, viewer).status ?? task.taskStatus
  if (status === TradeStatus.done && isOwnWork(task, viewer)) return ['undo']
  if (status !== TradeStatus.inRepair) return []
  return viewer.electric ? ['complete', 'giveAway'] : ['complete', 'callElectricians', 'giveAway']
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
