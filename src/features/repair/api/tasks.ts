/*
 * Loads single tasks, task lists, completion figures, rankings and the pages of the user's
 * reports. The accept, report and alarm lists come from two factories, acceptList and taskList:
 * each binds an endpoint name to a loader and has withOpenTasks add earlier open tasks to those of
 * the shift. The same name identifies the list there. Completion and rankings take one request
 * each and put empty values where the reply lacks a part.
 */
import { apiGet, contentOf, listOf, number, pageOf, path, record, type Id, type Read } from '@/core'
import type { Page, PageNumber, ShiftParams, Show } from '@/kit'
import { readMaintenanceTask, readWorkerRank, TaskClass, type MaintenanceTask } from '../model'
import { searched, taskUrl, type Month, type Search } from './address'
import { withOpenTasks } from './openTasks'

export async function getTask(taskId: Id) {
  const reply = await apiGet(path`admin/mesMaintenanceTask/${taskId}`, contentOf(readMaintenanceTask))
  // A reply without an id, or with an empty one, gets the id that was asked for. An empty reply is
  // returned as it is.
  return reply && { ...reply, taskId: reply.taskId || taskId }
}

const readAcceptCounts = record({
  availableTotal: number,
  grabTotal: number,
  repairTotal: number,
  alarmTotal: number,
  isStopTotal: number,
  unStopTotal: number,
})
export type AcceptCounts = Read<typeof readAcceptCounts>

const readAcceptReply = record({ taskAcceptStatistics: readAcceptCounts, taskList: listOf(readMaintenanceTask) })

async function getAccepted(name: string, shift: ShiftParams) {
  const reply = await apiGet({ url: taskUrl(name), params: shift }, readAcceptReply)
  return { counts: reply?.taskAcceptStatistics ?? {}, tasks: reply?.taskList ?? [] }
}

type Accepted = Awaited<ReturnType<typeof getAccepted>>

const acceptList = (name: string) => async (shift: ShiftParams, show?: Show<Accepted>) => {
  // One promise serves the merged list, the counts passed to show and the final result, so the
  // shift's counts and tasks stem from the same reply.
  const reply = getAccepted(name, shift)
  // Keeps only the tasks of an earlier shift: the counts stay those of the requested shift, even
  // when older open tasks join the list.
  const loadTasks = async (earlier: ShiftParams) => (await getAccepted(name, earlier)).tasks
  const listed = await withOpenTasks(shift, reply.then(({ tasks }) => tasks), loadTasks, {
    list: name,
    show: tasks => { void reply.then(({ counts }) => show?.({ counts, tasks })) },
  })
  // The order matters: tasks must come after the spread to replace the shift's own list with the
  // merged one.
  return { ...await reply, tasks: listed }
}
export const getAcceptList = acceptList('getTaskAcceptList')
export const getAcceptTotalList = acceptList('getTaskAcceptTotalList')

function taskList(name: string) {
  const load = async (params: ShiftParams & Search) =>
    await apiGet({ url: taskUrl(name), params: searched(params) }, listOf(readMaintenanceTask)) ?? []
  return (params: ShiftParams & Search, show?: Show<MaintenanceTask[]>) =>
    withOpenTasks(params, load(params), load, { list: name, show })
}

export const getReportedTasks = taskList('getRepairTaskList')
export const getAlarmTasks = taskList('getAlarmTaskList')

export const getNewestReported = taskList('getRepairTask')
export const getNewestAlarms = taskList('getAlarmTask')

const readCompletionFigures = record({
  total: number,
  todayFinishTotal: number,
  todayFinishRank: number,
  totalFinishRate: number,
  totalFinishRateRank: number,
})

const readCompletionReply = record({
  shiftCompleTaskStatisticsVo: readCompletionFigures,
  taskList: listOf(readMaintenanceTask),
  allTaskList: listOf(readMaintenanceTask),
})

export async function getCompletion(shift: ShiftParams) {
  const reply = await apiGet({ url: taskUrl('getShiftCompleTaskRate'), params: shift }, readCompletionReply)
  const finished = reply?.taskList ?? []
  // Only a missing allTaskList falls back to the finished tasks; an empty one stays empty.
  return { figures: reply?.shiftCompleTaskStatisticsVo ?? {}, finished, all: reply?.allTaskList ?? finished }
}

async function getRanking(name: string, shift: ShiftParams) {
  const reply = await apiGet({
    url: taskUrl(name),
    params: shift,
  }, record({ taskGrabUserRankVoList: listOf(readWorkerRank), taskList: listOf(readMaintenanceTask) }))
  return { workers: reply?.taskGrabUserRankVoList ?? [], tasks: reply?.taskList ?? [] }
}

export const getGrabRanking = (shift: ShiftParams) => getRanking('getIsGrabList', shift)
export const getFinishRanking = (shift: ShiftParams) => getRanking('getIsGrabCompleFinishedRank', shift)

/**
 * Without a month, no yearMonth is sent.
 */
export const getMyReports = (page: PageNumber, month: Partial<Month> = {}): Promise<Page<MaintenanceTask>> =>
  apiGet({ url: taskUrl('page'), params: { ...page, taskClass: TaskClass.report, ...month } }, pageOf(readMaintenanceTask))
