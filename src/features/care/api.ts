import { anyListOf, apiGet, apiPost, byName, listOf, number, path, record, text, textOrEmpty, type Read } from '@/core'
import type { ShiftParams } from '@/kit'
import { isIn, readCareOrder, readCareRecord, type CareOrder } from './model'

const care = 'mesmultidata/maintainTask'

/** How many orders there are, by the names of the back end. */
type Counts = Partial<Record<string, number>>
export interface CareList { counts: Counts, orders: CareOrder[] }

export const noCare: CareList = { counts: {}, orders: [] }

type Day = Pick<ShiftParams, 'planStartTime'>
type Asked = { workDate?: string, yearMonth?: string, workProcedureId?: string }

const count = (list: string, params: Asked) => apiGet({ url: `${care}/{jobType}/${list}/stat`, params }, byName(number))
const find = async (list: string, params: Asked, size = 10000) =>
  await apiGet({ url: `${care}/{jobType}/${list}/page`, params: { ...params, size, current: 1 } }, anyListOf(readCareOrder)) ?? []

async function getList(list: string, params: Asked): Promise<CareList> {
  const [counts, orders] = await Promise.all([count(list, params), find(list, params)])
  return { counts: counts ?? {}, orders }
}

export const getPool = ({ planStartTime: workDate }: Day) => getList('accept', { workDate })
/** The same without its counts, and only its first rows if so many are enough. */
export const getPoolRows = ({ planStartTime: workDate }: Day, size?: number) => find('accept', { workDate }, size)

export const getPlan = (params: { workDate: string, workProcedureId?: string }) => getList('plan', params)
export const getPlanRows = (params: { workDate: string, workProcedureId?: string }) => find('plan', params)
export const countPlanOfMonth = (params: { yearMonth: string, workProcedureId?: string }) => count('plan', params)

export const getTakenInMonth = ({ yearMonth }: { yearMonth: string }) => getList('acceptCompleted/month', { yearMonth })
export const getTakenOnDay = ({ planStartTime: workDate }: Day) => getList('acceptCompleted/day', { workDate })
/** What was completed on a day, with all else of its month. */
export const getDone = ({ planStartTime: workDate }: Day) => getList('completed', { workDate })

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

/** The counts of a day and its month: of all, and of each process by its id. */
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

// Who has done how much

const readRankedWorker = record({ sortNo: number, jobNumber: text, userName: text, count: number })
export type RankedWorker = Read<typeof readRankedWorker>
type OfMill = { workDate: string, factoryCode: string }

const rank = (by: 'accept' | 'complete') => (params: OfMill) => apiGet({ url: `${care}/${by}/rank/list`, params }, listOf(readRankedWorker))
const rankedOrders = (by: 'accept' | 'complete') => (params: OfMill & { jobNumber: string }) =>
  apiGet({ url: `${care}/${by}/rank/detail`, params }, listOf(readCareOrder))

export const [rankJoined, getJoinedBy] = [rank('accept'), rankedOrders('accept')]
export const [rankDone, getDoneBy] = [rank('complete'), rankedOrders('complete')]

// One order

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
