import { apiGet, byName, listOf, number, record, text, textOrEmpty, type Read } from '@/core'

// The figures of the mills of a park, side by side

type Figure = number | null

/** The output of a work process on one day in kilograms, keyed by the code of the mill. Also used for the yarn put into stock. */
export interface ParkProcess {
  processName: string
  processDesc?: string
  mills: Record<string, Figure>
}

export async function getParkDay(params: { workStartTime: string }): Promise<ParkProcess[]> {
  const reply = await apiGet({
    url: 'mesmultidata/output/{jobType}/day/get',
    params,
  }, record({
    processOutputs: listOf(record({
      processName: textOrEmpty,
      processDesc: text,
      factoryOutputs: listOf(record({ factoryCode: textOrEmpty, output: number })),
    })),
  }))
  return (reply?.processOutputs ?? []).map(({ factoryOutputs, ...row }) =>
    ({ ...row, mills: Object.fromEntries((factoryOutputs ?? []).map(({ factoryCode, output }) => [factoryCode, kg(output)])) }))
}

type Days = { startDate: string, endDate: string }

/** The figures of a mill for several days. Yarn is in tons, energy in kilowatt hours per ton. */
const readMillFigures = record({
  factoryName: text,
  proValue: number,
  dayProValue: number,
  electricValue: number,
  downGradeProValue: number,
  workValue: number,
  qualityScore: number,
})
export type MillFigures = Read<typeof readMillFigures>

export const getMillFigures = (params: Days) =>
  apiGet({ url: 'mesmultidata/output/{jobType}/production/list', params }, listOf(readMillFigures))

const readDays = listOf(record({ workDate: textOrEmpty, value: number }))
const readMillTrend = record({
  factoryName: textOrEmpty,
  proValue: readDays,
  dayProValue: readDays,
  electricValue: readDays,
  downGradeProValue: readDays,
  qualityScore: readDays,
})
export type MillTrend = Read<typeof readMillTrend>

export const getMillTrends = (params: Days) =>
  apiGet({ url: 'mesmultidata/output/{jobType}/production/listAnalysis', params }, listOf(readMillTrend))

// The yarn spun by the mills in a month

/** The yarn that a mill has spun, in kilograms: in total, and per day and 10,000 spindles. */
interface MillSpinning {
  output?: Figure
  perSpindles?: Figure
}

export interface ParkMonth {
  /** Keyed by the code of the mill */
  mills: Record<string, MillSpinning>
  days: { workDate: string, mills: Record<string, MillSpinning> }[]
}

const readMillTons = record({ output: number, dayOutPut: number })
type MillTons = Read<typeof readMillTons>

const kg = (tons: Figure | undefined) => tons == null ? null : Number(tons) * 1000
const inKg = ({ output, dayOutPut }: MillTons): MillSpinning => ({ output: kg(output), perSpindles: kg(dayOutPut) })

export async function getParkMonth(params: { yearMonth: string }): Promise<ParkMonth> {
  const { factoryOutputStat, details } = await apiGet({ url: 'mesmultidata/output/{jobType}/month/get', params }, record({
    factoryOutputStat: listOf(record({ ...readMillTons.fields, factoryCode: textOrEmpty })),
    /** Keyed by the day of the month, then by the code of the mill */
    details: byName(byName(readMillTons)),
  })) ?? {}
  return {
    mills: Object.fromEntries((factoryOutputStat ?? []).map(mill => [mill.factoryCode, inKg(mill)])),
    days: Object.entries(details ?? {}).map(([day, mills]) => ({
      workDate: `${params.yearMonth}-${day.padStart(2, '0')}`,
      mills: Object.fromEntries(Object.entries(mills).map(([code, mill]) => [code, inKg(mill)])),
    })),
  }
}

export interface MillDay extends MillSpinning {
  workDate: string
  spindles?: Figure
}

export const getMillMonth = async (params: { factoryCode?: string, yearMonth: string }): Promise<MillDay[]> =>
  (
    (await apiGet({
      url: 'mesmultidata/output/outPutDopttsList',
      params,
    }, listOf(record({ workDate: textOrEmpty, doptts: number, posCount: number, output: number })))) ?? []
  ).map(({ workDate, doptts, posCount, output }) => ({ workDate, perSpindles: kg(doptts), spindles: posCount, output: kg(output) }))
