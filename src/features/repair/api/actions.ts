import { apiPost, useSystemStore, type Id } from '@/core'
import { RecheckStatus, tradeSide, TradeStatus, viewerOf } from '../model'
import { taskUrl } from './address'
import { getTask } from './tasks'

export interface RepairRecord {
  taskId: Id
  mechanicRecord: string
  /** The ids of uploaded photos, joined by "," */
  mechanicFiles: string
}

export const grab = (taskId: Id) => apiPost({ url: taskUrl('grab'), params: { taskId } })
export const grabAll = (taskIds: Id[]) => apiPost({ url: taskUrl('batchGrap'), data: taskIds })
export const complete = (record: RepairRecord) => apiPost({ url: taskUrl('complete'), data: record })
export const completeElectric = (record: RepairRecord, mechanicAgain: boolean) =>
  apiPost({ url: taskUrl('electricComplete'), data: { ...record, completeStatus: mechanicAgain ? 1 : 0 } })
/**
 * Hands a mechanic's task to the electricians. `record` describes what the mechanic has done; without it, the
 * electricians work first.
 */
export const handToElectricians = (taskId: Id, record?: RepairRecord) =>
  apiPost({
    url: taskUrl('transferToElectric'),
    data: { taskId, transferStatus: record ? 0 : 1, mechanicRecord: '', mechanicFiles: '', ...record },
  })
export const giveToMechanic = (taskId: Id) => apiPost({ url: taskUrl('transferToMechanic'), params: { taskId } })
export const giveToElectrician = (taskId: Id) => apiPost({ url: taskUrl('transferToOtherElectric'), params: { taskId } })
export const undoCompletion = (taskId: Id) => apiPost({ url: taskUrl('undoFinish'), data: [taskId] })

const resultOf = (repaired: boolean) => repaired ? RecheckStatus.passed : RecheckStatus.rejected

export const recheck = (taskIds: Id[], repaired: boolean) =>
  apiPost({ url: taskUrl('batchCheck'), data: { taskIds, recheckStatus: resultOf(repaired) } })

/**
 * Whether the user has already rechecked the task with this result. Tasks that are rechecked together are saved all
 * or none, so checking one of them is enough.
 */
export async function isRechecked(taskId: Id | undefined, repaired: boolean) {
  const task = taskId ? await getTask(taskId) : undefined
  const isSame = task?.recheckStatus === resultOf(repaired)
  return isSame && (!task?.recheckName || task.recheckName === useSystemStore().sessionInfo?.name)
}

/**
 * Whether the back end has saved this repair record. The record is recognised by its photos, which no other record
 * has. Photos of an earlier worker may stand before them. If the back end sends no photos with a task, the record has
 * arrived once the user's trade no longer has the task in repair.
 */
export async function isRecorded({ taskId, mechanicFiles }: RepairRecord) {
  const task = await getTask(taskId)
  if (!task) return false
  const photos = [task.mechanicFiles, task.electricFiles]
  if (photos.some(Boolean)) return photos.some(files => files?.endsWith(mechanicFiles))
  return tradeSide(task, viewerOf(useSystemStore().sessionInfo)).status !== TradeStatus.inRepair
}

export interface Rating {
  taskId: Id
  evaluateStatus: number
  evaluateRemark: string
  evaluateFiles: string
}

export const rate = (rating: Rating) => apiPost({ url: taskUrl('evaluate'), data: rating })

/** Whether the back end has saved this rating. It may send a task without the remark and the photos. */
export async function isRatedAs({ taskId, evaluateStatus, evaluateRemark, evaluateFiles }: Rating) {
  const task = await getTask(taskId)
  return task?.evaluateStatus === evaluateStatus
    && (task.evaluateRemark || evaluateRemark) === evaluateRemark && (task.evaluateFiles || evaluateFiles) === evaluateFiles
}
