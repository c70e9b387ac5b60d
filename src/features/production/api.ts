import { apiGet } from '@/core'
import type { ShiftParams } from '@/kit'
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
