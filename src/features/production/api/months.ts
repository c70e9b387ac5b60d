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
  ownMonths(await apiGet<OwnMonth[]>({ url: 'mesmultidata/output/month/get', params }) ?? [])

/** Those with shifts. Where `type` is no code of a process, the machines tell which one it is. */
export const ownMonths = (told: readonly OwnMonth[]) => told.filter(({ details }) => details?.length).map(month => {
  const shifts = month.details!
  const machine = shifts.flatMap(({ machineDetails }) => machineDetails ?? [])[0]
  const stations = shifts.reduce((sum, { stationNum }) => sum + (stationNum ?? 0), 0)
  return {
    ...month,
    type: isOwnProcess(month.type) ? month.type : machine?.processName ?? String(month.type),
    avgStationNum: month.avgStationNum ?? stations / shifts.length,
  }
})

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

/** Without a process it is the leader's own. Some months come as their number alone. */
export async function getGroupYear(params: OfYear): Promise<YearOutput[]> {
  const told =
    (await apiGet<(Omit<MonthSum, 'yearMonth'> & { yearMonth?: string, month?: number })[]>({
      url: 'mesmultidata/output/{jobType}/month/list',
      params,
    })) ?? []
  const months = told.map(({ month = 0, ...sum }) => ({
    ...sum,
    yearMonth: sum.yearMonth ?? `${params.year}-${String(month).padStart(2, '0')}`,
  }))
  return [{ process: params.wpProcessName ?? '', months }]
}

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

const isOwnProcess = (type: string) => Object.values<string>(yearFields).includes(type)

export async function getOwnYear({ year }: OfYear): Promise<YearOutput[]> {
  const told =
    (await apiGet<Partial<Record<keyof typeof yearFields, MonthSum[]>>>({ url: 'mesmultidata/output/month/list', params: { year } })) ?? {}
  return Object.entries(yearFields)
    .map(([field, process]) => ({ process, months: told[field as keyof typeof yearFields] ?? [] }))
    .filter(({ months }) => months.length)
}
