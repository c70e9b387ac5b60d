import { apiGet } from '@/core'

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

/** What a work process has turned out in a month, in kilograms. */
export interface ProcessOutput {
  processName: string
  output?: number | null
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
