import { apiGet, dateOnly, listOf, monthDigits, number, oneOrMoreOf, orElse, record, sumOf, text, textOrEmpty, type Read, type Reader } from '@/core'
import {
  countsOf, readMaintenanceTask, readProcessCount, TaskClass, TaskStatus, taskUrl, TradeStatus, withOpenTasks, type MaintenanceTask,
} from '@/features/repair'
import { remember, type ShiftParams } from '@/kit'
import { percentFinished } from './model/finished'

type Month = { yearMonth: string }

const queryTypes = { all: 1, manual: 2, alarms: 3, waiting: 4, inRepair: 5, repaired: 6 }

export type TaskState = keyof typeof queryTypes

/** The tasks in one state, for one mill and process. */
interface StateTasks {
  factoryCode: string
  manual: MaintenanceTask[]
  alarms: MaintenanceTask[]
  /** The number of tasks in each process, keyed by the id of the process */
  counts: Record<string, number>
  /** The number of tasks in all processes together */
  total: number
}

const readStateReply = record({
  factoryCode: text,
  manualTaskList: listOf(readMaintenanceTask),
  abnormalTaskList: listOf(readMaintenanceTask),
  workProcedureList: listOf(readProcessCount),
  totalNum: number,
})
type StateReply = Read<typeof readStateReply>

function toStateTasks({ factoryCode = '', manualTaskList, abnormalTaskList, workProcedureList, totalNum = 0 }: StateReply): StateTasks {
  const total = workProcedureList?.length ? sumOf(workProcedureList, ({ taskCount }) => taskCount) : totalNum
  return { factoryCode, manual: manualTaskList ?? [], alarms: abnormalTaskList ?? [], counts: countsOf(workProcedureList), total }
}

interface StateParams extends ShiftParams { workProcedureId?: string, keyword?: string, taskBusiType?: number }

async function getStateTasks(name: string, state: TaskState, asked: StateParams): Promise<StateTasks[]> {
  const reply = await apiGet({ url: taskUrl(name), params: { ...asked, queryType: queryTypes[state] } }, oneOrMoreOf(readStateReply))
  return (reply ?? []).map(toStateTasks)
}

export const getTasksOfMill = (state: TaskState, asked: StateParams) => getStateTasks('getRepairStatDetail', state, asked)
export const getTasksOfPark = (state: TaskState, asked: StateParams) => getStateTasks('getFactoryRepairStatDetail', state, asked)

/** The value of the request parameter `taskBusiType` that limits the tasks to those for electricians. */
export const FOR_ELECTRICIANS = 2

/** The electricians' state of a task for them, if the back end sends only the state of the whole task. */
const electricStatusOf: Partial<Record<number, number>> = {
  [TaskStatus.waiting]: TradeStatus.open,
  [TaskStatus.forElectrician]: TradeStatus.open,
  [TaskStatus.withMechanic]: TradeStatus.inRepair,
  [TaskStatus.withElectrician]: TradeStatus.inRepair,
}
const addElectricStatus = (task: MaintenanceTask): MaintenanceTask =>
  ({ ...task, electricStatus: task.electricStatus ?? electricStatusOf[task.taskStatus ?? TaskStatus.waiting] })

/**
 * Returns the tasks for electricians in one state. Tasks that are still open at the end of a shift stay in the list
 * of the next one, but its figures don't count them.
 */
export async function getElectriciansTasks(state: TaskState, asked: StateParams): Promise<StateTasks[]> {
  const load = async (params: StateParams) => {
    const mills = await getTasksOfMill(state, { ...params, taskBusiType: FOR_ELECTRICIANS })
    // A shift that has just begun may have no data. Its list still takes the open tasks of earlier shifts.
    if (!mills.length) return [toStateTasks({})]
    return mills.map(mill => ({ ...mill, manual: mill.manual.map(addElectricStatus), alarms: mill.alarms.map(addElectricStatus) }))
  }
  const tasksOf = (mills: readonly StateTasks[]) => mills.flatMap(({ manual, alarms }) => [...manual, ...alarms])
  const ofShift = load(asked)
  const list = ['electricians', state, asked.workProcedureId].join(' ')
  const listed = await withOpenTasks(asked, ofShift.then(tasksOf), async earlier => tasksOf(await load(earlier)), { list })
  return (await ofShift).map(mill => {
    const isAlarm = (task: MaintenanceTask) => task.earlierShift ? task.taskClass === TaskClass.alarm : mill.alarms.includes(task)
    return { ...mill, manual: listed.filter(task => !isAlarm(task)), alarms: listed.filter(isAlarm) }
  })
}

/** A person's rank among all people with the same job. */
const readRankedPerson = record({
  rankNo: number,
  jobNumber: text,
  userName: text,
  postName: text,
  total: number,
})
export type RankedPerson = Read<typeof readRankedPerson>

const reportRankings = {
  mill: { shift: 'getRepairStatRank', month: 'getMonthRepairStatRank' },
  park: { shift: 'getFactoryRepairStatRank', month: 'getMonthFactoryRepairStatRank' },
}

/**
 * The endpoints of the rankings in the user's own mill, and in a mill that a park manager selects. `repair` counts the
 * faults reported by machine operators, `maintenancRepair` those reported by repair workers.
 */
const rankings = {
  repair: reportRankings,
  maintenancRepair: reportRankings,
  grab: {
    mill: { shift: 'getRepairStatGrabRank', month: 'getMonthRepairStatGrabRank' },
    park: { shift: 'getFactoryRepairStatGrabRank', month: 'getMonthFactoryRepairStatGrabRank' },
  },
  complete: {
    mill: { shift: 'getRepairStatCompleteRank', month: 'getMonthRepairStatCompleteRank' },
    park: { shift: 'getFactoryRepairStatCompleteRank', month: 'getMonthFactoryRepairStatCompleteRank' },
  },
}

/** The figure by which people are ranked. */
export type RankingKind = keyof typeof rankings

interface Ranking { kind: RankingKind, ofPark?: boolean }

type RankingParams = (ShiftParams | Month) & { postName: string, factoryCode?: string }

const rankingUrl = ({ kind, ofPark }: Ranking, params: RankingParams) =>
  taskUrl(rankings[kind][ofPark ? 'park' : 'mill']['yearMonth' in params ? 'month' : 'shift'])

export const getRanking = (ranking: Ranking, params: RankingParams) =>
  apiGet({ url: rankingUrl(ranking, params), params }, listOf(readRankedPerson))

/** Returns the tasks that count for a person's rank. Their endpoint is that of the ranking with "Detail" behind it. */
export const getRankedTasks = (ranking: Ranking, params: RankingParams & { jobNumber: string }) =>
  apiGet({ url: `${rankingUrl(ranking, params)}Detail`, params }, listOf(readMaintenanceTask))

const getPostList = remember((name: 'dataList' | 'dataPostList') => apiGet(`admin/post/${name}`, listOf(text)))

export const getPosts = (kind: RankingKind) => getPostList(kind === 'repair' ? 'dataList' : 'dataPostList')

const readSentDay = record({
  day: orElse(dateOnly, ''),
  totalNum: orElse(number, 0),
  finishedTotal: orElse(number, 0),
  /** In percent, or as a fraction of 1 */
  finishedRate: orElse(number, 0),
})

/** Reads the number of repairs on one day of a month, and their rate in percent. */
function readFinishedDay(sent: unknown) {
  const day = readSentDay(sent)
  return day && { ...day, finishedRate: percentFinished(day.finishedRate, day.finishedTotal, day.totalNum) }
}
export type FinishedDay = Read<typeof readFinishedDay>

const readFinished = <Row>(readRow: Reader<Row>) => record({
  totalNum: number,
  manualNum: number,
  abnormalNum: number,
  finishedRate: number,
  workProcedureList: listOf(readProcessCount),
  manualTaskList: listOf(readRow),
  abnormalTaskList: listOf(readRow),
})

/**
 * The number of tasks of each process, keyed by its id. Undefined if no task names its process. The back end lists only
 * the tasks of the selected process.
 */
function countByProcess(tasks: readonly MaintenanceTask[]): Record<string, number> | undefined {
  const ids = tasks.flatMap(({ workProcedureId }) => workProcedureId ?? [])
  return ids.length ? Object.fromEntries(ids.map(id => [id, ids.filter(other => other === id).length])) : undefined
}

type FinishedParams = { workProcedureId?: string, factoryCode?: string }

async function getFinished<Row>(name: string, params: FinishedParams, readRow: Reader<Row>) {
  const reply = await apiGet({ url: taskUrl(name), params }, readFinished(readRow))
  const total = reply?.totalNum ?? 0
  const manual = reply?.manualNum ?? 0
  const alarms = reply?.abnormalNum ?? 0
  const processes = reply?.workProcedureList
  /** Whether the list of processes tells their counts. Some back ends send an empty one. */
  const hasCounts = processes && (processes.length > 0 || manual + alarms === 0)
  return {
    figures: { total, manual, alarms, rate: percentFinished(reply?.finishedRate ?? 0, manual + alarms, total) },
    counts: hasCounts ? countsOf(processes) : undefined,
    /** Whether a process that is missing in `counts` has no tasks. Otherwise its number is unknown. */
    hasAllCounts: !!hasCounts,
    manual: reply?.manualTaskList ?? [],
    alarms: reply?.abnormalTaskList ?? [],
  }
}

export async function getFinishedOfDay(params: FinishedParams & { dayTime: string }) {
  const finished = await getFinished('getDayRepairFinishedCount', params, readMaintenanceTask)
  return { ...finished, counts: finished.counts ?? countByProcess([...finished.manual, ...finished.alarms]) }
}

export const getFinishedOfMonth = (params: FinishedParams & { yearMonth: string }) =>
  getFinished('getMonthRepairFinishedCount', params, readFinishedDay)

const readMonthCounts = record({ month: text, reportTotal: number, finishedTotal: number })

/** Returns the number of reported and repaired faults in each mill, month by month. */
export async function getMillTrends(params: { year: string }) {
  const mills = await apiGet({
    url: taskUrl('getFactoryMonthTaskTrend'),
    params,
  }, listOf(record({ factoryName: textOrEmpty, taskMonthVoList: listOf(readMonthCounts) })))
  return (mills ?? []).map(({ factoryName, taskMonthVoList }) => {
    const months = (taskMonthVoList ?? []).map(month => ({ ...month, at: `${params.year}-${monthDigits(month.month)}` }))
    return { factoryName, months: months.sort((one, other) => one.at.localeCompare(other.at)) }
  })
}

export const getForRecheck = (month: Month) =>
  apiGet({ url: taskUrl('getMonthRecheckTaskList'), params: month }, listOf(readMaintenanceTask))

export const getFailedRanking = (month: Month) => apiGet({ url: taskUrl('getMonthRecheckFailRank'), params: month }, listOf(readRankedPerson))
export const getFailedTasks = (params: Month & { jobNumber: string }) =>
  apiGet({ url: taskUrl('getMonthRecheckFailTaskDetail'), params }, listOf(readMaintenanceTask))

const readStaffReply = record({
  jobNumber: textOrEmpty,
  userName: text,
  avatar: text,
  grabTotal: number,
  finishedTotal: number,
})

export async function getRepairStaff(shift: ShiftParams) {
  const reply = await apiGet({ url: taskUrl('getTaskSubUser'), params: shift }, listOf(readStaffReply))
  return (reply ?? []).map(({ jobNumber, userName, ...person }) => ({ ...person, workCode: jobNumber, name: userName }))
}

type OfPerson = ShiftParams & { jobNumber: string }

export const getGrabbedTasks = (params: OfPerson) => apiGet({ url: taskUrl('getGrapRankNumDetail'), params }, listOf(readMaintenanceTask))
export const getFinishedTasks = (params: OfPerson) =>
  apiGet({ url: taskUrl('getFinishedRankNumDetail'), params }, listOf(readMaintenanceTask))
