import { apiGet, apiPost, path } from '@/core'
import type { Page, PageNumber, ShiftParams } from '@/kit'
import type { ProcessOutput } from './model'

type OfMill<Asked> = Asked & { factoryCode?: string }
type Figure = number | null

// One shift

/** What the processes of a mill have turned out in a shift, with what went into stock. */
export const getShiftOutputs = async (params: OfMill<{ workStartTime: string }>) =>
  (await apiGet<{ processOutputs?: ProcessOutput[] } | null>({ url: 'mesmultidata/output/{jobType}/day/get', params }))?.processOutputs ?? []

/** What the spinning frames of a group leader have turned out in a shift and in its month, in kilograms. */
export const getGroupOutput = ({ planStartTimeX }: ShiftParams) =>
  apiGet<Omit<ProcessFigures, 'processName'> | null>({ url: 'mesmultidata/output/{jobType}/day/get', params: { workStartTime: planStartTimeX } })

/** A process in a shift and in its month: kilograms, bags of dust, or how often a bale plucker was loaded. */
export interface ProcessFigures {
  processName: string
  shiftOutput?: Figure
  monthOutput?: Figure
  stationNum?: Figure
}

type ProcessRow = ProcessFigures & { pluckerShiftCount?: Figure, pluckerMonthCount?: Figure }

export const getProcessFigures = async ({ planStartTimeX }: ShiftParams): Promise<ProcessFigures[]> =>
  (await apiGet<ProcessRow[]>({ url: 'mesmultidata/output/{jobType}/day/list', params: { workStartTime: planStartTimeX } }) ?? [])
    .map(({ pluckerShiftCount, pluckerMonthCount, ...row }) => ({
      ...row,
      shiftOutput: pluckerShiftCount ?? row.shiftOutput,
      monthOutput: pluckerMonthCount ?? row.monthOutput,
    }))

/** A machine in a shift: kilograms, efficiency in percent, and how it has run. */
export interface ShiftMachine {
  machineNum: string
  output?: Figure
  avgEfficiency?: Figure
  rank?: Figure
  operators?: { name?: string, workCode?: string }[]
  avgFallTime?: string
  avgSpeed?: Figure
  breakCount?: Figure
  stopCount?: Figure
  hourlyOutput?: Figure
  /** How often a bale plucker was loaded. */
  pluckerShiftCount?: Figure
}

/** The machines of a process in a shift, and what they come to. */
export interface ShiftMachines {
  shiftOutput?: Figure
  avgStationNum?: Figure
  power?: Figure
  avgSpeed?: Figure
  avgEfficiency?: Figure
  processOutputs?: ProcessOutput[]
  details?: ShiftMachine[]
}

/**
 * `type` 0: what they have turned out, 1: how they have run. Without a process they are those of the user's own.
 * What pluckers were loaded with comes in tons.
 */
export async function getShiftMachines(params: OfMill<{ workStartTime: string, type: number, wpProcessName?: string }>): Promise<ShiftMachines> {
  const reply = await apiGet<ShiftMachines>({ url: 'mesmultidata/output/{jobType}/day/detail', params })
  if (params.wpProcessName !== 'WP_BP') return reply
  return { ...reply, details: reply?.details?.map(({ output, ...plucker }) => ({ ...plucker, output: output && output * 1000 })) }
}

/** They come with the machines of any process. Pages begin with those of spinning, so one request brings both. */
export const getShiftProcesses = async (params: OfMill<{ workStartTime: string }>) =>
  (await getShiftMachines({ ...params, type: 0, wpProcessName: 'WP_Spinning' }))?.processOutputs ?? []

/** What somebody has turned out at the machines of a process in a shift, in kilograms. */
export interface ShiftPerson {
  employeeName?: string
  jobNum?: string
  output?: Figure
  machineNos?: string[]
  productName?: string
  shiftName?: string
}

export const getShiftPeople = (params: OfMill<{ workStartTime: string, wpProcessName: string }>) =>
  apiGet<ShiftPerson[]>({ url: 'mesmultidata/output/{jobType}/day/employeeDetail', params })

/** How the running shift goes on, in tons. */
export interface Forecast {
  currentShiftRealTimeProduction?: Figure
  currentShiftPredictedProduction?: Figure
  predictedGrowthAmountComparedToHighest?: Figure
  predictedGrowthRateComparedToHighest?: Figure
  highestMorningShiftProductionIn7Days?: Figure
  highestEveningShiftProductionIn7Days?: Figure
  machineProductionList?: MachineForecast[]
}

/** In kilograms. */
export interface MachineForecast {
  machineName?: string
  time?: string
  variety?: string
  realTimeProduction?: Figure
  predictedProduction?: Figure
  highestProductionIn7Days?: Figure
}

export const getForecast = (params: { factoryCode: string, processName: string, workStartTime: string }) =>
  apiGet<Forecast>({ url: 'mesmultidata/output/shiftProductionPrediction', params })

interface Ranked { rank?: number, avatar?: string, jobName?: string, output?: Figure }

export const getRanking = async (params: { workStartTime: string } | { yearMonth: string }) =>
  (await apiGet<Ranked[]>({ url: 'mesmultidata/output/rank/list', params }) ?? []).map(({ jobName, ...row }) => ({ ...row, name: jobName }))

// One month

/** What a work process has turned out on a day, in kilograms. Several kinds of yarn have a row each. */
export interface DayOutput {
  workDate: string
  productName?: string
  whiteOutput?: Figure
  nightOutput?: Figure
  /** Put into stock. */
  finprodInNum?: Figure
  dayOutput?: Figure
  /** Efficiency in percent. */
  avgRate?: number | string | null
}

interface MonthOutput {
  /** Without the processes that the mill doesn't have. */
  processOutputs?: ProcessOutput[]
  details?: DayOutput[]
}

type OfMonth = OfMill<{ yearMonth: string }>

const month = 'mesmultidata/output/{jobType}/month/get'

const getMonth = (params: OfMonth & { wpProcessName: string }) => apiGet<MonthOutput | null>({ url: month, params })

/** They come with the days of any process, as those of a shift do. */
export const getProcessOutputs = async (params: OfMonth) =>
  (await getMonth({ ...params, wpProcessName: 'WP_Spinning' }))?.processOutputs ?? []

export const getDayOutputs = async (params: OfMonth & { wpProcessName: string }) => (await getMonth(params))?.details ?? []

/** A process as its group leader reads it, in kilograms. */
export interface GroupMonth {
  output?: Figure
  totalStationNum?: Figure
  /** Of a machine: in the month for the leader of the spinners, else in a shift. */
  avgOutput?: Figure
  details?: GroupDay[]
}

export interface GroupDay {
  workDate: string
  whiteOutput?: Figure
  nightOutput?: Figure
  /** Which of them the leader's own group has worked, and what it has turned out. */
  selfWhiteShift?: boolean
  selfNightShift?: boolean
  selfGroupShift?: boolean
  selfDayOutput?: Figure
  selfDayRate?: number | string | null
}

/** Without a process it is the leader's own. */
export const getGroupMonth = (params: { yearMonth: string, wpProcessName?: string }) => apiGet<GroupMonth>({ url: month, params })

/** What the user has turned out himself at the machines of a process, in kilograms. */
export interface OwnMonth {
  type: string
  output?: Figure
  avgStationNum?: Figure
  details?: OwnShift[]
}

export interface OwnShift {
  workDate: string
  /** "早班" or "晚班" */
  shift: string
  dayOutput?: Figure
  stationNum?: Figure
  machineDetails?: { processName?: string, machineNum: string, output?: Figure }[]
}

export const getOwnMonth = async (params: { yearMonth: string }) =>
  (await apiGet<OwnMonth[]>({ url: 'mesmultidata/output/month/get', params }) ?? []).filter(({ details }) => details?.length)

/** What a mill has spun, in kilograms: altogether, and on a day for each 10,000 spindles. */
interface MillSpinning {
  output?: Figure
  perSpindles?: Figure
}

export interface ParkMonth {
  /** By the code of the mill. */
  mills: Record<string, MillSpinning>
  days: { workDate: string, mills: Record<string, MillSpinning> }[]
}

interface MillTons { output?: Figure, dayOutPut?: Figure }

const kg = (tons: Figure | undefined) => tons == null ? null : Number(tons) * 1000
const inKg = ({ output, dayOutPut }: MillTons): MillSpinning => ({ output: kg(output), perSpindles: kg(dayOutPut) })

export async function getParkMonth(params: { yearMonth: string }): Promise<ParkMonth> {
  const { factoryOutputStat, details } = await apiGet<{
    factoryOutputStat?: (MillTons & { factoryCode: string })[]
    /** By the day of the month, then by the code of the mill. */
    details?: Record<string, Record<string, MillTons>>
  } | null>({ url: month, params }) ?? {}
  return {
    mills: Object.fromEntries((factoryOutputStat ?? []).map(mill => [mill.factoryCode, inKg(mill)])),
    days: Object.entries(details ?? {}).map(([day, mills]) => ({
      workDate: `${params.yearMonth}-${day.padStart(2, '0')}`,
      mills: Object.fromEntries(Object.entries(mills).map(([code, mill]) => [code, inKg(mill)])),
    })),
  }
}

export interface MillDay extends MillSpinning {
  workDate: string
  spindles?: Figure
}

export const getMillMonth = async (params: { factoryCode?: string, yearMonth: string }): Promise<MillDay[]> =>
  (await apiGet<{ workDate: string, doptts?: Figure, posCount?: Figure, output?: Figure }[]>({ url: 'mesmultidata/output/outPutDopttsList', params }) ?? [])
    .map(({ workDate, doptts, posCount, output }) => ({ workDate, perSpindles: kg(doptts), spindles: posCount, output: kg(output) }))

// One year

export interface MonthSum {
  yearMonth: string
  output?: Figure
  avgRate?: number | string | null
  avgStationNum?: Figure
}

/** The months of some processes. */
export interface YearOutput {
  process: string
  months: readonly MonthSum[]
}

type OfYear = { year: string, wpProcessName?: string }

/** Without a process it is the leader's own. */
export const getGroupYear = async (params: OfYear): Promise<YearOutput[]> =>
  [{ process: params.wpProcessName ?? '', months: await apiGet<MonthSum[]>({ url: 'mesmultidata/output/{jobType}/month/list', params }) ?? [] }]

const yearFields = {
  windingOutputs: 'WP_Winding',
  spinningOutputs: 'WP_Spinning',
  rovingOutputs: 'WP_Roving',
  endDrawOutputs: 'WP_EndDraw',
  combingOutputs: 'WP_Combing',
  lapOutputs: 'WP_Lap',
  preDrawOutputs: 'WP_PreDraw',
  cardOutputs: 'WP_Card',
  packageOutputs: 'WP_Package',
} as const

export async function getOwnYear({ year }: OfYear): Promise<YearOutput[]> {
  const told = await apiGet<Partial<Record<keyof typeof yearFields, MonthSum[]>>>({ url: 'mesmultidata/output/month/list', params: { year } }) ?? {}
  return Object.entries(yearFields)
    .map(([field, process]) => ({ process, months: told[field as keyof typeof yearFields] ?? [] }))
    .filter(({ months }) => months.length)
}

// The mills of a park side by side

/** A process, or what went into stock, on one day: the kilograms of each mill by its code. */
export interface ParkProcess {
  processName: string
  processDesc?: string
  mills: Record<string, Figure>
}

export async function getParkDay(params: { workStartTime: string }): Promise<ParkProcess[]> {
  const told = await apiGet<{ processOutputs?: (Omit<ParkProcess, 'mills'> & { factoryOutputs?: { factoryCode: string, output?: Figure }[] })[] } | null>({
    url: 'mesmultidata/output/{jobType}/day/get', params,
  })
  return (told?.processOutputs ?? []).map(({ factoryOutputs, ...row }) =>
    ({ ...row, mills: Object.fromEntries((factoryOutputs ?? []).map(({ factoryCode, output }) => [factoryCode, kg(output)])) }))
}

type Days = { startDate: string, endDate: string }

/** How a mill has done on some days, as the back end names it: yarn in tons, power in kilowatt hours per ton. */
export interface MillFigures {
  factoryName?: string
  proValue?: Figure
  dayProValue?: Figure
  electricValue?: Figure
  downGradeProValue?: Figure
  workValue?: Figure
  qualityScore?: Figure
}

export const getMillFigures = (params: Days) =>
  apiGet<MillFigures[]>({ url: 'mesmultidata/output/{jobType}/production/list', params })

export type MillTrend = { factoryName: string } &
  Partial<Record<Exclude<keyof MillFigures, 'factoryName' | 'workValue'>, { workDate: string, value?: Figure }[]>>

export const getMillTrends = (params: Days) =>
  apiGet<MillTrend[]>({ url: 'mesmultidata/output/{jobType}/production/listAnalysis', params })

/** A machine that ran far below the others in a shift: it stood for hours, or hasn't counted. */
export interface ProblemSheet {
  id: string
  workDate: string
  shiftName: string
  processName: string
  machineNo: string
  machineCode: string
  output: number
  /** Its yarn, and all that its mill spins. */
  productName: string
  productNames: string[]
  runEfficiency: number
  averageSpindleSpeed: number
  issueType: string
  isDone: 0 | 1
  skipReentry?: 0 | 1
  issueRemark?: string
}

export interface SheetCorrection {
  id: string
  /** 1: its figures stay as they are. */
  skipReentry: 0 | 1
  outputAdjust?: number
  productAdjust?: string
  issueRemark: string
}

const findSheets = (params: object) => apiGet<Page<ProblemSheet>>({ url: 'mesmultidata/productionIssue/page', params: { ...params } })

export const getProblemSheets = (page: PageNumber) => findSheets(page)

export const correctSheet = ({ id, ...data }: SheetCorrection) => apiPost({ url: path`mesmultidata/productionIssue/${id}`, data })

export const isCorrected = async ({ id }: SheetCorrection) => (await findSheets({ id })).records.some(({ isDone }) => isDone)
