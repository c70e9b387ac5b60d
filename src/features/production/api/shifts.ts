import { apiGet } from '@/core'
import type { ShiftParams } from '@/kit'
import type { ProcessOutput } from '../model'

type OfMill<Asked> = Asked & { factoryCode?: string }
type Figure = number | null

/** What the processes of a mill have turned out in a shift, with what went into stock. */
export const getShiftOutputs = async (params: OfMill<{ workStartTime: string }>) =>
  (await apiGet<{ processOutputs?: ProcessOutput[] } | null>({ url: 'mesmultidata/output/{jobType}/day/get', params }))?.processOutputs
  ?? []

/** What the spinning frames of a group leader have turned out in a shift and in its month, in kilograms. */
export const getGroupOutput = ({ planStartTimeX }: ShiftParams) =>
  apiGet<Omit<ProcessFigures, 'processName'> | null>({
    url: 'mesmultidata/output/{jobType}/day/get',
    params: { workStartTime: planStartTimeX },
  })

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
interface ShiftMachines {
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
export async function getShiftMachines(
  params: OfMill<{ workStartTime: string, type: number, wpProcessName?: string }>,
): Promise<ShiftMachines> {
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
interface Forecast {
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
