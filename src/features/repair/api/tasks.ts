import { apiGet, path, rowsOf, type Rows } from '@/core'
import type { Page, PageNumber, ShiftParams } from '@/kit'
import type { MaintenanceTask, WorkerRank } from '../model'
import { searched, tasks, type Month, type Search } from './address'
import { withOpenTasks } from './openTasks'

export async function getTask(taskId: string) {
  const reply = await apiGet<MaintenanceTask & { data?: MaintenanceTask } | null>(path`admin/mesMaintenanceTask/${taskId}`)
  return reply?.data ?? reply
}

// The tasks of a shift

export interface AcceptCounts {
  availableTotal: number
  grabTotal: number
  repairTotal: number
  alarmTotal: number
  isStopTotal: number
  unStopTotal: number
}

interface AcceptReply { taskAcceptStatistics?: Partial<AcceptCounts>, taskList?: MaintenanceTask[] }

async function getAccepted(name: string, shift: ShiftParams) {
  const reply = await apiGet<AcceptReply | null>({ url: tasks(name), params: shift })
  return { counts: reply?.taskAcceptStatistics ?? {}, tasks: reply?.taskList ?? [] }
}

const acceptList = (name: string) => async (shift: ShiftParams) => {
  const reply = getAccepted(name, shift)
  const listed = await withOpenTasks(name, shift, reply.then(one => one.tasks), async earlier => (await getAccepted(name, earlier)).tasks)
  return { ...await reply, tasks: listed }
}
export const getAcceptList = acceptList('getTaskAcceptList')
export const getAcceptTotalList = acceptList('getTaskAcceptTotalList')

function taskList(name: string) {
  const load = async (params: ShiftParams & Search) =>
    rowsOf(await apiGet<Rows<MaintenanceTask>>({ url: tasks(name), params: searched(params) }))
  return (params: ShiftParams & Search) => withOpenTasks(name, params, load(params), load)
}
export const getReportedTasks = taskList('getRepairTaskList')
export const getAlarmTasks = taskList('getAlarmTaskList')

/** The same tasks as the home shows them. */
export const getNewestReported = taskList('getRepairTask')
export const getNewestAlarms = taskList('getAlarmTask')

interface CompletionFigures {
  total?: number
  todayFinishTotal?: number
  todayFinishRank?: number
  totalFinishRate?: number
  totalFinishRateRank?: number
}

interface CompletionReply { shiftCompleTaskStatisticsVo?: CompletionFigures, taskList?: MaintenanceTask[], allTaskList?: MaintenanceTask[] }

export async function getCompletion(shift: ShiftParams) {
  const reply = await apiGet<CompletionReply | null>({ url: tasks('getShiftCompleTaskRate'), params: shift })
  const finished = reply?.taskList ?? []
  return { figures: reply?.shiftCompleTaskStatisticsVo ?? {}, finished, all: reply?.allTaskList ?? finished }
}

async function getRanking(name: string, shift: ShiftParams) {
  const reply = await apiGet<{ taskGrabUserRankVoList?: WorkerRank[], taskList?: MaintenanceTask[] } | null>({
    url: tasks(name),
    params: shift,
  })
  return { workers: reply?.taskGrabUserRankVoList ?? [], tasks: reply?.taskList ?? [] }
}

export const getGrabRanking = (shift: ShiftParams) => getRanking('getIsGrabList', shift)
export const getFinishRanking = (shift: ShiftParams) => getRanking('getIsGrabCompleFinishedRank', shift)

// The user's own tasks

export interface GrabFigures {
  grabTotal?: number
  grabRank?: number
  grabFinishTotal?: number
  grabFinishRank?: number
  grabFinishRate?: number
  grabFinishRateRank?: number
  totalFinishRate?: number
  totalFinishRateRank?: number
}

interface OwnReply { grabStatistics?: GrabFigures & { grapFinishTotal?: number }, taskList?: MaintenanceTask[] }

async function getOwn(name: string, period: ShiftParams | Month) {
  const reply = await apiGet<OwnReply | null>({ url: tasks(name), params: period })
  const { grapFinishTotal, ...figures } = reply?.grabStatistics ?? {}
  return { figures: { ...figures, grabFinishTotal: grapFinishTotal } as GrabFigures, tasks: reply?.taskList ?? [] }
}

export async function getOwnOfShift(shift: ShiftParams) {
  const load = (asked: ShiftParams) => getOwn('getDayMyTaskList', asked)
  const reply = load(shift)
  const listed = await withOpenTasks('getDayMyTaskList', shift, reply.then(own => own.tasks), async earlier => (await load(earlier)).tasks)
  return { ...await reply, tasks: listed }
}
export const getOwnOfMonth = (month: Month) => getOwn('getMonthMyTaskList', month)

interface ReportsReply { records?: MaintenanceTask[] | null, pages?: number | null }

/** The back end counts their pages at most, not the reports: `total` goes as far as is known. */
export async function getMyReports(page: PageNumber, month: Partial<Month> = {}): Promise<Page<MaintenanceTask>> {
  const reply = await apiGet<ReportsReply | null>({ url: tasks('page'), params: { ...page, taskClass: 1, ...month } })
  const records = reply?.records ?? []
  const pages = reply?.pages
  const hasMore = pages ? page.current < pages : records.length >= page.size
  return { records, total: (page.current - 1) * page.size + records.length + (hasMore ? 1 : 0) }
}
