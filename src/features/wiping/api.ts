import {
  apiGet, apiPost, contentOf, dateOnly, fileIds, idAsSent, isRefusal, listOf, listOrEmpty, number, orElse, path, record, text,
  textOrEmpty, time, type Read, type Reader,
} from '@/core'
import { deductionOf, readCheckItem, readHandOver, readWiping, readWipingTask, verdictOf } from './model'

type Day = { workDate: string }
type Month = { yearMonth: string }
type DayOrMonth = Day | Month

export const getWipings = (params: Day) => apiGet({ url: 'mesmultidata/wipingTask/{jobType}/list', params }, listOf(readWipingTask))
export const getOwnWipings = (params: Day) => apiGet({ url: 'mesmultidata/wipingTask/history/list', params }, listOf(readWipingTask))
export const getWipingTimes = (params: Day) =>
  apiGet({ url: 'mesmultidata/wipingTask/day/list', params: { ...params, workProcedureId: '' } }, listOf(readWipingTask))
export const getElectriciansWipings = (params: Day) =>
  apiGet({ url: 'mesmultidata/wipingTask/day/list', params: { ...params, iseElectricJoin: 1, workProcedureId: '' } }, listOf(readWipingTask))

const readDayCounts = record({ planCount: number, inProgressCount: number, completedCount: number, electricCount: number })

export const getDayCounts = (params: Day & { workProcedureId?: string }) =>
  apiGet({ url: 'mesmultidata/wipingTask/day/stat', params }, readDayCounts)

const readWorktable = record({
  taskList: listOf(readWipingTask),
  /** The share of wipings that began on their planned day, in percent */
  dayAccuracy: number,
  monthAccuracy: number,
})

export const getWorktable = (params: Day) =>
  apiGet({ url: 'mesmultidata/worktable/{jobType}/wipingTaskList', params: { ...params, workProcedureId: '' } }, contentOf(readWorktable))

/**
 * The durations of the parts of a wiping, in the format "01:05:00": the cleaning, the joining of the yarn, and the
 * whole wiping.
 */
const readTimes = record({ frontWipeCarTime: time, joinTime: time, wipeCarTime: time })

const readWipingRecord = record({
  ...readWiping.fields,
  groupMachineList: listOf(record({ machineNo: text, machineName: text })),
  leaderStartTime: time,
  leaderEndTime: time,
  evaluationResult: text,
  /** The times measured by the spindles' sensors, not entered by people */
  systemStartTime: time,
  systemEndTime: time,
  ...readTimes.fields,
  joinOverTime: time,
  joinTimeBreakCount: number,
  wipingOverTime: time,
  joinList: listOf(record({ jobNumber: text, userName: text, joinTime: time, jobType: text })),
})
export type WipingRecord = Read<typeof readWipingRecord>

export const getWiping = async (id: string): Promise<WipingRecord> =>
  ({ ...await apiGet(path`mesmultidata/wipingTask/{jobType}/detail/${id}`, readWipingRecord), id })

export const act = (what: 'start' | 'join' | 'complete' | 'cancel', id: string) =>
  apiPost({ url: path`mesmultidata/wipingTask/{jobType}/${what}/${id}` })

export const moveWiping = (id: string, planStartDate: string) =>
  apiPost({ url: path`mesmultidata/wipingTask/{jobType}/change/${id}`, params: { planStartDate } })

const readPlanDay = record({
  date: dateOnly,
  machines: listOf(record({ machineNum: text, machineName: text, taskId: text, status: number })),
})
export type PlanDay = Read<typeof readPlanDay>

export const getPlan = (params: Month & { workProcedureId?: string, factoryCode?: string }) =>
  apiGet({ url: 'mesmultidata/worktable/{jobType}/wiping/plan', params }, listOf(readPlanDay))

const readAccuracyRow = record({
  machineNo: text,
  planStartDate: dateOnly,
  statusDesc: text,
  teamLeaderStartTime: time,
  /** 1 if the wiping began on its planned day */
  planType: number,
})
export type AccuracyRow = Read<typeof readAccuracyRow>

export const getAccuracy = (params: DayOrMonth) =>
  apiGet({ url: 'mesmultidata/wipingTask/{jobType}/accuracy/detail', params }, listOf(readAccuracyRow))

const readAnalysisRow = record({
  ...readTimes.fields,
  taskId: textOrEmpty,
  date: dateOnly,
  machineNum: text,
  startTime: time,
  teamLeaderStartTime: time,
  /** The time at which the leader scored the wiping */
  completeTime: time,
  joinTimeBreakCount: number,
  comments: listOf(text),
})
export type AnalysisRow = Read<typeof readAnalysisRow>

/** The wipings of a day or month. The three durations beside the list are the standards that a wiping should keep to. */
const readAnalysis = record({
  ...readTimes.fields,
  totalWipeCarCount: number,
  frontWipeCarTimeoutCount: number,
  joinTimeoutCount: number,
  wipeCarTimeoutCount: number,
  joinTimeHaveBreakCount: number,
  details: listOf(readAnalysisRow),
})
export type Analysis = Read<typeof readAnalysis>

export const getAnalysis = (params: DayOrMonth & { wipingProcessType?: string | number, workProcedureId?: string, factoryCode?: string }) =>
  apiGet({ url: 'mesmultidata/worktable/{jobType}/wiping/details', params }, readAnalysis)

/** Reads an average duration. It begins with the hours: "02:30" is two and a half hours, "2" are two hours. */
export const averageTime: Reader<string | undefined> = sent => {
  const written = text(sent)
  if (!written || !/^\d+(:\d+)?$/.test(written)) return written
  return written.includes(':') ? `${written}:00` : `${written}:00:00`
}

const readMillAnalysis = record({ factoryName: textOrEmpty, wipeCarTimeoutCount: number, wipeCarAvgTime: averageTime })

export const getMillAnalysis = (params: Day) => apiGet({ url: 'mesmultidata/worktable/{jobType}/wiping/analysis', params }, listOf(readMillAnalysis))

/** Returns the average duration of a day's wipings, in the format "02:30:00". */
export const getAverageWiping = (workDate: string) =>
  apiGet({ url: 'mesmultidata/wipe/{jobType}/shiftAverageWipeTime', params: { workDate } }, averageTime)

const readDayAverage = record({
  date: dateOnly,
  wipeCarCount: number,
  averageTime,
  headAverageTime: averageTime,
  joinTimeBreakCount: number,
})
export type DayAverage = Read<typeof readDayAverage>

export const getMonthAverages = (params: Month) => apiGet({ url: 'mesmultidata/wipe/{jobType}/monthAverageWipeTime', params }, listOf(readDayAverage))

/** The average durations on a day, in minutes. */
const readTrendPoint = record({ date: dateOnly, wipeTime: number, joinTime: number })
export type TrendPoint = Read<typeof readTrendPoint>

export const getTrend = (params: Month) => apiGet({ url: 'mesmultidata/wipe/{jobType}/wipeJoinTimeTrend', params }, listOf(readTrendPoint))

const readHandOverCounts = record({ allWipeCarCount: number, unHandOverCount: number, handOverCount: number })

const handOverUrl = (name: string) => `mesmultidata/wipingHandOver/{jobType}/${name}`

export const getHandOverCounts = (params: Day & { workProcedureId?: string }) =>
  apiGet({ url: handOverUrl('wipingHandoverStatics'), params }, readHandOverCounts)
export const getHandOvers = (params: Day) =>
  apiGet({ url: handOverUrl('wipingHandoverList'), params: { ...params, workProcedureId: '' } }, listOf(readHandOver))

const readHandOverRecord = record({
  wipingCompleteNum: number,
  allWipingNum: number,
  selfUnqualifiedNum: number,
  handoverUnqualifiedNum: number,
  detailList: listOf(readHandOver),
})

/** Returns the wiped machines with their scores. With `byDate`, the request is for a single day and can filter by `status`. */
export const getHandOverRecord = ({ byDate, ...params }: DayOrMonth & { byDate: boolean, status?: string, workProcedureId?: string }) =>
  apiGet({ url: handOverUrl(byDate ? 'wipingHandoverDetailByDate' : 'wipingHandoverDetail'), params }, readHandOverRecord)

const readScoredMachine = record({ taskId: orElse(idAsSent, ''), machineNo: text, machineName: text })
export type ScoredMachine = Read<typeof readScoredMachine>

/**
 * Keeps only the fields that tell which machine it is. They are laid over its form, where other or empty fields would
 * hide the score.
 */
const nameMachine = ({ taskId, machineNo, machineName }: ScoredMachine): ScoredMachine =>
  ({ taskId, ...machineNo && { machineNo }, ...machineName && { machineName } })

/**
 * Returns the wiped machines of a day. With `status` 0 these are the machines that the user can still score,
 * otherwise those that have been scored.
 */
export const getScoredMachines = async (params: Day & { status?: 0, workProcedureId?: string }) =>
  (await apiGet({ url: handOverUrl('wipingEvaluationMachineNum'), params }, listOf(readScoredMachine)))?.map(nameMachine)

/** Keeps null apart from a missing value, since the form shows a field that is null, but not one that is missing. */
const orNull = <T>(read: Reader<T>): Reader<T | null> => sent => sent === null ? null : read(sent)

const readSheet = record({
  taskId: orElse(idAsSent, ''),
  machineNo: text,
  machineName: text,
  workProcedureId: idAsSent,
  groupMachineList: readWipingRecord.fields.groupMachineList,
  evaluationContent: listOrEmpty(readCheckItem),
  /** The reason why the wiping took too long */
  timeoutReason: orNull(text),
  remark: orNull(text),
  files: orNull(fileIds),
})

const emptySheet = { taskId: '', evaluationContent: [] }

const readScoreForm = record({
  ...readSheet.fields,
  /** The person who hands the wiped machine over */
  workName: text,
})
export type ScoreForm = Read<typeof readScoreForm>

const readCheckResult = record({
  ...readHandOver.fields,
  ...readSheet.fields,
  pointsDeducted: number,
  selfTime: time,
})
export type CheckResult = Read<typeof readCheckResult>

export const getScoreForm = async (machine: ScoredMachine): Promise<ScoreForm> => ({
  ...emptySheet,
  ...await apiGet({ url: handOverUrl('wipingEvaluationForm'), params: { taskId: machine.taskId } }, readScoreForm),
  ...machine,
})
export const getCheckResult = async (machine: ScoredMachine): Promise<CheckResult> => ({
  ...emptySheet,
  wipingTaskId: String(machine.taskId),
  ...await apiGet({ url: handOverUrl('wipingEvaluationResult'), params: { taskId: machine.taskId } }, readCheckResult),
  ...machine,
})

/** A submitted score. The points and the remark are missing if the back end no longer tells them apart from the other score. */
export type LastScore = Pick<CheckResult, 'pointsDeducted' | 'remark'> & { time: string, by?: string, verdict?: string } | undefined

/**
 * Returns the last score that the wiping's leader (`type` 0) or the coach (`type` 1) has given to a machine, if there
 * is one.
 */
export async function getLastScore(machine: ScoredMachine, type: 0 | 1): Promise<LastScore> {
  const result = await getCheckResult(machine).catch(error => {
    if (!isRefusal(error)) throw error
  })
  if (!result) return undefined
  const { handoverTime, handoverWorkName, handoverResult, selfTime, selfWorkName, selfResult, pointsDeducted, remark } = result
  if (type && handoverTime) {
    const ownRemark = selfTime ? findRemarkBy(handoverWorkName, remark) : remark
    return { time: handoverTime, by: handoverWorkName, verdict: handoverResult, pointsDeducted, remark: ownRemark }
  }
  if (type || !selfTime) return undefined
  // Once the coach has scored the machine, the points and the remarks are no longer the leader's alone.
  return { time: selfTime, by: selfWorkName, verdict: selfResult, ...!handoverTime && { pointsDeducted, remark } }
}

/** Returns the last person's part of joined remarks: "车尾干净" of "王强：按时完成\n李明：车尾干净". */
const findRemarkBy = (name: string | null | undefined, remarks: string | null | undefined) =>
  `\n${remarks}`.split(`\n${name}：`).slice(1).pop()

/**
 * The score of a wiped machine. `type` is 0 for the score of the wiping leader and 1 for the score at the hand-over.
 * `status` is 0 for a draft.
 */
export type Score = Omit<ScoreForm, 'workName'> & { type: 0 | 1, status: 0 | 1 }

/** Sends a score, with the total and the verdict that follow from its items. */
export const sendScore = (score: Score) => apiPost({
  url: handOverUrl('saveSubmitWipingEvaluation'),
  data: { ...score, pointsDeducted: deductionOf(score.evaluationContent), result: verdictOf(score.evaluationContent) },
})
