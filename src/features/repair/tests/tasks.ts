import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'

export interface Row {
  taskId: string
  taskDesc: string
  reporterTime: string
  taskStatus: number
  mechanicStatus: number
  mechanicRecord?: string
  electricStatus?: number
  electricRecord?: string
  evaluateStatus?: number
  recheckStatus?: number
  mechanicName?: string
}

export const taskUrl = (name: string) => `admin/mesMaintenanceTask/${name}`
export const shift = { planStartTime: '2025-06-18', planStartTimeX: '2025-06-18 10:00:00', planEndTimeX: '2025-06-18 22:00:00' }

/** The tasks that the mechanic `xswxg` has grabbed in the shift of the tests. */
export const ownTasks = async (world: World) =>
  (await phoneOf(world, 'xswxg').get<{ taskList: Row[] }>(taskUrl('getDayMyTaskList'), shift)).taskList

/** The id of a task that the mechanic `xswxg` is repairing. */
export const findTaskInRepair = async (world: World) => (await ownTasks(world)).find(task => task.mechanicStatus === 1)!.taskId

/** Returns the id of a finished repair that its reporter hasn't rated. */
export async function findUnratedRepair(world: World) {
  const { records } = await phoneOf(world, 'xsdcg').get<{ records: Row[] }>(taskUrl('page'))
  return records.find(task => task.taskStatus === 9 && task.evaluateStatus === undefined)!.taskId
}

/** The foreman rejects a repair by `xswxg` that was reported between two times. Returns the task, which is in repair again. */
export async function rejectRepair(world: World, since: string, until: string) {
  const { taskList } = await phoneOf(world, 'xswxg').get<{ taskList: Row[] }>(taskUrl('getMonthMyTaskList'), { yearMonth: '2025-06' })
  const rejected = taskList.find(task => task.recheckStatus === 0 && task.reporterTime > since && task.reporterTime < until)!
  await phoneOf(world, 'xsgdz').post(taskUrl('batchCheck'), { taskIds: [rejected.taskId], recheckStatus: 1 })
  return rejected
}
