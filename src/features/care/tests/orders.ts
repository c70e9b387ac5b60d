import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'
import type { CareOrder } from '../model'

const care = 'mesmultidata/maintainTask'
const workDate = '2025-06-18'

/** A user's care orders on the day of the tests. */
export const ordersOf = async (world: World, username = 'xswxg') =>
  (await phoneOf(world, username).get<{ records: CareOrder[] }>(`${care}/X/accept/page`, { workDate, size: 10000 })).records

export const countOf = async (world: World, displayStatus: number) =>
  (await ordersOf(world)).filter(order => order.displayStatus === displayStatus).length

/** Joins a care order as the user "xswxg" and returns its id. */
export async function joinOrder(world: World) {
  const { taskId } = (await ordersOf(world)).find(({ started, displayStatus }) => started && displayStatus === 1)!
  await phoneOf(world, 'xswxg').post(`${care}/X/join/${taskId}`)
  return taskId
}

/** Starts the wiping of a frame and returns a care order for it, which can be joined from then on. */
export async function openOrder(world: World) {
  const order = (await ordersOf(world)).find(({ started, overdue, imminentOverdue }) => !started && !overdue && !imminentOverdue)!
  const leader = phoneOf(world, 'xskczz')
  const wipings = await leader.get<{ id: string, machineNo: string, status: number }[]>('mesmultidata/wipingTask/X/list', { workDate })
  await leader.post(
    `mesmultidata/wipingTask/X/start/${wipings.find(({ machineNo, status }) => machineNo === order.machineNo && status === 0)!.id}`,
  )
  return order
}
