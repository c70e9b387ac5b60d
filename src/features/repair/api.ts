/*
 * Reads and changes the repair tasks of the back end, nearly all under one address that `tasks`
 * completes with an endpoint's name. The reading functions turn replies that may be null or lack
 * parts into lists and figures that pages can use directly, and rename fields where the back end's
 * names differ from the app's. The writing functions post one step of a repair each. isRechecked,
 * isRecorded and isRatedAs read the task again through getTask, so that a caller can find out
 * whether such a step has arrived.
 */
import { apiGet, apiPost, NO_VALUE, path, rowsOf, type Rows } from '@/core'
import { remember, type Page, type PageNumber, type ShiftParams } from '@/kit'
import { asSent } from '@/texts'
import { codeOf, RecheckStatus, type MaintenanceTask, type WorkerRank } from './model'

const tasks = (name: string) => `admin/mesMaintenanceTask/${name}`

type Search = { keyword?: string }
type Month = { yearMonth: string }

/**
 * Trims the keyword and sends null for a missing or blank one: " 12 " becomes "12", "  " becomes
 * null. The other parameters pass through unchanged.
 */
const searched = <P extends Search>({ keyword, ...params }: P) => ({ ...params, keyword: keyword?.trim() || null })

// One task

export async function getTask(taskId: string) {
  const reply = await apiGet<MaintenanceTask & { data?: MaintenanceTask } | null>(path`admin/mesMaintenanceTask/${taskId}`)
  // The task may come bare or wrapped in `data`; both give the task itself, and an empty reply
  // stays null or undefined, which callers have to expect.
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

/**
 * Shared by the two accept lists, whose replies have the same form. Without statistics `counts` is
 * an empty object, so a single count can be undefined even though the list is at least empty.
 */
async function getAccepted(name: string, shift: ShiftParams) {
  const reply = await apiGet<AcceptReply | null>({ url: tasks(name), params: shift })
  return { counts: reply?.taskAcceptStatistics ?? {}, tasks: reply?.taskList ?? [] }
}

export const getAcceptList = (shift: ShiftParams) => getAccepted('getTaskAcceptList', shift)
export const getAcceptTotalList = (shift: ShiftParams) => getAccepted('getTaskAcceptTotalList', shift)

/**
 * This endpoint's reply goes through rowsOf, while the one for alarms is typed as a plain list;
 * both end as a list of tasks.
 */
export const getReportedTasks = async (params: ShiftParams & Search) =>
  rowsOf(await apiGet<Rows<MaintenanceTask>>({ url: tasks('getRepairTaskList'), params: searched(params) }))
export const getAlarmTasks = (params: ShiftParams & Search) =>
  apiGet<MaintenanceTask[]>({ url: tasks('getAlarmTaskList'), params: searched(params) })

/** The same tasks as the home shows them. */
export const getNewestReported = (shift: ShiftParams) => apiGet<MaintenanceTask[]>({ url: tasks('getRepairTask'), params: shift })
export const getNewestAlarms = (shift: ShiftParams) => apiGet<MaintenanceTask[]>({ url: tasks('getAlarmTask'), params: shift })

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
  // When the reply has no list of all tasks, the finished ones stand in for it, so `all` is a list
  // in either case.
  return { figures: reply?.shiftCompleTaskStatisticsVo ?? {}, finished, all: reply?.allTaskList ?? finished }
}

/**
 * Both rankings answer with the workers and the tasks behind them; a missing part becomes an empty
 * list.
 */
async function getRanking(name: string, shift: ShiftParams) {
  const reply = await apiGet<{ taskGrabUserRankVoList?: WorkerRank[], taskList?: MaintenanceTask[] } | null>({ url: tasks(name), params: shift })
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
  // The back end spells this field "grap". It is taken out here and put back under the app's
  // spelling, so pages need to know just GrabFigures. The other figures keep their names.
  const { grapFinishTotal, ...figures } = reply?.grabStatistics ?? {}
  return { figures: { ...figures, grabFinishTotal: grapFinishTotal } as GrabFigures, tasks: reply?.taskList ?? [] }
}

export const getOwnOfShift = (shift: ShiftParams) => getOwn('getDayMyTaskList', shift)
export const getOwnOfMonth = (month: Month) => getOwn('getMonthMyTaskList', month)

interface OwnFigures {
  grabbed?: number
  total?: number
  finishRate?: number
  forRecheck?: number
  recheckFailed?: number
}

/**
 * Maps the back end's names for today's figures to the app's. A figure that is missing stays
 * undefined instead of becoming 0, so a page can tell "unknown" from "none".
 */
export async function getOwnFigures(shift: ShiftParams): Promise<OwnFigures> {
  const reply = await apiGet<Record<string, number> | null>({ url: tasks('getMyTaskStatistics'), params: shift })
  return {
    grabbed: reply?.toDayMyGrapTotal,
    total: reply?.toDayTotal,
    finishRate: reply?.toDayFinishRate,
    forRecheck: reply?.toDayRecheckTotal,
    recheckFailed: reply?.toDayRecheckFailedTotal,
  }
}

interface ReportsReply { records?: MaintenanceTask[] | null, pages?: number | null }

/** The back end counts their pages at most, not the reports: `total` goes as far as is known. */
export async function getMyReports(page: PageNumber, month: Partial<Month> = {}): Promise<Page<MaintenanceTask>> {
  // `month` is optional: left out, it adds no yearMonth to the request.
  const reply = await apiGet<ReportsReply | null>({ url: tasks('page'), params: { ...page, taskClass: 1, ...month } })
  const records = reply?.records ?? []
  const pages = reply?.pages
  // A page count of null, undefined or 0 says nothing, so a full page is then taken as a sign of
  // more. With 20 reports and a size of 10, page 2 is full and promises more; page 3 comes back
  // empty and ends the list.
  const hasMore = pages ? page.current < pages : records.length >= page.size
  // Earlier pages count as full, and one is added while more is to come, so that a list keeps
  // asking. Page 2 of 5 with 10 records a page gives 10 + 10 + 1 = 21; page 5 with 3 records gives
  // 40 + 3 = 43.
  return { records, total: (page.current - 1) * page.size + records.length + (hasMore ? 1 : 0) }
}

// Figures

export interface ShiftFigures {
  factoryName?: string
  totalNum?: number
  manualNum?: number
  abnormalNum?: number
  pendingGrabNum?: number
  repairingNum?: number
  completedNum?: number
}

export const getShiftFigures = (shift: ShiftParams) => apiGet<ShiftFigures>({ url: tasks('getRepairStat'), params: shift })
export const getFactoryFigures = (shift: ShiftParams) => apiGet<ShiftFigures[]>({ url: tasks('getFactoryRepairStat'), params: shift })

/** How long a repair takes on average, in minutes. */
/** How many tasks the user has grabbed and finished. */
export const getOwnFinished = (shift: ShiftParams) => apiGet<number | null>({ url: tasks('getGrabMyTaskFinished'), params: shift })

export const getAverageDuration = (shift: ShiftParams) => apiGet<number | string>({ url: tasks('getToDayTaskDuration'), params: shift })

interface MonthFigures {
  monthTotal?: number
  repairTotal?: number
  alarmTotal?: number
  monthFinishedRate?: number
  todayFinishedVoList?: { planStartTime: string, todayTaskTotal?: number, todayTaskFinishedTotal?: number, todayFinishedRate?: number }[]
}

/**
 * Unlike the figures above, these are asked for by month, not by shift.
 */
export const getMonthFigures = (month: Month) => apiGet<MonthFigures>({ url: tasks('getTaskFinishedStat'), params: month })

/** The tasks of a shift counted by their description, or by machine and description. */
export interface FaultCount {
  taskDesc?: string
  machineNoStr?: string
  count?: number
  durationTime?: number
  machineNo?: string
  machineName?: string
  workProcedureName?: string
}

type CountParams = ShiftParams & Search & {
  groupBy: 'fault' | 'machine'
  workProcedureId?: string
  factoryCode?: string
  /** "2": only those that the electricians are called for */
  taskBusiType?: string
}

/**
 * `groupBy` is the app's own word and isn't sent: it is taken out and becomes groupType, 1 for
 * "fault" and 0 for "machine". The keyword is cleaned by `searched` as in the task lists.
 */
const countFaults = (name: string, { groupBy, ...params }: CountParams) =>
  apiGet<FaultCount[]>({ url: tasks(name), params: { ...searched(params), groupType: groupBy === 'fault' ? 1 : 0 } })

export const countReported = (params: CountParams) => countFaults('getRepairTaskStat', params)
export const countAlarms = (params: CountParams) => countFaults('getAlarmTaskStat', params)

// The work processes that faults are reported from

interface WorkProcedure {
  id: string
  /** Without "工序" */
  label: string
}

/** Faults are reported from them too, though no yarn runs through them. */
const plants: WorkProcedure[] = asSent([
  { id: 'A98A4838-B09E-4428-B41A-6E385160708E', label: '空调' },
  { id: 'air_compressor', label: '空压机' },
  { id: 'other', label: '其他' },
])

/**
 * Wrapped in `remember`, so callers share this function's result instead of handling the request
 * themselves. The fixed plants are added after the processes that the back end lists.
 */
export const getWorkProcedures = remember(async (): Promise<WorkProcedure[]> => {
  const reply = await apiGet<Rows<{ id?: string | number, remark?: string, workProcedureName?: string }>>('mesmultidata/AppWorkProcedures/list')
  // The remark goes before the name, and the ending "工序" is cut off: "细纱工序" becomes "细纱". If
  // nothing is left, the placeholder is shown. Ids become strings, as those of the plants are.
  const processes = rowsOf(reply).map(({ id, remark, workProcedureName }) =>
    ({ id: String(id ?? ''), label: (remark || workProcedureName || '').trim().replace(/工序$/, '') || NO_VALUE }))
  return [...processes, ...plants]
})

/**
 * The id can come under either name; countsOf prefers workProcedureId. Counts that are missing or
 * not numeric become 0 there, and of two entries with the same id the later one wins.
 */
export interface ProcessCount { workProcedureId?: string | number, id?: string | number, taskCount?: number }

/** How many tasks each process has, by its id. */
export const countsOf = (processes: readonly ProcessCount[] | null | undefined): Record<string, number> =>
  Object.fromEntries((processes ?? []).map(({ workProcedureId, id, taskCount }) => [workProcedureId ?? id, Number(taskCount) || 0]))

// False repairs

interface FalseRepairsReply { falseCompletionNum?: number, workProcedureList?: ProcessCount[] }

export async function countFalseRepairs(month: Month) {
  const reply = await apiGet<number | FalseRepairsReply | null>({ url: tasks('getFalseCompletionNum'), params: month })
  // The reply is either a bare number or an object with counts by process. null is of type
  // "object" too, hence the `?? {}` before taking it apart. A reply of 5 gives a total of 5 and no
  // counts by process; null gives 0 and none.
  const { falseCompletionNum, workProcedureList } = typeof reply === 'object' ? reply ?? {} : { falseCompletionNum: reply }
  return { total: falseCompletionNum ?? 0, byProcess: countsOf(workProcedureList) }
}

/**
 * Without a workProcedureId the request names just the month.
 */
export const getFalseRepairs = (params: Month & { workProcedureId?: string }) =>
  apiGet<MaintenanceTask[]>({ url: tasks('getFalseCompletionList'), params })

// What repairers, foremen and reporters do

export interface RepairRecord {
  taskId: string
  mechanicRecord: string
  /** Ids of uploaded files, joined by "," */
  mechanicFiles: string
}

/**
 * The id travels in the query here, whereas grabbing several tasks sends a list of ids as the
 * body.
 */
export const grab = (taskId: string) => apiPost({ url: tasks('grab'), params: { taskId } })
export const grabAll = (taskIds: string[]) => apiPost({ url: tasks('batchGrap'), data: taskIds })
export const complete = (record: RepairRecord) => apiPost({ url: tasks('complete'), data: record })
/**
 * The record keeps its "mechanic" field names although an electrician completes the task.
 * completeStatus is 1 when the mechanic has to work on it again, otherwise 0.
 */
export const completeElectric = (record: RepairRecord, mechanicAgain: boolean) =>
  apiPost({ url: tasks('electricComplete'), data: { ...record, completeStatus: mechanicAgain ? 1 : 0 } })
/** With a record when the mechanic has done his part, without one when the electrician has to come first. */
export const handToElectricians = (taskId: string, record?: RepairRecord) =>
  apiPost({ url: tasks('transferToElectric'), data: { taskId, transferStatus: record ? 0 : 1, mechanicRecord: '', mechanicFiles: '', ...record } })
export const giveToMechanic = (taskId: string) => apiPost({ url: tasks('transferToMechanic'), params: { taskId } })
export const giveToElectrician = (taskId: string) => apiPost({ url: tasks('transferToOtherElectric'), params: { taskId } })
/**
 * The endpoint takes a list, so even a single id is wrapped in one.
 */
export const undoCompletion = (taskId: string) => apiPost({ url: tasks('undoFinish'), data: [taskId] })

/**
 * One result applies to all the ids given, so tasks with different results need separate calls.
 * The codes are written out here, while isRechecked compares with RecheckStatus: both have to
 * change together.
 */
export const recheck = (taskIds: string[], repaired: boolean) =>
  apiPost({ url: tasks('batchCheck'), data: { taskIds, recheckStatus: repaired ? 9 : 1 } })

/** Several tasks are rechecked together or not at all: one tells of all. */
export const isRechecked = async (taskId: string | undefined, repaired: boolean) =>
  !!taskId && codeOf((await getTask(taskId))?.recheckStatus) === (repaired ? RecheckStatus.passed : RecheckStatus.rejected)

/** Whether the back end has this record of a repair: its photos are in no other. */
export async function isRecorded({ taskId, mechanicFiles }: RepairRecord) {
  // A record is sent with its photos as mechanicFiles by either trade, so both fields of the task
  // are compared. The whole string must be equal, including the order of the ids. A task that
  // isn't found counts as not recorded.
  const task = await getTask(taskId)
  return task?.mechanicFiles === mechanicFiles || task?.electricFiles === mechanicFiles
}

export interface Rating {
  taskId: string
  evaluateStatus: number
  evaluateRemark: string
  evaluateFiles: string
}

export const rate = (rating: Rating) => apiPost({ url: tasks('evaluate'), data: rating })

/**
 * Compares just the status: a rating that differs in remark or photos alone counts as the same.
 */
export const isRatedAs = async ({ taskId, evaluateStatus }: Rating) => codeOf((await getTask(taskId))?.evaluateStatus) === evaluateStatus
