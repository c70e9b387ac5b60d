/*
 * Connects the offers that the model makes for a task with check boxes and buttons; directors get
 * no buttons, and electricians none to call electricians.
 */
import { useTicked, type Ticked } from '@/shared/orders'
import { t } from '@/texts'
import { offersFor, offerText, type MaintenanceTask, type Offer, type Viewer } from '../model'
import type { RepairActions } from './useRepairActions'

/** Check boxes for the viewer's own tasks in a list, and buttons that act on the selected task. */
export function useOwnWork(
  viewer: Viewer,
  tasks: () => readonly MaintenanceTask[],
  actions: RepairActions,
  offers: readonly Offer[] = ['undo', 'callElectricians', 'giveAway'],
): Ticked<MaintenanceTask> {
  return useTicked(tasks, {
    rowKey: 'taskId',
    // One matching offer is enough to tick a task, so a ticked task may still not allow every
    // button.
    can: task => offersFor(task, viewer).some(offer => offers.includes(offer)),
    buttons: viewer.director ? [] : offers.filter(offer => offer !== 'callElectricians' || !viewer.electric).map(offer => ({
      text: offerText(offer, viewer),
      tap: task => actions[offer](task),
      // Gives the text of the refusal, or false if the task may go ahead. `undo` is never refused
      // here.
      refuses: task => offer !== 'undo' && !offersFor(task, viewer).includes(offer) && t('repair_module.chooseInRepair'),
      main: offer === 'complete',
      apart: offer === 'giveAway',
    })),
  })
}
