/*
 * Requests repair figures for a shift or a month and passes each reply through a reader that names
 * and types its fields. Fault counts for reports and alarms share one request builder. False
 * repairs take more work: their total is settled against the counts by process, and their tasks
 * are put back into the finished state.
 */
import { apiGet, byName, listOf, number, orElse, record, sumOf, text, time, type Read } from '@/core'
import type { ShiftParams } from '@/kit'
import { isOpenTask, readMaintenanceTask, TaskStatus, type MaintenanceTask } from '../model'
import { searched, taskUrl, type Month, type Search } from './address'
import { countsOf, readProcessCount } from './processes'

interface OwnFigures {
  grabbed?: number
  total?: number
  finishRate?: number
  forRecheck?: number
  recheckFailed?: number
}

export async function getOwnFigures(shift: ShiftParams): Promise<OwnFigures> {
  const reply = await apiGet({ url: taskUrl('getMyTaskStatistics'), params: shift }, byName(number))
  // Without a reply every field is undefined, so a caller can tell a missing figure from a zero.
  return {
    grabbed: reply?.toDayMyGrapTotal,
    total: reply?.toDayTotal,
    finishRate: reply?.toDayFinishRate,
    forRecheck: reply?.toDayRecheckTotal,
    recheckFailed: reply?.toDayRecheckFailedTotal,
  }
}

const readShiftFigures = record({
  factoryName: text,
  totalNum: number,
  manualNum: number,
  abnormalNum: number,
  pendingGrabNum: number,
  repairingNum: number,
  completedNum: number,
})
export type ShiftFigures = Read<typeof readShiftFigures>

export const getShiftFigures = (shift: ShiftParams) => apiGet({ url: taskUrl('getRepairStat'), params: shift }, readShiftFigures)
export const getFactoryFigures = (shift: ShiftParams) => apiGet({ url: taskUrl('getFactoryRepairStat'), params: shift }, listOf(readShiftFigures))

/** The number of tasks that the user has grabbed and finished in a shift. */
export const getOwnFinished = (shift: ShiftParams) => apiGet({ url: taskUrl('getGrabMyTaskFinished'), params: shift }, number)

/** The average duration of a repair as the back end writes it: the minutes, or a text such as "01:05". */
export const getAverageDuration = (shift: ShiftParams) => apiGet({ url: taskUrl('getToDayTaskDuration'), params: shift }, text)

const readMonthFigures = record({
  monthTotal: number,
  repairTotal: number,
  alarmTotal: number,
  monthFinishedRate: number,
  todayFinishedVoList: listOf(record({
    planStartTime: orElse(time, ''),
    todayTaskTotal: number,
    todayTaskFinishedTotal: number,
    todayFinishedRate: number,
  })),
})

export const getMonthFigures = (month: Month) => apiGet({ url: taskUrl('getTaskFinishedStat'), params: month }, readMonthFigures)

/** The number of faults in a shift with the same description, for one machine or for all. */
const readFaultCount = record({
  taskDesc: text,
  machineNoStr: text,
  count: number,
  durationTime: number,
  machineNo: text,
  machineName: text,
  workProcedureName: text,
})
export type FaultCount = Read<typeof readFaultCount>

type CountParams = ShiftParams & Search & {
  byMachine: boolean
  workProcedureId?: string
  factoryCode?: string
  /** "2" counts only the tasks for electricians. */
  taskBusiType?: string
}

/**
 * Takes byMachine out of the parameters and sends it as groupType: 0 for counts by machine, 1 for
 * counts over all machines. The rest passes through searched, so a keyword of spaces goes out as
 * null.
 */
const countFaults = (name: string, { byMachine, ...params }: CountParams) =>
  apiGet({ url: taskUrl(name), params: { ...searched(params), groupType: byMachine ? 0 : 1 } }, listOf(readFaultCount))

export const countReported = (params: CountParams) => countFaults('getRepairTaskStat', params)
export const countAlarms = (params: CountParams) => countFaults('getAlarmTaskStat', params)

const readFalseRepairsReply = record({ falseCompletionNum: number, workProcedureList: listOf(readProcessCount) })

export async function countFalseRepairs(month: Month) {
  // Accepts two forms of reply. If it can't be read as a record, it is taken as the bare number,
  // with no processes.
  const read = (sent: unknown) => readFalseRepairsReply(sent) ?? { falseCompletionNum: number(sent), workProcedureList: [] }
  const { falseCompletionNum, workProcedureList } = await apiGet({ url: taskUrl('getFalseCompletionNum'), params: month }, read)
  // The list takes precedence: with processes at 2 and 3 the total is 5, whatever
  // falseCompletionNum says. That number is used when the list is empty or missing, and 0 if both
  // are.
  const total = workProcedureList?.length ? sumOf(workProcedureList, ({ taskCount }) => taskCount) : falseCompletionNum ?? 0
  return { total, byProcess: countsOf(workProcedureList) }
}

/** Returns the repairs that didn't fix the fault, as they were when they were finished. The task may be open again. */
export async function getFalseRepairs(params: Month & { workProcedureId?: string }): Promise<MaintenanceTask[]> {
  const tasks = await apiGet({ url: taskUrl('getFalseCompletionList'), params }, listOf(readMaintenanceTask)) ?? []
  // Setting taskStatus alone would not be enough: presentStatus takes a done task with a trade in
  // repair as open. With both trade states cleared, tradeSide derives them from the task and gives
  // done. The spread leaves the task from the reply unchanged.
  return tasks.map(task => isOpenTask(task)
    ? { ...task, taskStatus: TaskStatus.done, mechanicStatus: undefined, electricStatus: undefined }
    : task)
}
