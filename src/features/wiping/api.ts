import { apiGet, apiPost, path } from '@/core'
import type { CheckItem, HandOver, WipingTask } from './model'

type Day = { workDate: string }
type Month = { yearMonth: string }
type DayOrMonth = Day | Month

/** Some lists come within a record. */
const rowsOf = (reply: WipingTask[] | { taskList?: WipingTask[] | null } | null) => Array.isArray(reply) ? reply : reply?.taskList ?? []

export const getWipings = (params: Day) => apiGet<WipingTask[]>({ url: 'mesmultidata/wipingTask/{jobType}/list', params }).then(rowsOf)
export const getOwnWipings = (params: Day) => apiGet<WipingTask[]>({ url: 'mesmultidata/wipingTask/history/list', params }).then(rowsOf)
export const getWipingTimes = (params: Day) =>
  apiGet<WipingTask[]>({ url: 'mesmultidata/wipingTask/day/list', params: { ...params, workProcedureId: '' } }).then(rowsOf)
export const getElectriciansWipings = (params: Day) =>
  apiGet<WipingTask[]>({ url: 'mesmultidata/wipingTask/day/list', params: { ...params, iseElectricJoin: 1, workProcedureId: '' } }).then(
    rowsOf,
  )

interface DayCounts { planCount?: number, inProgressCount?: number, completedCount?: number, electricCount?: number }

export const getDayCounts = (params: Day & { workProcedureId?: string }) =>
  apiGet<DayCounts>({ url: 'mesmultidata/wipingTask/day/stat', params })

interface Worktable {
  taskList?: WipingTask[] | null
  /** How many have begun on their plan day, in percent. */
  dayAccuracy?: number | string | null
  monthAccuracy?: number | string | null
}

export const getWorktable = (params: Day) =>
  apiGet<Worktable>({ url: 'mesmultidata/worktable/{jobType}/wipingTaskList', params: { ...params, workProcedureId: '' } })

export interface WipingRecord extends WipingTask {
  groupMachineList?: { machineNo?: string, machineName?: string }[] | null
  leaderStartTime?: string | null
  leaderEndTime?: string | null
  evaluationResult?: string | null
  /** What the single-spindle system has seen of a frame. */
  systemStartTime?: string | null
  systemEndTime?: string | null
  frontWipeCarTime?: string | null
  joinTime?: string | null
  joinOverTime?: string | null
  joinTimeBreakCount?: number | null
  wipeCarTime?: string | null
  wipingOverTime?: string | null
  joinList?: { jobNumber?: string | null, userName?: string | null, joinTime?: string | null, jobType?: string | null }[] | null
}

export const getWiping = (id: string) => apiGet<WipingRecord>({ url: path`mesmultidata/wipingTask/{jobType}/detail/${id}` })

export const act = (what: 'start' | 'join' | 'complete' | 'cancel', id: string) =>
  apiPost({ url: path`mesmultidata/wipingTask/{jobType}/${what}/${id}` })

export const moveWiping = (id: string, planStartDate: string) =>
  apiPost({ url: path`mesmultidata/wipingTask/{jobType}/change/${id}`, params: { planStartDate } })

export interface PlanDay {
  date?: string | null
  machines?:
    { machineNum?: string | number | null, machineName?: string, machineCode?: string, taskId?: string, status?: number | string }[] | null
}

export const getPlan = (params: Month & { workProcedureId?: string, factoryCode?: string }) =>
  apiGet<PlanDay[]>({ url: 'mesmultidata/worktable/{jobType}/wiping/plan', params })

export interface AccuracyRow extends WipingTask { planType?: number | string }

export const getAccuracy = (params: DayOrMonth) =>
  apiGet<AccuracyRow[]>({ url: 'mesmultidata/wipingTask/{jobType}/accuracy/detail', params })

/** The three measured parts of a wiping: "01:05:00". */
interface Times { frontWipeCarTime?: string | null, joinTime?: string | null, wipeCarTime?: string | null }

export interface AnalysisRow extends Times {
  taskId: string
  date?: string | null
  machineNum?: string | number | null
  startTime?: string | null
  teamLeaderStartTime?: string | null
  /** When the leader has scored it. */
  completeTime?: string | null
  joinTimeBreakCount?: number | null
  comments?: string[] | null
}

/** The wipings of a day or a month; its times are the standards. */
export interface Analysis extends Times {
  totalWipeCarCount?: number
  frontWipeCarTimeoutCount?: number
  joinTimeoutCount?: number
  wipeCarTimeoutCount?: number
  joinTimeHaveBreakCount?: number
  details?: AnalysisRow[] | null
}

export const getAnalysis = (params: DayOrMonth & { wipingProcessType?: string | number, workProcedureId?: string, factoryCode?: string }) =>
  apiGet<Analysis>({ url: 'mesmultidata/worktable/{jobType}/wiping/details', params })

interface MillAnalysis { factoryCode: string, factoryName: string, wipeCarTimeoutCount?: number, wipeCarAvgTime?: string | null }

export const getMillAnalysis = (params: Day) => apiGet<MillAnalysis[]>({ url: 'mesmultidata/worktable/{jobType}/wiping/analysis', params })

/** How long the wipings of a day took on average: "02:30:00" */
export const getAverageWiping = (workDate: string) =>
  apiGet<string>({ url: 'mesmultidata/wipe/{jobType}/shiftAverageWipeTime', params: { workDate } })

export interface DayAverage {
  date?: string | null
  wipeCarCount?: number | null
  averageTime?: string | null
  headAverageTime?: string | null
  joinTimeBreakCount?: number | null
}

export const getMonthAverages = (params: Month) => apiGet<DayAverage[]>({ url: 'mesmultidata/wipe/{jobType}/monthAverageWipeTime', params })

/** In minutes. */
export interface TrendPoint { date?: string | null, wipeTime?: number | null, joinTime?: number | null }

export const getTrend = (params: Month) => apiGet<TrendPoint[]>({ url: 'mesmultidata/wipe/{jobType}/wipeJoinTimeTrend', params })

// Hand-over

interface HandOverCounts { allWipeCarCount?: number, unHandOverCount?: number, handOverCount?: number }

export const getHandOverCounts = (params: Day & { workProcedureId?: string }) =>
  apiGet<HandOverCounts>({ url: 'mesmultidata/wipingHandOver/{jobType}/wipingHandoverStatics', params })
export const getHandOvers = (params: Day) =>
  apiGet<HandOver[]>({ url: 'mesmultidata/wipingHandOver/{jobType}/wipingHandoverList', params: { ...params, workProcedureId: '' } })

interface HandOverRecord {
  wipingCompleteNum?: number
  allWipingNum?: number
  selfUnqualifiedNum?: number
  handoverUnqualifiedNum?: number
  detailList?: HandOver[] | null
}

/** `byDate`: those of one day that are handed over or not, in place of all of a day or month. */
export const getHandOverRecord = ({ byDate, ...params }: DayOrMonth & { byDate: boolean, status?: string, workProcedureId?: string }) =>
  apiGet<HandOverRecord>({ url: `mesmultidata/wipingHandOver/{jobType}/wipingHandoverDetail${byDate ? 'ByDate' : ''}`, params })

export interface ScoredMachine { taskId: string, machineNo?: string, machineName?: string }

/** With status 0 those that the user can score, else those that were scored. */
export const getScoredMachines = (params: Day & { status?: 0, workProcedureId?: string }) =>
  apiGet<ScoredMachine[]>({ url: 'mesmultidata/wipingHandOver/{jobType}/wipingEvaluationMachineNum', params })

interface Sheet {
  taskId: string
  machineNo?: string | null
  machineName?: string | null
  workProcedureId?: string | null
  groupMachineList?: WipingRecord['groupMachineList']
  evaluationContent?: CheckItem[] | null
  /** Asked for only where it took too long. */
  timeoutReason?: string | null
  remark?: string | null
  files?: string | null
}

export interface ScoreForm extends Sheet {
  /** Who hands the machine over. */
  workName?: string | null
}

export interface CheckResult extends Sheet, Omit<HandOver, 'machineNo' | 'workProcedureId'> {
  pointsDeducted?: number | null
  selfTime?: string | null
}

export const getScoreForm = (taskId: string) =>
  apiGet<ScoreForm>({ url: 'mesmultidata/wipingHandOver/{jobType}/wipingEvaluationForm', params: { taskId } })
export const getCheckResult = (taskId: string) =>
  apiGet<CheckResult>({ url: 'mesmultidata/wipingHandOver/{jobType}/wipingEvaluationResult', params: { taskId } })

/** Type 0 is the leader's own score, 1 that of the hand-over; with status 0 it is only put by. */
export type Score = Omit<ScoreForm, 'workName'> & { type: 0 | 1, status: 0 | 1, pointsDeducted: number | null, result: string }

export const sendScore = (score: Score) => apiPost({ url: 'mesmultidata/wipingHandOver/{jobType}/saveSubmitWipingEvaluation', data: score })
