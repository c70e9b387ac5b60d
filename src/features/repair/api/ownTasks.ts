import { apiGet, listOf, number, record, useSystemStore, type Read } from '@/core'
import type { ShiftParams } from '@/kit'
import { readMaintenanceTask, TradeStatus, tradeSide, viewerOf, type MaintenanceTask, type Viewer } from '../model'
import { taskUrl, type Month } from './address'

const readGrabFigures = record({
  grabTotal: number,
  grabRank: number,
  grabFinishTotal: number,
  grabFinishRank: number,
  grabFinishRate: number,
  grabFinishRateRank: number,
  totalFinishRate: number,
  totalFinishRateRank: number,
})
export type GrabFigures = Read<typeof readGrabFigures>

const readOwnReply = record({
  grabStatistics: record({ ...readGrabFigures.fields, grapFinishTotal: number }),
  taskList: listOf(readMaintenanceTask),
})

async function getOwn(name: string, period: ShiftParams | Month): Promise<{ figures: GrabFigures, tasks: MaintenanceTask[] }> {
  const reply = await apiGet({ url: taskUrl(name), params: period }, readOwnReply)
  const { grapFinishTotal, ...figures } = reply?.grabStatistics ?? {}
  const viewer = viewerOf(useSystemStore().sessionInfo)
  return {
    figures: { ...figures, grabFinishTotal: grapFinishTotal },
    tasks: (reply?.taskList ?? []).map(task => nameViewer(task, viewer)),
  }
}

/**
 * Enters the user as the worker of a task without a name. Some back ends leave out the names in the lists of the user's
 * own tasks. A task that the user has given back waits for any worker.
 */
function nameViewer(task: MaintenanceTask, viewer: Viewer): MaintenanceTask {
  const { status, name } = tradeSide(task, viewer)
  if (name || status === TradeStatus.open) return task
  return { ...task, [viewer.electric ? 'electricName' : 'mechanicName']: viewer.name }
}

export const getOwnOfShift = (shift: ShiftParams) => getOwn('getDayMyTaskList', shift)
export const getOwnOfMonth = (month: Month) => getOwn('getMonthMyTaskList', month)
