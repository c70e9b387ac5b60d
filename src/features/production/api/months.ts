import { apiGet } from '@/core'
import type { ProcessOutput } from '../model'

type Figure = number | null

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

type OfMonth = { yearMonth: string, factoryCode?: string }

const month = 'mesmultidata/output/{jobType}/month/get'

const getMonth = (params: OfMonth & { wpProcessName: string }) => apiGet<MonthOutput | null>({ url: month, params })

/** They come with the days of any process, as those of a shift do. */
export const getProcessOutputs = async (params: OfMonth) =>
  (await getMonth({ ...params, wpProcessName: 'WP_Spinning' }))?.processOutputs ?? []

export const getDayOutputs = async (params: OfMonth & { wpProcessName: string }) => (await getMonth(params))?.details ?? []

/** A process as its group leader reads it, in kilograms. */
interface GroupMonth {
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
interface OwnMonth {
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
interface YearOutput {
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
