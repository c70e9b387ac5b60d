import { apiGet, byName, listOf, number, path, record, seriesOf, text, textOrEmpty, type Read } from '@/core'
import type { Series } from '@/kit'

type Fields = 'Winding' | 'Spinning' | 'Roving' | 'EndDraw' | 'PreDraw' | 'Card' | 'Bl' | 'Tail' | 'Air' | 'Compressor' | 'Other'

/** The energy used in a mill during a month, in kilowatt hours by category. */
export type MonthEnergy = Partial<Record<`wp${Fields}Count` | 'wpPackage', number>>

/** The energy used by one category in a shift. */
const readShiftEnergy = record({
  date: textOrEmpty,
  /** "早班" or "晚班" */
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

export const getMonthEnergy = (params: Scope): Promise<MonthEnergy | undefined> => apiGet({ url: workTable('shiftPowerStatistics'), params }, byName(number))

export const getShiftEnergy = (params: Scope & { processType: number }) =>
  apiGet({ url: workTable('shiftPowerDetailList'), params }, listOf(readShiftEnergy))

/** The energy used in a mill during a shift, by category. */
export type MillPower = Partial<Record<`wp${Exclude<Fields, 'Compressor'> | 'Compress' | 'Package'}`, number>> & { factoryCode?: string }

function readMillPower(sent: unknown): MillPower | undefined {
  const figures = byName(number)(sent)
  return figures && { ...figures, factoryCode: text((sent as MillPower).factoryCode) }
}

/** Returns one record for each mill: all mills of the park for its leaders, otherwise only the user's own. */
export const getMillPower = (workStartTime: string): Promise<MillPower[] | undefined> => apiGet({ url: workTable('powerStatistics'), params: { workStartTime } }, listOf(readMillPower))

// Shares of a mill's energy

const readShares = record({
  totalPower: number,
  details: listOf(record({
    name: textOrEmpty,
    /** In percent */
    rate: number,
    power: number,
  })),
})
export type Shares = Read<typeof readShares>

export const getSharesOfMonth = (params: Scope) => apiGet({ url: workTable('monthPowerRate'), params }, readShares)
export const getSharesOfDay = (params: Mill & { workDate: string }) => apiGet({ url: workTable('dayPowerRate'), params }, readShares)

// Energy used over several days

const readCurve = record({
  /** The chart to which the curve belongs */
  name: textOrEmpty,
  factoryName: textOrEmpty,
  dateList: listOf(text),
  /** Months in place of days: 202403 */
  monthList: listOf(number),
  values: seriesOf(number),
})
type Curve = Read<typeof readCurve>

/** The points of a curve. They belong to days, "2024-03-05", or to months, "2024-03". */
export const curveOf = ({ name, factoryName, dateList, monthList, values }: Curve) => ({
  chart: name,
  ...lineOf(factoryName, dateList?.length ? dateList : monthList?.map(month => String(month).replace(/..$/, '-$&')), values),
})

/** The curves of each mill of a park. */
export const getMillCurves = ({ mills, ...days }: { mills: readonly string[], startDate: string, endDate: string }) =>
  Promise.all(mills.map(factoryCode => apiGet({ url: workTable('powerTrends'), params: { ...days, factoryCode } }, listOf(readCurve))))
    .then(replies => replies.flatMap(reply => reply ?? []).map(curveOf))

const lineOf = (name: string, days: readonly string[] = [], values: readonly (number | undefined)[] = []): Series =>
  ({ name, points: days.map((at, place) => ({ at, value: values[place] })) })

/** The energy used by a category in the last seven days, in 10,000 kilowatt hours. */
export async function getWeek({ name, ...params }: Mill & { name: string, processType: string }) {
  const { dateList, values } =
    (await apiGet({ url: ofMachines('sevenDaysTrend'), params }, record({ dateList: listOf(text), values: seriesOf(number) }))) ?? {}
  return dateList?.length ? [{ ...lineOf(name, dateList, values), shape: 'area' as const }] : []
}

// Energy used by single machines

const readMachinePower = record({
  machineNo: textOrEmpty,
  /** In kilowatt hours, for the shift and for each ton */
  shiftPowerConsumption: number,
  tonnagePowerConsumption: number,
  /** In percent */
  efficiency: number,
  /** In kilograms */
  output: number,
  /** How often a bale plucker was loaded with cotton */
  pluckerShiftCount: number,
})
export type MachinePower = Read<typeof readMachinePower>

export const getMachinePower = (params: Mill & { workDate: string, processType?: string }) =>
  apiGet({ url: ofMachines('list'), params }, listOf(readMachinePower))

/** The machines of a category, found by the id of its process. */
export async function getMachinesOf({ process, factoryCode }: Mill & { process: string }) {
  const machines = await apiGet(factoryCode
    ? path`mesmultidata/AppMachines/powerFactoryAndWprocedureMachineList/${factoryCode}/${process}`
    : path`mesmultidata/AppMachines/powerProcedureMachineList/${process}`, listOf(record({ machineNo: textOrEmpty })))
  return (machines ?? []).map(({ machineNo }) => machineNo)
}

type Compared = Mill & { startTime: string, endTime: string, machineNos: readonly string[], processType?: string }

/** One line for each machine: its energy on each day, in total or for each ton. */
const linesOf = (name: string) => async (params: Compared) => {
  const { dates, series } =
    (await apiGet({
      url: ofMachines(name),
      params,
    }, record({ dates: listOf(text), series: listOf(record({ machineNo: textOrEmpty, values: seriesOf(number) })) }))) ?? {}
  return (series ?? []).map(({ machineNo, values }) => lineOf(machineNo, dates, values))
}

export const getDailyPower = linesOf('analysis')
export const getDailyPowerPerTon = linesOf('tonnage-analysis')
