import { apiGet, byName, dateOnly, dayFrom, listOf, number, orElse, path, record, seriesOf, text, textOrEmpty, type Read } from '@/core'
import type { Series } from '@/kit'

type Fields = 'Winding' | 'Spinning' | 'Roving' | 'EndDraw' | 'PreDraw' | 'Card' | 'Bl' | 'Tail' | 'Air' | 'Compressor' | 'Other'

/** The energy used in a mill during a month, in kilowatt hours by category. */
export type MonthEnergy = Partial<Record<`wp${Fields}Count` | 'wpPackage', number>>

/** The energy used by one category in a shift. */
const readShiftEnergy = record({
  date: orElse(dateOnly, ''),
  /** The name of the shift: "早班" or "晚班" */
  shift: textOrEmpty,
  power: number,
  powerPerTon: number,
  /** The yarn spun in the shift, in tons */
  prdValue: number,
})
export type ShiftEnergy = Read<typeof readShiftEnergy>

const workTable = (name: string) => `mesmultidata/worktable/{jobType}/${name}`
const ofMachines = (name: string) => `mesmultidata/power/{jobType}/${name}`

type Mill = { factoryCode?: string }
type Scope = Mill & { yearMonth: string }

export const getMonthEnergy = (params: Scope): Promise<MonthEnergy | undefined> =>
  apiGet({ url: workTable('shiftPowerStatistics'), params }, byName(number))

export const getShiftEnergy = (params: Scope & { processType: number }) =>
  apiGet({ url: workTable('shiftPowerDetailList'), params }, listOf(readShiftEnergy))

/** The energy used in a mill during a shift, by category. */
export type MillPower = Partial<Record<`wp${Exclude<Fields, 'Compressor'> | 'Compress' | 'Package'}`, number>> & { factoryCode?: string }

function readMillPower(sent: unknown): MillPower | undefined {
  const figures = byName(number)(sent)
  return figures && { ...figures, factoryCode: text((sent as MillPower).factoryCode) }
}

/** Returns the energy used in a shift: by each mill of the park if the user leads a park, otherwise by the user's own mill. */
export const getMillPower = (workStartTime: string): Promise<MillPower[] | undefined> =>
  apiGet({ url: workTable('powerStatistics'), params: { workStartTime } }, listOf(readMillPower))

// The share of each category in a mill's energy

const readShares = record({
  totalPower: number,
  details: listOf(record({
    name: textOrEmpty,
    /** In per cent */
    rate: number,
    power: number,
  })),
})
export type Shares = Read<typeof readShares>

export const getSharesOfMonth = (params: Scope) => apiGet({ url: workTable('monthPowerRate'), params }, readShares)
export const getSharesOfDay = (params: Mill & { workDate: string }) => apiGet({ url: workTable('dayPowerRate'), params }, readShares)

// Energy used over several days

const readCurve = record({
  /** The name of the chart to which the curve belongs */
  name: textOrEmpty,
  factoryName: textOrEmpty,
  dateList: seriesOf(dateOnly),
  /** The months of a curve that has no days: 202403 */
  monthList: seriesOf(number),
  values: seriesOf(number),
})
type Curve = Read<typeof readCurve>

/** Returns the curve as a line of a chart. Its points belong to days, "2024-03-05", or to months, "2024-03". */
export const curveOf = ({ name, factoryName, dateList, monthList, values }: Curve) => ({
  chart: name,
  ...lineOf(factoryName, dateList?.length ? dateList : monthList?.map(month => month?.toString().replace(/..$/, '-$&')), values),
})

/** Loads the curves of all mills of a park. */
export const getMillCurves = ({ mills, ...days }: { mills: readonly string[], startDate: string, endDate: string }) =>
  Promise.all(mills.map(factoryCode => apiGet({ url: workTable('powerTrends'), params: { ...days, factoryCode } }, listOf(readCurve))))
    .then(replies => replies.flatMap(reply => reply ?? []).map(curveOf))

const lineOf = (name: string, days: readonly (string | undefined)[] = [], values: readonly (number | undefined)[] = []): Series =>
  ({ name, points: days.map((at = '', place) => ({ at, value: values[place] })) })

const readWeek = record({ dateList: seriesOf(dateOnly), values: seriesOf(number) })

/** Returns the energy used by a category on each of the last seven days, in units of 10,000 kilowatt hours. */
export async function getWeek({ name, ...params }: Mill & { name: string, processType: string }) {
  const { dateList, values } = await apiGet({ url: ofMachines('sevenDaysTrend'), params }, readWeek) ?? {}
  return dateList?.length ? [{ ...lineOf(name, dateList, values), shape: 'area' as const }] : []
}

// Energy used by single machines

const readMachinePower = record({
  machineNo: textOrEmpty,
  /** The energy used in the shift, and the energy per ton of output, in kilowatt hours */
  shiftPowerConsumption: number,
  tonnagePowerConsumption: number,
  /** In per cent */
  efficiency: number,
  /** In kilograms */
  output: number,
  /** The number of times that a bale plucker was loaded with cotton */
  pluckerShiftCount: number,
})
export type MachinePower = Read<typeof readMachinePower>

export const getMachinePower = (params: Mill & { workDate: string, processType?: string }) =>
  apiGet({ url: ofMachines('list'), params }, listOf(readMachinePower))

/** Returns the numbers of a category's machines. `process` is the id under which the back end lists them. */
export async function getMachinesOf({ process, factoryCode }: Mill & { process: string }) {
  const machines = await apiGet(factoryCode
    ? path`mesmultidata/AppMachines/powerFactoryAndWprocedureMachineList/${factoryCode}/${process}`
    : path`mesmultidata/AppMachines/powerProcedureMachineList/${process}`, listOf(record({ machineNo: textOrEmpty })))
  return (machines ?? []).map(({ machineNo }) => machineNo)
}

type Compared = Mill & { startTime: string, endTime: string, machineNos: readonly string[], processType?: string }

const readMachineLines = (first: string) => record({
  dates: seriesOf(dayFrom(first)),
  series: listOf(record({ machineNo: textOrEmpty, values: seriesOf(number) })),
})

/** Returns a function that loads a line for each machine: the energy used on each day, in total or per ton of output. */
const linesOf = (name: string) => async (params: Compared) => {
  const { dates, series } = await apiGet({ url: ofMachines(name), params }, readMachineLines(params.startTime)) ?? {}
  return series?.map(({ machineNo, values }) => lineOf(machineNo, dates, values))
}

export const getDailyPower = linesOf('analysis')
export const getDailyPowerPerTon = linesOf('tonnage-analysis')
