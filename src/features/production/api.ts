import { apiGet } from '@/core'
import type { ShiftParams } from '@/kit'
import type { ProcessOutput } from './model'

/** What a work process has turned out on a day, in kilograms. Several kinds of yarn have a row each. */
export interface DayOutput {
  workDate: string
  productName?: string
  whiteOutput?: number | null
  nightOutput?: number | null
  /** Put into stock. */
  finprodInNum?: number | null
  dayOutput?: number | null
  /** Efficiency in percent. */
  avgRate?: number | null
}

interface MonthOutput {
  /** Without the processes that the mill doesn't have. */
  processOutputs?: ProcessOutput[]
  details?: (Omit<DayOutput, 'avgRate'> & { avgRate?: number | string | null })[]
}

type OfMill = { yearMonth: string, factoryCode?: string }

const getMonth = (params: OfMill & { wpProcessName: string }) =>
  apiGet<MonthOutput | null>({ url: 'mesmultidata/output/{jobType}/month/get', params })

/** They come with the days of any process. Pages begin with those of spinning, so one request brings both. */
export const getProcessOutputs = async (params: OfMill) =>
  (await getMonth({ ...params, wpProcessName: 'WP_Spinning' }))?.processOutputs ?? []

export const getDayOutputs = async (params: OfMill & { wpProcessName: string }): Promise<DayOutput[]> =>
  ((await getMonth(params))?.details ?? []).map(day => ({ ...day, avgRate: numberIn(day.avgRate) }))

function numberIn(text: number | string | null | undefined) {
  const number = parseFloat(String(text))
  return Number.isNaN(number) ? null : number
}

/** What the processes of a mill have turned out in a shift, with what went into stock. */
export const getShiftOutputs = async (params: { workStartTime: string, factoryCode?: string }) =>
  (await apiGet<{ processOutputs?: ProcessOutput[] } | null>({ url: 'mesmultidata/output/{jobType}/day/get', params }))?.processOutputs ?? []

/** A process in a shift and in its month: kilograms, of dust bags, and how often a bale plucker was loaded. */
export interface ProcessFigures {
  processName: string
  shiftOutput?: number | null
  monthOutput?: number | null
  stationNum?: number | null
}

type ProcessRow = ProcessFigures & { pluckerShiftCount?: number | null, pluckerMonthCount?: number | null }

export const getProcessFigures = async ({ planStartTimeX }: ShiftParams): Promise<ProcessFigures[]> =>
  (await apiGet<ProcessRow[]>({ url: 'mesmultidata/output/{jobType}/day/list', params: { workStartTime: planStartTimeX } }) ?? [])
    .map(({ pluckerShiftCount, pluckerMonthCount, ...row }) => ({
      ...row,
      shiftOutput: pluckerShiftCount ?? row.shiftOutput,
      monthOutput: pluckerMonthCount ?? row.monthOutput,
    }))
