import { apiGet } from '@/core'
import { countsOf, type MaintenanceTask, type ProcessCount } from '@/features/repair'
import { remember, type ShiftParams } from '@/kit'
import { percentFinished } from './model/finished'

const tasks = (name: string) => `admin/mesMaintenanceTask/${name}`

// The tasks of a shift by their state

const queryTypes = { all: 1, manual: 2, alarms: 3, waiting: 4, inRepair: 5, repaired: 6 }

export type TaskState = keyof typeof queryTypes

/** Whose tasks: those of the user's mill, of each mill of his park, or those that the electricians are called for. */
export type Scope = 'mill' | 'park' | 'electricians'

/** The tasks of one mill and process. */
export interface StateTasks {
  factoryCode: string
  manual: MaintenanceTask[]
  alarms: MaintenanceTask[]
  /** Of every process, by its id. */
  counts: Record<string, number>
  /** Of all processes together. */
  total: number
}

interface StateReply {
  factoryCode?: string
  manualTaskList?: MaintenanceTask[]
  abnormalTaskList?: MaintenanceTask[]
  workProcedureList?: ProcessCount[]
  totalNum?: number
}

function readState({ factoryCode = '', manualTaskList, abnormalTaskList, workProcedureList, totalNum = 0 }: StateReply): StateTasks {
  const counts = countsOf(workProcedureList)
  const total = workProcedureList?.length ? Object.values(counts).reduce((sum, count) => sum + count, 0) : totalNum
  return { factoryCode, manual: manualTaskList ?? [], alarms: abnormalTaskList ?? [], counts, total }
}

/** What tells the back end to leave out what only mechanics are called for. */
export const taskTypeOf = (scope: Scope) => scope === 'electricians' ? 2 : undefined

interface StateParams extends ShiftParams { workProcedureId?: string, keyword?: string }

export async function getStateTasks(state: TaskState, scope: Scope, asked: StateParams): Promise<StateTasks[]> {
  const params = { ...asked, queryType: queryTypes[state], taskBusiType: taskTypeOf(scope) }
  const url = tasks(scope === 'park' ? 'getFactoryRepairStatDetail' : 'getRepairStatDetail')
  const reply = await apiGet<StateReply | StateReply[] | null>({ url, params })
  return [reply ?? []].flat().map(readState)
}

// Rankings

const rankedBy = { repair: '', maintenancRepair: '', grab: 'Grab', complete: 'Complete' }

/** What people are ranked by: repair counts the reports of those who tend machines, maintenancRepair those of the repairers. */
export type RankingKind = keyof typeof rankedBy

type RankedPeriod = ShiftParams | { yearMonth: string }
type RankingParams = RankedPeriod & { postName: string, factoryCode?: string }

const ranking = (kind: RankingKind, params: RankingParams) =>
  tasks(`get${'yearMonth' in params ? 'Month' : ''}${params.factoryCode === undefined ? '' : 'Factory'}RepairStat${rankedBy[kind]}Rank`)

/** A person's place among those of his post. */
export interface RankedPerson {
  rankNo?: number
  jobNumber?: string
  userName?: string
  postName?: string
  total?: number | string
}

export const getRanking = (kind: RankingKind, params: RankingParams) => apiGet<RankedPerson[]>({ url: ranking(kind, params), params })

/** The tasks that a person is ranked by. */
export const getRankedTasks = (kind: RankingKind, params: RankingParams & { jobNumber: string }) =>
  apiGet<MaintenanceTask[]>({ url: `${ranking(kind, params)}Detail`, params })

const getPostList = remember((name: 'dataList' | 'dataPostList') => apiGet<string[]>(`admin/post/${name}`))

export const getPosts = (kind: RankingKind) => getPostList(kind === 'repair' ? 'dataList' : 'dataPostList')

// What has been finished in a day or month

interface FinishedReply<Row> {
  totalNum?: number | null
  manualNum?: number | null
  abnormalNum?: number | null
  finishedRate?: number | null
  workProcedureList?: ProcessCount[]
  manualTaskList?: Row[]
  abnormalTaskList?: Row[]
}

export interface FinishedDay { day: string | number, totalNum?: number, finishedTotal?: number, finishedRate?: number }

type FinishedParams = { workProcedureId?: string, factoryCode?: string }

async function getFinished<Row>(name: string, params: FinishedParams) {
  const reply = await apiGet<FinishedReply<Row> | null>({ url: tasks(name), params })
  const total = reply?.totalNum ?? 0
  const manual = reply?.manualNum ?? 0
  const alarms = reply?.abnormalNum ?? 0
  return {
    figures: { total, manual, alarms, rate: percentFinished(reply?.finishedRate ?? 0, manual + alarms, total) },
    counts: reply?.workProcedureList && countsOf(reply.workProcedureList),
    manual: reply?.manualTaskList ?? [],
    alarms: reply?.abnormalTaskList ?? [],
  }
}

export const getFinishedOfDay = (params: FinishedParams & { dayTime: string }) =>
  getFinished<MaintenanceTask>('getDayRepairFinishedCount', params)
export const getFinishedOfMonth = (params: FinishedParams & { yearMonth: string }) =>
  getFinished<FinishedDay>('getMonthRepairFinishedCount', params)

// The months of a year, mill by mill

interface MonthCounts { month: number | string, reportTotal?: number, finishedTotal?: number }

/** Each with its months from January on, "01". */
export async function getMillTrends(year: { year: string }) {
  const mills = await apiGet<{ factoryName: string, taskMonthVoList?: MonthCounts[] }[] | null>({
    url: tasks('getFactoryMonthTaskTrend'),
    params: year,
  })
  return (mills ?? []).map(({ factoryName, taskMonthVoList }) => {
    const months = (taskMonthVoList ?? []).map(month => ({ ...month, at: String(month.month).padStart(2, '0') }))
    return { factoryName, months: months.sort((one, other) => one.at.localeCompare(other.at)) }
  })
}

// What the foremen recheck in a month

type Month = { yearMonth: string }

export async function getForRecheck(month: Month) {
  const reply = await apiGet<MaintenanceTask[] | { taskList?: MaintenanceTask[] } | null>({
    url: tasks('getMonthRecheckTaskList'),
    params: month,
  })
  return Array.isArray(reply) ? reply : (reply?.taskList ?? [])
}

export const getFailedRanking = (month: Month) => apiGet<RankedPerson[]>({ url: tasks('getMonthRecheckFailRank'), params: month })
export const getFailedTasks = (params: Month & { jobNumber: string }) =>
  apiGet<MaintenanceTask[]>({ url: tasks('getMonthRecheckFailTaskDetail'), params })

// What a foreman's people have done in a shift

interface StaffReply {
  jobNumber: string
  userName?: string | null
  avatar?: string | null
  grabTotal?: number | null
  finishedTotal?: number | null
}

export async function getRepairStaff(shift: ShiftParams) {
  const reply = await apiGet<StaffReply[] | null>({ url: tasks('getTaskSubUser'), params: shift })
  return (reply ?? []).map(({ jobNumber, userName, ...person }) => ({ ...person, workCode: jobNumber, name: userName }))
}

export const getStaffTasks = ({ grabbed, ...params }: ShiftParams & { grabbed: boolean, jobNumber: string }) =>
  apiGet<MaintenanceTask[]>({ url: tasks(grabbed ? 'getGrapRankNumDetail' : 'getFinishedRankNumDetail'), params })
