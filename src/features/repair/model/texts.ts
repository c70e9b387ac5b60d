import { formatDateTime } from '@/core/formats'
import type { Tone } from '@/kit'
import { field, t, type TextKey } from '@/texts'
import { canGrab } from './offers'
import { holderOf, isOwnTask, isRated, tradeSide } from './side'
import { FALSE_REPAIR, RecheckStatus, TaskStatus, TradeStatus, type MaintenanceTask } from './task'
import type { Viewer } from './viewer'

interface Label { text: string, tone: Tone }

interface Remark { text: string, look: 'remark' }

export interface StatusLabel extends Label {
  /** Whether a tap on the label grabs the task. */
  grab?: boolean
}

/** The label for the state of a task in a list. `done` replaces the text "维修好" for repaired machines. */
export function statusLabel(task: MaintenanceTask, viewer: Viewer, done: TextKey = 'repair_module.repaired'): StatusLabel {
  const side = tradeSide(task, viewer)
  const { status } = side
  if (viewer.director) return { text: directorText(status, done), tone: status === TaskStatus.done ? 'done' : 'waiting' }
  if (status === TradeStatus.handedOver) return handedOver(side.doneTime, viewer)
  if (status === TradeStatus.done) return { text: t(done), tone: 'done' }
  if (isInRepair(status)) return { text: t('repair_module.repairing'), tone: 'waiting' }
  if (!viewer.mends) return { text: t('repair_module.pendingGrab'), tone: 'waiting' }
  return { text: t('repair_module.grab'), tone: 'waiting', grab: canGrab(task, viewer) }
}

const isInRepair = (status: number | undefined) => status === TradeStatus.inRepair || status === 3

/**
 * The label for a task that a mechanic has handed to the electricians, or the other way round. It tells whether the
 * worker had finished a part of the repair before.
 */
export function handedOver(ownPartDone: unknown, { electric }: Viewer): Label {
  if (ownPartDone)
    return { text: t(electric ? 'task_module.transferMechanicComplete' : 'task_module.transferElectricComplete'), tone: 'done' }
  return { text: t(electric ? 'task_module.transferMechanic' : 'task_module.transferElectric'), tone: 'quiet' }
}

function directorText(status: number | undefined, done: TextKey) {
  if (status === TaskStatus.done) return t(done)
  return t(status === 1 || status === 2 || status === 3 ? 'repair_module.repairing' : 'repair_module.pendingGrab')
}

/** A remark that tells whether the viewer or another worker has grabbed the task. */
export function ownerRemark(task: MaintenanceTask, viewer: Viewer): Remark | undefined {
  const side = tradeSide(task, viewer)
  if (!side.name || !side.status) return undefined
  return { text: t(isOwnTask(side, viewer) ? 'repair_module.own' : 'repair_module.others'), look: 'remark' }
}

const recheckBadges: Record<number, () => Label> = {
  [RecheckStatus.pending]: () => ({ text: t('repair_module.recheckBadgePending'), tone: 'waiting' }),
  [RecheckStatus.rejected]: () => ({ text: t('repair_module.recheckBadgeRejected'), tone: 'alarm' }),
  [RecheckStatus.passed]: () => ({ text: t('repair_module.recheckBadgePassed'), tone: 'done' }),
}

export const recheckBadge = (task: MaintenanceTask): Label | undefined =>
  task.taskStatus === TaskStatus.done ? recheckBadges[task.recheckStatus ?? -1]?.() : undefined

const recheckTexts: Record<number, TextKey> = {
  [RecheckStatus.pending]: 'repair_module.recheckPending',
  [RecheckStatus.rejected]: 'repair_module.recheckRejected',
  [RecheckStatus.passed]: 'repair_module.recheckPassed',
}

export function recheckText({ recheckStatus }: MaintenanceTask) {
  const key = recheckTexts[recheckStatus ?? -1]
  return key && t(key)
}

/** Tells who has rechecked a task in the meantime, and with which result. */
export const tellRecheck = (_: unknown, present: MaintenanceTask | undefined) =>
  present?.recheckStatus === RecheckStatus.passed || present?.recheckStatus === RecheckStatus.rejected
    ? field(present.recheckName ?? '--', recheckText(present)) : undefined

const ratings: Record<number, TextKey> = {
  0: 'rating.timely', 1: 'rating.good', 2: 'rating.late', 3: 'rating.poor', 4: 'rating.rude', [FALSE_REPAIR]: 'rating.false',
}

export function ratingText({ evaluateStatus }: MaintenanceTask) {
  const key = ratings[evaluateStatus ?? -1]
  return key && t(key)
}

/** The labels on a report for the person who reported the fault: the rating, and the state of the repair. */
export function reportLabels(task: MaintenanceTask): (Label | Remark)[] {
  const state = reportState(task.taskStatus)
  if (!isRated(task)) return state.tone === 'done' ? [{ text: t('rating.toRate'), tone: 'waiting' }, state] : [state]
  return [
    task.evaluateStatus === FALSE_REPAIR ? { text: t('rating.false'), tone: 'alarm' } : { text: t('rating.rated'), look: 'remark' },
    state,
  ]
}

function reportState(status: number | undefined): Label {
  if (status === TaskStatus.done) return { text: t('task_module.taskCompleted'), tone: 'done' }
  const inRepair = status === TaskStatus.withMechanic || status === TaskStatus.withElectrician
  return inRepair ? { text: t('task_module.repairing'), tone: 'waiting' } : { text: t('task_module.waitingGrab'), tone: 'waiting' }
}

export const stateTone = ({ taskStatus }: MaintenanceTask) => reportState(taskStatus).tone

const stateTexts: Record<number, TextKey> = {
  [TaskStatus.waiting]: 'task_module.waitingGrab',
  [TaskStatus.withMechanic]: 'task_module.mechanicProcessing',
  [TaskStatus.forElectrician]: 'task_module.mechanicTransferElectric',
  [TaskStatus.withElectrician]: 'task_module.electricProcessing',
  [TaskStatus.done]: 'task_module.taskCompleted',
}

/** The state of a task in words, with the trade that works on it. */
export const stateText = ({ taskStatus }: MaintenanceTask) => t(stateTexts[taskStatus ?? -1] ?? 'task_module.unknownStatus')

/** Tells who works on a task that was completed when the reporter began to rate it. */
export const tellReopened = (_: unknown, present: MaintenanceTask | undefined) =>
  present?.taskStatus === undefined || present.taskStatus === TaskStatus.done ? undefined
    : field(holderOf(present)?.name ?? '--', stateText(present))

export const isStopped = ({ isStop }: MaintenanceTask) => isStop === 0
export const stopText = (task: MaintenanceTask) => t(isStopped(task) ? 'repair_module.stopMachine' : 'repair_module.notStopMachine')

/**
 * Formats a time in a list of one month: "13日 10:56". Times outside of the month, such as the end of its last night
 * shift, include the month: "07-01 09:30".
 */
export const timeInMonth = (time: string | null | undefined, yearMonth = '') =>
  formatDateTime(time, time?.startsWith(yearMonth) ? `dd${t('schedule.day')} HH:mm` : 'MM-dd HH:mm')
