import { t } from '@/texts'
import { ofOneTrade, tradeSide } from './side'
import { TaskStatus, TradeStatus, type MaintenanceTask } from './task'
import { handedOver, type StatusLabel } from './texts'
import type { Viewer } from './viewer'

/** The label for the state of a task, the same for mechanics and electricians. `open` is the text for a waiting task. */
export function plainLabel(status: number | undefined, open = t('repair_module.grab')): StatusLabel {
  if (status === TaskStatus.done) return { text: t('repair_module.repaired'), tone: 'done' }
  if (status === 1 || status === 2 || status === 3) return { text: t('repair_module.repairing'), tone: 'waiting' }
  return { text: open, tone: 'waiting', grab: status === 0 }
}

/** The state of a task in the roller workshop. If the electricians have finished the task, the machine is repaired, too. */
export function rollerLabel(task: MaintenanceTask): StatusLabel {
  const { mechanicStatus, taskStatus } = ofOneTrade(task)
  const isRepaired = mechanicStatus === TradeStatus.handedOver && taskStatus === TaskStatus.done
  return plainLabel(isRepaired ? taskStatus : mechanicStatus, t('repair_module.accept'))
}

/** The label for the state of a task that the viewer has grabbed. */
export function ownLabel(task: MaintenanceTask, viewer: Viewer): StatusLabel {
  const { status, completeTime } = tradeSide(task, viewer)
  return status === TradeStatus.handedOver ? handedOver(completeTime, viewer) : outcome(status)
}

/**
 * The label for a task that the viewer has grabbed, in a list of a whole month. It shows the state of the whole task,
 * not that of the viewer's trade.
 */
export function ownLabelOfMonth(task: MaintenanceTask, viewer: Viewer): StatusLabel {
  const status = task.taskStatus
  const isWithElectricians = status === TaskStatus.forElectrician || status === TaskStatus.withElectrician
  return isWithElectricians
    ? handedOver(task.mechanicStatus === TradeStatus.done || task.mechanicCompleteTime, viewer)
    : outcome(status)
}

function outcome(status: number | undefined): StatusLabel {
  switch (status) {
    case 0: return { text: t('task_module.transferOther'), tone: 'quiet' }
    case 1: return { text: t('task_module.repairing'), tone: 'waiting' }
    case 9: return { text: t('task_module.completed'), tone: 'done' }
    default: return { text: t('task_module.unknownStatus'), tone: 'quiet' }
  }
}
