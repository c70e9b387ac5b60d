import { apiGet, listOf, listOrEmpty, number, record, text, textOrEmpty, type Read } from '@/core'
import type { ShiftParams } from '@/kit'
import { readProcessOutput } from '../model'

type OfMill<Asked> = Asked & { factoryCode?: string }

/** Returns the output of each work process of a mill in a shift, and the yarn put into stock. */
export const getShiftOutputs = async (params: OfMill<{ workStartTime: string }>) =>
  (await apiGet({ url: 'mesmultidata/output/{jobType}/day/get', params }, record({ processOutputs: listOf(readProcessOutput) })))?.processOutputs

/** Returns the output of a group leader's spinning frames in a shift and in its month, in kilograms. */
export const getGroupOutput = ({ planStartTimeX }: ShiftParams) =>
  apiGet({ url: 'mesmultidata/output/{jobType}/day/get', params: { workStartTime: planStartTimeX } }, readProcessFigures)

/**
 * The output of a work process in a shift and in its month. Most processes count kilograms, dust packing counts bags,
 * and bale pluckers count loads.
 */
const readProcessFigures = record({
  processName: textOrEmpty,
  shiftOutput: number,
  monthOutput: number,
  stationNum: number,
})
export type ProcessFigures = Read<typeof readProcessFigures>

/** `pluckerShiftCount` and `pluckerMonthCount` are only for bale pluckers. Some back ends send 0 for other processes. */
const readProcessRow = record({ ...readProcessFigures.fields, pluckerShiftCount: number, pluckerMonthCount: number })

export const getProcessFigures = async ({ planStartTimeX }: ShiftParams): Promise<ProcessFigures[]> =>
  (await apiGet({ url: 'mesmultidata/output/{jobType}/day/list', params: { workStartTime: planStartTimeX } }, listOrEmpty(readProcessRow)))
    .map(({ pluckerShiftCount, pluckerMonthCount, ...row }) => row.processName !== 'WP_BP' ? row : {
      ...row,
      shiftOutput: pluckerShiftCount ?? row.shiftOutput,
      monthOutput: pluckerMonthCount ?? row.monthOutput,
    })

/** A machine in a shift, with its output in kilograms and its efficiency in per cent. */
const readShiftMachine = record({
  machineNum: textOrEmpty,
  output: number,
  avgEfficiency: number,
  rank: number,
  operators: listOf(record({ name: text, workCode: text })),
  avgFallTime: text,
  avgSpeed: number,
  breakCount: number,
  stopCount: number,
  hourlyOutput: number,
  /** The number of times that a bale plucker was loaded with cotton */
  pluckerShiftCount: number,
})
export type ShiftMachine = Read<typeof readShiftMachine>

/** The machines of a work process in a shift, with the totals and averages of all machines. */
const readShiftMachines = record({
  shiftOutput: number,
  avgStationNum: number,
  power: number,
  avgSpeed: number,
  avgEfficiency: number,
  processOutputs: listOf(readProcessOutput),
  details: listOf(readShiftMachine),
})
type ShiftMachines = Read<typeof readShiftMachines>

/**
 * Returns the machines of a work process in a shift, by default of the user's own process. With `type` 0 they have
 * their output and operators, with `type` 1 their speed, breaks and stops. The output of bale pluckers arrives in
 * tons and is converted to kilograms.
 */
export async function getShiftMachines(
  params: OfMill<{ workStartTime: string, type: number, wpProcessName?: string }>,
): Promise<ShiftMachines | undefined> {
  const reply = await apiGet({ url: 'mesmultidata/output/{jobType}/day/detail', params }, readShiftMachines)
  if (params.wpProcessName !== 'WP_BP') return reply
  return { ...reply, details: reply?.details?.map(({ output, ...plucker }) => ({ ...plucker, output: output && output * 1000 })) }
}

/**
 * Returns the output of all work processes of a mill in a shift. The response for any process contains them. Spinning
 * is requested, since pages begin with spinning and can share the response.
 */
export const getShiftProcesses = async (params: OfMill<{ workStartTime: string }>) =>
  (await getShiftMachines({ ...params, type: 0, wpProcessName: 'WP_Spinning' }))?.processOutputs

/** The output of a worker at the machines of a work process in a shift, in kilograms. */
const readShiftPerson = record({
  employeeName: text,
  output: number,
  machineNos: listOf(text),
  productName: text,
  shiftName: text,
})
export type ShiftPerson = Read<typeof readShiftPerson>

export const getShiftPeople = (params: OfMill<{ workStartTime: string, wpProcessName: string }>) =>
  apiGet({ url: 'mesmultidata/output/{jobType}/day/employeeDetail', params }, listOf(readShiftPerson))

/** The forecast for a machine in the running shift, in kilograms. */
const readMachineForecast = record({
  machineName: text,
  time: text,
  variety: text,
  realTimeProduction: number,
  predictedProduction: number,
  highestProductionIn7Days: number,
})
export type MachineForecast = Read<typeof readMachineForecast>

/** The forecast for the running shift in tons, compared with the best shifts of the last seven days. */
const readForecast = record({
  currentShiftRealTimeProduction: number,
  currentShiftPredictedProduction: number,
  predictedGrowthAmountComparedToHighest: number,
  predictedGrowthRateComparedToHighest: number,
  highestMorningShiftProductionIn7Days: number,
  highestEveningShiftProductionIn7Days: number,
  machineProductionList: listOf(readMachineForecast),
})

export const getForecast = (params: { factoryCode: string, processName: string, workStartTime: string }) =>
  apiGet({ url: 'mesmultidata/output/shiftProductionPrediction', params }, readForecast)

const readRanked = record({ rank: number, avatar: text, jobName: text, output: number })

export const getRanking = async (params: { workStartTime: string } | { yearMonth: string }) =>
  (await apiGet({ url: 'mesmultidata/output/rank/list', params }, listOrEmpty(readRanked))).map(({ jobName, ...row }) => ({ ...row, name: jobName }))
