import { useTicked, type Ticked } from '@/shared/orders'
import { t } from '@/texts'
import { isOwnWork, offerText, TradeStatus, tradeSide, type MaintenanceTask, type Offer, type Viewer } from '../model'
import type { RepairActions } from './useRepairActions'

/** In a list the viewer ticks a task of his own and then taps what he wants to do with it. */
export function useOwnWork(
  viewer: Viewer,
  tasks: () => readonly MaintenanceTask[],
  actions: RepairActions,
  offers: readonly Offer[] = ['undo', 'callElectricians', 'giveAway'],
): Ticked<MaintenanceTask> {
  const isInRepair = (task: MaintenanceTask) => tradeSide(task, viewer).status === TradeStatus.inRepair
  return useTicked(tasks, {
    rowKey: 'taskId',
    can: task => isOwnWork(task, viewer) && offers.some(offer => (offer === 'undo') !== isInRepair(task)),
    buttons: viewer.director ? [] : offers.filter(offer => offer !== 'callElectricians' || !viewer.electric).map(offer => ({
      text: offerText(offer, viewer),
      tap: task => actions[offer](task),
      refuses: task => offer !== 'undo' && !isInRepair(task) && t('repair_module.chooseInRepair'),
      main: offer === 'complete',
    })),
  })
}
