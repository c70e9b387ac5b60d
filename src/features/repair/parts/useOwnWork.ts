import { useAppFacade } from '@/core'
import { useSelection, type Action } from '@/kit'
import { t } from '@/texts'
import { isOwnWork, offerText, TradeStatus, tradeSide, type MaintenanceTask, type Offer, type Viewer } from '../model'
import type { RepairActions } from './useRepairActions'

/** In a list the viewer ticks a task of his own and then taps what he wants to do with it. */
export function useOwnWork(
  viewer: Viewer,
  tasks: () => readonly MaintenanceTask[],
  actions: RepairActions,
  offers: readonly Offer[] = ['undo', 'callElectricians', 'giveAway'],
) {
  const { showToast } = useAppFacade()
  const isInRepair = (task: MaintenanceTask) => tradeSide(task, viewer).status === TradeStatus.inRepair
  const selection = useSelection(tasks, {
    rowKey: 'taskId',
    can: task => isOwnWork(task, viewer) && offers.some(offer => (offer === 'undo') !== isInRepair(task)),
  })

  function act(offer: Offer) {
    const [task] = selection.rows
    if (!task) showToast(t('task_module.pleaseSelectTask'))
    else if (offer !== 'undo' && !isInRepair(task)) showToast(t('repair_module.chooseInRepair'))
    else void actions[offer](task)
  }

  const buttons = viewer.director ? [] : offers
    .filter(offer => offer !== 'callElectricians' || !viewer.electric)
    .map((offer): Action => ({ text: offerText(offer, viewer), tap: () => act(offer), main: offer === 'complete' }))

  return { selection, buttons }
}
