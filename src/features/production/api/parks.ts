import { apiGet } from '@/core'

// The mills of a park side by side

type Figure = number | null

/** A process, or what went into stock, on one day: the kilograms of each mill by its code. */
export interface ParkProcess {
  processName: string
  processDesc?: string
  mills: Record<string, Figure>
}

export async function getParkDay(params: { workStartTime: string }): Promise<ParkProcess[]> {
  const told = await apiGet<{
    processOutputs?: (Omit<ParkProcess, 'mills'> & { factoryOutputs?: { factoryCode: string, output?: Figure }[] })[]
  } | null>({
    url: 'mesmultidata/output/{jobType}/day/get',
    params,
  })
  return (told?.processOutputs ?? []).map(({ factoryOutputs, ...row }) =>
    ({ ...row, mills: Object.fromEntries((factoryOutputs ?? []).map(({ factoryCode, output }) => [factoryCode, kg(output)])) }))
}

type Days = { startDate: string, endDate: string }

/** How a mill has done on some days, as the back end names it: yarn in tons, power in kilowatt hours per ton. */
export interface MillFigures {
  factoryName?: string
  proValue?: Figure
  dayProValue?: Figure
  electricValue?: Figure
  downGradeProValue?: Figure
  workValue?: Figure
  qualityScore?: Figure
}

export const getMillFigures = (params: Days) =>
  apiGet<MillFigures[]>({ url: 'mesmultidata/output/{jobType}/production/list', params })

export type MillTrend = { factoryName: string }
  & Partial<Record<Exclude<keyof MillFigures, 'factoryName' | 'workValue'>, { workDate: string, value?: Figure }[]>>

export const getMillTrends = (params: Days) =>
  apiGet<MillTrend[]>({ url: 'mesmultidata/output/{jobType}/production/listAnalysis', params })

// Their months

/** What a mill has spun, in kilograms: altogether, and on a day for each 10,000 spindles. */
interface MillSpinning {
  output?: Figure
  perSpindles?: Figure
}

export interface ParkMonth {
  /** By the code of the mill. */
  mills: Record<string, MillSpinning>
  days: { workDate: string, mills: Record<string, MillSpinning> }[]
}

interface MillTons { output?: Figure, dayOutPut?: Figure }

const kg = (tons: Figure | undefined) => tons == null ? null : Number(tons) * 1000
const inKg = ({ output, dayOutPut }: MillTons): MillSpinning => ({ output: kg(output), perSpindles: kg(dayOutPut) })

export async function getParkMonth(params: { yearMonth: string }): Promise<ParkMonth> {
  const { factoryOutputStat, details } = await apiGet<{
    factoryOutputStat?: (MillTons & { factoryCode: string })[]
    /** By the day of the month, then by the code of the mill. */
    details?: Record<string, Record<string, MillTons>>
  } | null>({ url: 'mesmultidata/output/{jobType}/month/get', params }) ?? {}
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
    (await apiGet<{ workDate: string, doptts?: Figure, posCount?: Figure, output?: Figure }[]>({
      url: 'mesmultidata/output/outPutDopttsList',
      params,
    })) ?? []
  ).map(({ workDate, doptts, posCount, output }) => ({ workDate, perSpindles: kg(doptts), spindles: posCount, output: kg(output) }))
