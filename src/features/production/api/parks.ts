import { apiGet, byName, dayFrom, listOf, number, orElse, record, text, textOrEmpty, type Read } from '@/core'

// The figures of the mills of a park, side by side

/** The output of a work process on one day in each mill, in tons. Also used for the yarn put into stock. */
const readParkProcess = record({
  processName: textOrEmpty,
  processDesc: text,
  factoryOutputs: listOf(record({ factoryCode: textOrEmpty, output: number })),
})
export type ParkProcess = Read<typeof readParkProcess>

export const getParkDay = async (params: { workStartTime: string }) =>
  (await apiGet({ url: 'mesmultidata/output/{jobType}/day/get', params }, record({ processOutputs: listOf(readParkProcess) })))?.processOutputs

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

/** Returns a reader for the figures of a mill on the days from `first` on. The days may lack the year and the month. */
function readMillTrend(first: string) {
  const days = listOf(record({ workDate: orElse(dayFrom(first), ''), value: number }))
  return record({
    factoryName: textOrEmpty,
    proValue: days,
    dayProValue: days,
    electricValue: days,
    downGradeProValue: days,
    qualityScore: days,
  })
}
export type MillTrend = Read<ReturnType<typeof readMillTrend>>

export const getMillTrends = (params: Days) =>
  apiGet({ url: 'mesmultidata/output/{jobType}/production/listAnalysis', params }, listOf(readMillTrend(params.startDate)))

// The yarn spun by the mills in a month

/** The yarn that a mill has spun, in tons: in total, and per day and 10,000 spindles. */
const readMillSpinning = record({ output: number, dayOutPut: number })

const readParkMonth = record({
  factoryOutputStat: listOf(record({ ...readMillSpinning.fields, factoryCode: textOrEmpty })),
  /** Keyed by the day of the month, then by the code of the mill */
  details: byName(byName(readMillSpinning)),
})

export async function getParkMonth(params: { yearMonth: string }) {
  const { factoryOutputStat: mills = [], details = {} } = await apiGet({ url: 'mesmultidata/output/{jobType}/month/get', params }, readParkMonth) ?? {}
  const readDay = orElse(dayFrom(`${params.yearMonth}-01`), '')
  const days = Object.entries(details).map(([day, mills]) => ({ workDate: readDay(day), mills }))
  return { mills, days }
}
export type ParkDay = Awaited<ReturnType<typeof getParkMonth>>['days'][number]

/** The yarn spun by a mill on one day, in tons. `doptts` is the output per 10,000 spindles, `posCount` the number of spindles. */
const readMillDay = (yearMonth: string) =>
  record({ workDate: orElse(dayFrom(`${yearMonth}-01`), ''), doptts: number, posCount: number, output: number })
export type MillDay = Read<ReturnType<typeof readMillDay>>

export const getMillMonth = (params: { factoryCode?: string, yearMonth: string }) =>
  apiGet({ url: 'mesmultidata/output/outPutDopttsList', params }, listOf(readMillDay(params.yearMonth)))
