import { processNames } from '@/core'
import { formatDateTime } from '@/core/formats'
import { asSent, field, inOneLine, t, type TextKey } from '@/texts'
import { canBeRated, holderOf, isOpenTask, isOwnTask, isRated, tradeSide } from './side'
import { recheckText, stateLabel, type StatusLabel } from './states'
import { FALSE_REPAIR, isStopped, RecheckStatus, type MaintenanceTask } from './task'
import type { Viewer } from './viewer'

interface Remark { text: string, look: 'remark' }

/** A remark that tells whether the viewer or another worker has grabbed the task. */
export function ownerRemark(task: MaintenanceTask, viewer: Viewer): Remark | undefined {
  const side = tradeSide(task, viewer)
  if (!side.name || !side.status) return undefined
  return { text: t(isOwnTask(side, viewer) ? 'repair_module.own' : 'repair_module.others'), look: 'remark' }
}

/** Tells who has rechecked a task in the meantime, and with which result. */
export const tellRecheck = (_: unknown, present: MaintenanceTask | undefined) =>
  present?.recheckStatus === RecheckStatus.passed || present?.recheckStatus === RecheckStatus.rejected
    ? field(present.recheckName ?? '--', recheckText(present)) : undefined

/** Tells that the reporter has marked a repair as false after the foreman opened the task. */
export const tellFalseRepair = (seen: MaintenanceTask, present: MaintenanceTask | undefined) =>
  present?.evaluateStatus === FALSE_REPAIR && seen.evaluateStatus !== FALSE_REPAIR
    ? field(present.createName ?? '--', inOneLine(ratingText(present), present.evaluateRemark)) : undefined

/** Tells a recheck that took place after the worker opened the task. */
export const tellNewRecheck = (seen: MaintenanceTask, present: MaintenanceTask | undefined) =>
  present?.recheckStatus === seen.recheckStatus ? undefined : tellRecheck(seen, present)

/** Tells that a new recheck has failed. The task is back in repair then, so its completion can't be undone any more. */
export const tellRejection = (seen: MaintenanceTask, present: MaintenanceTask | undefined) =>
  present?.recheckStatus === RecheckStatus.rejected && tellNewRecheck(seen, present)
    ? inOneLine(tellNewRecheck(seen, present), stateLabel('details', present).text) : undefined

const ratings: Record<number, TextKey> = {
  0: 'rating.timely', 1: 'rating.good', 2: 'rating.late', 3: 'rating.poor', 4: 'rating.rude', [FALSE_REPAIR]: 'rating.false',
}

export function ratingText({ evaluateStatus }: MaintenanceTask) {
  const key = ratings[evaluateStatus ?? -1]
  return key && t(key)
}

/** The labels on a report for the person who reported the fault: the rating, and the state of the repair. */
export function reportLabels(task: MaintenanceTask): (StatusLabel | Remark)[] {
  const state = stateLabel('reporter', task)
  if (canBeRated(task)) return [{ text: t('rating.toRate'), tone: 'waiting' }, state]
  if (!isRated(task)) return [state]
  return [
    task.evaluateStatus === FALSE_REPAIR ? { text: t('rating.false'), tone: 'alarm' } : { text: t('rating.rated'), look: 'remark' },
    state,
  ]
}

/** Tells who works on a task that is no longer completed, and so can't be rated. */
export function tellReopened(_: unknown, present: MaintenanceTask | undefined) {
  if (present?.taskStatus === undefined || !isOpenTask(present)) return undefined
  return field(holderOf(present)?.name ?? '--', stateLabel('details', present).text)
}

/** The colour of `stopText`: red while a machine stands still, amber after its repair. */
export function stopTone(task: MaintenanceTask) {
  if (!isStopped(task)) return undefined
  return isOpenTask(task) ? 'alarm' : 'waiting'
}

export const stopText = (task: MaintenanceTask) => t(isStopped(task) ? 'repair_module.stopMachine' : 'repair_module.notStopMachine')

/**
 * Formats a time in a list of one month: "13日 10:56". Times outside of the month, such as the end of its last night
 * shift, include the month: "07-01 09:30".
 */
export const timeInMonth = (time: string | null | undefined, yearMonth = '') =>
  formatDateTime(time, time?.startsWith(yearMonth) ? `dd${t('schedule.day')} HH:mm` : 'MM-dd HH:mm')

/**
 * Returns the process that the name of a machine contains: "清花" (blowing) for "1号A清花机". Machines that pack dust, such as
 * "2号除尘打包机", belong to the auxiliary equipment, not to packing.
 */
export const findProcess = (machineName = '') => machineName.includes(asSent('除尘'))
  ? processNames.WP_Auxiliary
  : Object.values(processNames).find(process => machineName.includes(process))
