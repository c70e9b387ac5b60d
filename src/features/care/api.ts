import { anyListOf, apiGet, apiPost, byName, listOf, number, path, record, text, textOrEmpty, type Read } from '@/core'
import type { ShiftParams } from '@/kit'
import { isIn, readCareOrder, readCareRecord, type CareOrder } from './model'

const care = 'mesmultidata/maintainTask'

/** The number of orders, by the field names of the back end. */
export type Counts = Partial<Record<string, number>>

type Day = Pick<ShiftParams, 'planStartTime'>
type Month = { yearMonth: string }
type OfPlan = { workProcedureId?: string }
type Asked = { workDate?: string, yearMonth?: string, workProcedureId?: string }

const count = async (list: string, params: Asked): Promise<Counts> =>
  await apiGet({ url: `${care}/{jobType}/${list}/stat`, params }, byName(number)) ?? {}
const find = async (list: string, params: Asked, size = 10000) =>
  await apiGet({ url: `${care}/{jobType}/${list}/page`, params: { ...params, size, current: 1 } }, anyListOf(readCareOrder)) ?? []

/** A list of care orders. The counts come from a separate request, so the orders stay usable if it fails. */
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
/** The orders completed on a day, and the counts of its month. */
export const doneOnDay = careList('completed', onDay)

/** `size` limits the orders to the first ones, for lists without tabs. */
export const getPoolRows = (day: Day, size?: number) => find('accept', onDay(day), size)
export const countPlanOfMonth = (params: Month & OfPlan) => count('plan', params)

const readHomeCounts = record({
  dayPlanCount: number,
  dayAcceptCount: number,
  dayCompleteCount: number,
  monthPlanCount: number,
  monthAcceptCount: number,
  monthCompleteCount: number,
})
type HomeCounts = Read<typeof readHomeCounts>

const readHomeReply = record({
  ...readHomeCounts.fields,
  workProcedureStatistics: listOf(record({ ...readHomeCounts.fields, workProcedureId: textOrEmpty })),
})

/** The counts of a day and of its month: the total, and the count of each process by its id. */
export async function getHomeCounts({ planStartTime: workDate }: Day) {
  const reply = await apiGet({ url: `${care}/{jobType}/home/stat`, params: { workDate } }, readHomeReply)
  return {
    all: reply ?? {},
    of: Object.fromEntries((reply?.workProcedureStatistics ?? []).map(counts => [counts.workProcedureId, counts])) as Record<
      string,
      HomeCounts
    >,
  }
}

// Rankings

const readRankedWorker = record({ sortNo: number, jobNumber: text, userName: text, count: number })
export type RankedWorker = Read<typeof readRankedWorker>
type OfMill = { workDate: string, factoryCode: string }

const rank = (by: 'accept' | 'complete') => (params: OfMill) => apiGet({ url: `${care}/${by}/rank/list`, params }, listOf(readRankedWorker))
const rankedOrders = (by: 'accept' | 'complete') => (params: OfMill & { jobNumber: string }) =>
  apiGet({ url: `${care}/${by}/rank/detail`, params }, listOf(readCareOrder))

export const [rankJoined, getJoinedBy] = [rank('accept'), rankedOrders('accept')]
export const [rankDone, getDoneBy] = [rank('complete'), rankedOrders('complete')]

// A single order

export async function getCare(taskId: string) {
  const order = await apiGet(path`mesmultidata/maintainTask/detail/${taskId}`, readCareRecord)
  return order && { ...order, taskId }
}

export const join = (taskId: string) => apiPost({ url: path`mesmultidata/maintainTask/{jobType}/join/${taskId}` })
export const complete = (taskId: string) => apiPost({ url: path`mesmultidata/maintainTask/{jobType}/complete/${taskId}` })
export const takeBack = (taskId: string) => apiPost({ url: path`mesmultidata/maintainTask/cancel/${taskId}` })

export const hasJoined = async (taskId: string, jobNumber: string | undefined) => {
  const order = await getCare(taskId)
  return !!order && isIn(order, jobNumber)
}
export const isDone = async (taskId: string) => !!(await getCare(taskId))?.actualCompleteTime
