import type { Tone } from '@/kit'
import { t, type TextKey } from '@/texts'
import { presentStatus, tradeSide } from './side'
import { RecheckStatus, TaskStatus, TradeStatus, type MaintenanceTask } from './task'
import type { Viewer } from './viewer'

export interface StatusLabel {
  text: string
  tone: Tone
  /** Whether a tap on the label grabs the task. */
  grab?: boolean
}

type State = readonly [text: TextKey, tone: Tone, grab?: boolean]

/** The states that a view tells apart, keyed by `TaskStatus` or `TradeStatus`. `other` stands for all other states. */
type States = Readonly<Partial<Record<number, State>>> & { other: State }

const begun: Partial<Record<number, State>> = {
  [TaskStatus.withMechanic]: ['repair_module.repairing', 'waiting'],
  [TaskStatus.forElectrician]: ['repair_module.repairing', 'waiting'],
  [TaskStatus.withElectrician]: ['repair_module.repairing', 'waiting'],
  [TaskStatus.done]: ['repair_module.repaired', 'done'],
}

const views = {
  /** Lists and statistics for users who grab no tasks */
  reader: { ...begun, other: ['repair_module.pendingGrab', 'waiting'] },
  /** Lists for mechanics and electricians */
  mender: { ...begun, [TaskStatus.waiting]: ['repair_module.grab', 'waiting', true], other: ['repair_module.grab', 'waiting'] },
  /** Lists for the roller workshop */
  roller: { ...begun, [TaskStatus.waiting]: ['repair_module.accept', 'waiting', true], other: ['repair_module.accept', 'waiting'] },
  /** The lists of waiting tasks and of those under repair, where a task that waits for an electrician reads as waiting */
  waiting: {
    ...begun,
    [TaskStatus.forElectrician]: ['repair_module.pendingGrab', 'waiting'],
    other: ['repair_module.pendingGrab', 'waiting'],
  },
  /** Alarms: whether the machine runs again */
  alarm: { [TaskStatus.done]: ['yes', 'done'], other: ['no', 'alarm'] },
  /** Reports, for the person who reported the fault */
  reporter: {
    [TaskStatus.withMechanic]: ['task_module.repairing', 'waiting'],
    [TaskStatus.withElectrician]: ['task_module.repairing', 'waiting'],
    [TaskStatus.done]: ['task_module.taskCompleted', 'done'],
    other: ['task_module.waitingGrab', 'waiting'],
  },
  /** Tasks that the viewer has grabbed */
  owner: {
    [TradeStatus.open]: ['task_module.transferOther', 'quiet'],
    [TradeStatus.inRepair]: ['task_module.repairing', 'waiting'],
    [TradeStatus.done]: ['task_module.completed', 'done'],
    other: ['task_module.unknownStatus', 'quiet'],
  },
  /** The page of a task, which names the trade that works on it */
  details: {
    [TaskStatus.waiting]: ['task_module.waitingGrab', 'waiting'],
    [TaskStatus.withMechanic]: ['task_module.mechanicProcessing', 'waiting'],
    [TaskStatus.forElectrician]: ['task_module.mechanicTransferElectric', 'waiting'],
    [TaskStatus.withElectrician]: ['task_module.electricProcessing', 'waiting'],
    [TaskStatus.done]: ['task_module.taskCompleted', 'done'],
    other: ['task_module.unknownStatus', 'waiting'],
  },
} satisfies Record<string, States>

/** The label for a state in one of the views. For a task, it is that of the whole task. */
export function stateLabel(view: keyof typeof views, of: MaintenanceTask | number | undefined): StatusLabel {
  const states: States = views[view]
  const status = typeof of === 'object' ? presentStatus(of) : of
  const [text, tone, grab] = states[status ?? -1] ?? states.other
  return { text: t(text), tone, grab }
}

/** The label for the state of a task in a list: that of the viewer's trade or, for directors, that of the whole task. */
export function statusLabel(task: MaintenanceTask, viewer: Viewer): StatusLabel {
  const { status, doneTime } = tradeSide(task, viewer)
  if (viewer.director) return stateLabel('reader', status)
  if (status === TradeStatus.handedOver) return handedOver(doneTime, viewer)
  return stateLabel(viewer.mends ? 'mender' : 'reader', status)
}

/** The state of a task in the roller workshop. If the electricians have finished the task, the machine is repaired, too. */
export function rollerLabel(task: MaintenanceTask): StatusLabel {
  const { status = task.taskStatus } = tradeSide(task, { electric: false, director: false })
  const isRepaired = status === TradeStatus.handedOver && task.taskStatus === TaskStatus.done
  return stateLabel('roller', isRepaired ? TaskStatus.done : status)
}

/** The label for the state of a task that the viewer has grabbed. */
export function ownLabel(task: MaintenanceTask, viewer: Viewer): StatusLabel {
  const { status, completeTime } = tradeSide(task, viewer)
  return status === TradeStatus.handedOver ? handedOver(completeTime, viewer) : stateLabel('owner', status)
}

/**
 * The label for a task that the viewer has grabbed, in a list of a whole month. It shows the state of the whole task,
 * not that of the viewer's trade, unless the back end leaves it out.
 */
export function ownLabelOfMonth(task: MaintenanceTask, viewer: Viewer): StatusLabel {
  const status = presentStatus(task)
  if (status === undefined) return ownLabel(task, viewer)
  const isWithElectricians = status === TaskStatus.forElectrician || status === TaskStatus.withElectrician
  return isWithElectricians
    ? handedOver(task.mechanicStatus === TradeStatus.done || task.mechanicCompleteTime, viewer)
    : stateLabel('owner', status)
}

/**
 * The label for a task that a mechanic has handed to the electricians, or the other way round. It tells whether the
 * worker had finished a part of the repair before.
 */
function handedOver(ownPartDone: unknown, { electric }: Viewer): StatusLabel {
  if (ownPartDone)
    return { text: t(electric ? 'task_module.transferMechanicComplete' : 'task_module.transferElectricComplete'), tone: 'done' }
  return { text: t(electric ? 'task_module.transferMechanic' : 'task_module.transferElectric'), tone: 'quiet' }
}

/** The results of a recheck: as a badge in lists, and in words on the page of a task. */
const rechecks: Partial<Record<number, { badge: TextKey, tone: Tone, words: TextKey }>> = {
  [RecheckStatus.pending]: { badge: 'repair_module.recheckBadgePending', tone: 'waiting', words: 'repair_module.recheckPending' },
  [RecheckStatus.rejected]: { badge: 'repair_module.recheckBadgeRejected', tone: 'alarm', words: 'repair_module.recheckRejected' },
  [RecheckStatus.passed]: { badge: 'repair_module.recheckBadgePassed', tone: 'done', words: 'repair_module.recheckPassed' },
}

export function recheckBadge({ taskStatus, recheckStatus }: MaintenanceTask): StatusLabel | undefined {
  const recheck = taskStatus === TaskStatus.done && rechecks[recheckStatus ?? -1]
  return recheck ? { text: t(recheck.badge), tone: recheck.tone } : undefined
}

export function recheckText({ recheckStatus }: MaintenanceTask) {
  const recheck = rechecks[recheckStatus ?? -1]
  return recheck && t(recheck.words)
}
