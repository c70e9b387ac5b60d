import { apiGet, path } from '@/core'
import type { Series } from '@/kit'

type Fields = 'Winding' | 'Spinning' | 'Roving' | 'EndDraw' | 'PreDraw' | 'Card' | 'Bl' | 'Tail' | 'Air' | 'Compressor' | 'Other'

/** What a mill has used in a month, in kilowatt hours by category. */
export type MonthEnergy = Partial<Record<`wp${Fields}Count` | 'wpPackage', number>>

/** What one category has used in a shift. */
export interface ShiftEnergy {
  date: string
  /** "早班" or "晚班" */
  shift: string
  power?: number
  powerPerTon?: number
  /** The yarn spun meanwhile, in tons. */
  prdValue?: number
}

const workTable = (name: string) => `mesmultidata/worktable/{jobType}/${name}`
const ofMachines = (name: string) => `mesmultidata/power/{jobType}/${name}`

type Mill = { factoryCode?: string }
type Scope = Mill & { yearMonth: string }

export const getMonthEnergy = (params: Scope) => apiGet<MonthEnergy>({ url: workTable('shiftPowerStatistics'), params })

export const getShiftEnergy = (params: Scope & { processType: number }) =>
  apiGet<ShiftEnergy[]>({ url: workTable('shiftPowerDetailList'), params })

/** What a mill has used in a shift, by category. */
export type MillPower = Partial<Record<`wp${Exclude<Fields, 'Compressor'> | 'Compress' | 'Package'}`, number | null>>

/** One record a mill: those of his park for who leads it. */
export const getMillPower = (workStartTime: string) => apiGet<MillPower[]>({ url: workTable('powerStatistics'), params: { workStartTime } })

// How a mill's power divides

interface Shares {
  totalPower?: number
  details?: {
    name: string
    /** In percent. */
    rate: number
    power: number
  }[]
}

export const getSharesOfMonth = (params: Scope) => apiGet<Shares | null>({ url: workTable('monthPowerRate'), params })
export const getSharesOfDay = (params: Mill & { workDate: string }) => apiGet<Shares | null>({ url: workTable('dayPowerRate'), params })

// Over some days

interface Curve {
  /** The chart that it belongs to. */
  name: string
  factoryName: string
  dateList?: string[]
  /** In place of days: 202403 */
  monthList?: number[]
  values: (number | null)[]
}

/** Its points stand at days, "2024-03-05", or at months, "2024-03". */
export const curveOf = ({ name, factoryName, dateList, monthList, values }: Curve) => ({
  chart: name,
  ...lineOf(factoryName, dateList?.length ? dateList : monthList?.map(month => String(month).replace(/..$/, '-$&')), values),
})

/** The curves of each mill of a park. */
export const getMillCurves = ({ mills, ...days }: { mills: readonly string[], startDate: string, endDate: string }) =>
  Promise.all(mills.map(factoryCode => apiGet<Curve[] | null>({ url: workTable('powerTrends'), params: { ...days, factoryCode } })))
    .then(replies => replies.flatMap(reply => reply ?? []).map(curveOf))

const lineOf = (name: string, days: readonly string[] = [], values: readonly (number | null)[]): Series =>
  ({ name, points: days.map((at, place) => ({ at, value: values[place] })) })

/** What a category has used in the last seven days, in ten thousands of kilowatt hours. */
export async function getWeek({ name, ...params }: Mill & { name: string, processType: string }) {
  const { dateList, values = [] } =
    (await apiGet<{ dateList?: string[], values?: number[] } | null>({ url: ofMachines('sevenDaysTrend'), params })) ?? {}
  return dateList?.length ? [{ ...lineOf(name, dateList, values), shape: 'area' as const }] : []
}

// Single machines

export interface MachinePower {
  machineNo: string
  /** In kilowatt hours, and for each ton. */
  shiftPowerConsumption?: number
  tonnagePowerConsumption?: number | null
  /** In percent. */
  efficiency?: number
  /** In kilograms. */
  output?: number
  /** How often a bale plucker was laid with cotton. */
  pluckerShiftCount?: number
}

export const getMachinePower = (params: Mill & { workDate: string, processType?: string }) =>
  apiGet<MachinePower[]>({ url: ofMachines('list'), params })

/** The machines of a category, under the id of its process. */
export async function getMachinesOf({ process, factoryCode }: Mill & { process: string }) {
  const machines = await apiGet<{ machineNo: string }[] | null>(factoryCode
    ? path`mesmultidata/AppMachines/powerFactoryAndWprocedureMachineList/${factoryCode}/${process}`
    : path`mesmultidata/AppMachines/powerProcedureMachineList/${process}`)
  return (machines ?? []).map(({ machineNo }) => machineNo)
}

type Compared = Mill & { startTime: string, endTime: string, machineNos: readonly string[], processType?: string }

/** One line a machine: what it has used on each day, altogether or for a ton. */
const linesOf = (name: string) => async (params: Compared) => {
  const { dates, series } =
    (await apiGet<{ dates?: string[], series?: { machineNo: string, values: (number | null)[] }[] } | null>({
      url: ofMachines(name),
      params,
    })) ?? {}
  return (series ?? []).map(({ machineNo, values }) => lineOf(machineNo, dates, values))
}

export const getDailyPower = linesOf('analysis')
export const getDailyPowerPerTon = linesOf('tonnage-analysis')
