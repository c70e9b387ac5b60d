import { apiGet, apiPost, byName, formatDateTime, listOf, number, pageOf, path, record, text, useSystemStore, type Read } from '@/core'
import { getAllRows, getWorkingDay, type PageNumber, type ShiftParams } from '@/kit'
import { now } from '@/platform'
import { DisplayStatus, isIn, readCareOrder, readCareRecord, type CareOrder } from './model'

const care = 'mesmultidata/maintainTask'

/** Numbers of orders. The keys are the names that the back end uses, such as "dayTotalCount". */
export type Counts = Partial<Record<string, number>>

type Day = Pick<ShiftParams, 'planStartTime'>
type Month = { yearMonth: string }
type OfPlan = { workProcedureId?: string }
type Asked = { workDate?: string, yearMonth?: string, workProcedureId?: string }

const count = async (list: string, params: Asked): Promise<Counts> =>
  await apiGet({ url: `${care}/{jobType}/${list}/stat`, params }, byName(number)) ?? {}
const findPage = (list: string, params: Asked, page: PageNumber) =>
  apiGet({ url: `${care}/{jobType}/${list}/page`, params: { ...params, ...page } }, pageOf(readCareOrder))
const find = (list: string, params: Asked) => getAllRows(page => findPage(list, params, page), 10000)

/** A list of care orders. A separate request returns the counts, so that the orders stay usable if the counts fail. */
export interface CareList<Params> {
  find(params: Params): Promise<CareOrder[]>
  count(params: Params): Promise<Counts>
}
const careList = <Params>(list: string, asked: (params: Params) => Asked): CareList<Params> =>
  ({ find: params => find(list, asked(params)), count: params => count(list, asked(params)) })

const onDay = ({ planStartTime: workDate }: Day) => ({ workDate })

export const pool = careList('accept', onDay)
export const plan = careList('plan', (asked: { workDate: string } & OfPlan) => asked)
export const takenInMonth = careList('acceptCompleted/month', ({ yearMonth }: Month) => ({ yearMonth }))
export const takenOnDay = careList('acceptCompleted/day', onDay)
/** The orders completed in the month to which the day belongs. The counts cover both this month and the day. */
export const doneOnDay = careList('completed', onDay)

/** `size` is the number of orders to load, for cards that show only the first ones. */
export const getPoolRows = async (day: Day, size?: number) =>
  size ? (await findPage('accept', onDay(day), { current: 1, size })).records : find('accept', onDay(day))
export const countPlanOfMonth = (params: Month & OfPlan) => count('plan', params)

const readHomeCounts = record({
  dayPlanCount: number,
  dayAcceptCount: number,
  dayCompleteCount: number,
  monthPlanCount: number,
  monthAcceptCount: number,
  monthCompleteCount: number,
})

/** The numbers of all orders, and those of each work process. */
const readHomeReply = record({
  ...readHomeCounts.fields,
  workProcedureStatistics: listOf(record({ ...readHomeCounts.fields, workProcedureId: text })),
})

/** Returns the numbers of orders on a day and in its month. */
export const getHomeCounts = (day: Day) => apiGet({ url: `${care}/{jobType}/home/stat`, params: onDay(day) }, readHomeReply)

// Rankings of workers by care orders

const readRankedWorker = record({ sortNo: number, jobNumber: text, userName: text, count: number })
export type RankedWorker = Read<typeof readRankedWorker>
/** A day of a mill, by default of the user's own. */
type DayOfMill = Day & { factoryCode?: string }
const ofMill = ({ planStartTime, factoryCode = useSystemStore().sessionInfo?.factoryCode }: DayOfMill) =>
  ({ workDate: planStartTime, factoryCode })

const rank = (by: 'accept' | 'complete') => (day: DayOfMill) =>
  apiGet({ url: `${care}/${by}/rank/list`, params: ofMill(day) }, listOf(readRankedWorker))
const rankedOrders = (by: 'accept' | 'complete') => ({ jobNumber, ...day }: DayOfMill & { jobNumber: string }) =>
  apiGet({ url: `${care}/${by}/rank/detail`, params: { ...ofMill(day), jobNumber } }, listOf(readCareOrder))

export const [rankJoined, getJoinedBy] = [rank('accept'), rankedOrders('accept')]
export const [rankDone, getDoneBy] = [rank('complete'), rankedOrders('complete')]

// Requests about a single care order

export async function getCare(taskId: string) {
  const order = await apiGet(path`mesmultidata/maintainTask/detail/${taskId}`, readCareRecord)
  return order && { ...order, taskId }
}

export const join = (taskId: string) => apiPost({ url: path`mesmultidata/maintainTask/{jobType}/join/${taskId}` })
export const complete = (taskId: string) => apiPost({ url: path`mesmultidata/maintainTask/{jobType}/complete/${taskId}` })
export const takeBack = (taskId: string) => apiPost({ url: path`mesmultidata/maintainTask/cancel/${taskId}` })

export const hasJoined = async (taskId: string, jobNumber: string | undefined) => {
  const order = await getCare(taskId)
  const isMember = order && isIn(order, jobNumber)
  if (isMember === undefined) throw new Error('The back end does not tell who has joined')
  return isMember
}

/** Some back ends send an order without the time of its completion. The list of the day then tells whether it is done. */
export async function isDone(taskId: string) {
  if ((await getCare(taskId))?.actualCompleteTime) return true
  const orders = await pool.find({ planStartTime: formatDateTime(getWorkingDay(now()), 'yyyy-MM-dd') })
  return orders.some(order => order.taskId === taskId && order.displayStatus === DisplayStatus.done)
}
