import { apiGet, byName, dateOnly, flag, formatDateTime, listOf, number, record, seriesOf, text, textOrEmpty, time, type Read, type Reader } from '@/core'
import { withMill, type Series } from '@/kit'

type Mill = { factoryCode?: string }
/** Parameters that select a process. Requests about winding have addresses of their own and need no id. */
type OfProcess = Mill & { workProcedureId?: string }

const qualityUrl = (name: string) => `mesmultidata/quality/{jobType}/${name}`

/** The quality figures of a machine, from its sensors and the laboratory. `figures.ts` lists their names. */
export interface MachineFigures { machineName?: string, machineNo?: string, [figure: string]: string | number | undefined }

const readFigure: Reader<string | number | undefined> = sent => number(sent) ?? text(sent)
const readFigures = byName(readFigure)

function readMachineFigures(sent: unknown): MachineFigures | undefined {
  const machine = record({ machineName: text, machineNo: text })(sent)
  return machine && { ...readFigures(sent), machineName: machine.machineName, machineNo: machine.machineNo }
}

/** The place that asks for figures, as the back end counts it: a home card or the page behind it. */
export const askedBy = { card: 0, page: 1 } as const

export const getMachineFigures = (params: OfProcess & { workStartTime: string, type: number }) =>
  apiGet({
    url: qualityUrl(params.workProcedureId ? 'procedureQualityData' : 'qualityData'),
    params: withMill(params),
  }, listOf(readMachineFigures))

type Compared = OfProcess & { startDate: string, endDate: string, machineNos: readonly string[] }

const readTrends = record({
  xaxisData: listOf(text),
  itemList: listOf(record({ type: textOrEmpty, machineNo: text, dataList: seriesOf(number) })),
})

/** Returns the lines of all quality charts. `chart` names the chart that a line belongs to. */
export async function getTrends(params: Compared): Promise<(Series & { chart: string })[]> {
  const url = qualityUrl(params.workProcedureId ? 'procedureQualityTrend' : 'qualityTrend')
  const { xaxisData = [], itemList = [] } = await apiGet({
    url, params: { ...withMill(params), workProcedureId: params.workProcedureId ?? '' },
  }, readTrends) ?? {}
  const days = xaxisData.map(day => dayFrom(params.startDate, day))
  return itemList.map(({ type, machineNo = '', dataList }) =>
    ({ chart: type, name: machineNo, points: days.map((at, place) => ({ at, value: dataList?.[place] })) }))
}

/** Completes a day without a year or month: "06月17日" and "17日" become "2025-06-17", the first such day from `first` on. */
export function dayFrom(first: string, day: string) {
  const known = dateOnly(day) ?? ''
  const end = (known.match(/\d+/g) ?? []).map(part => part.padStart(2, '0')).join('-')
  const [year, month, date] = first.split('-').map(Number) as [number, number, number]
  for (let later = 0; later < 366; later++) {
    const text = formatDateTime(new Date(year, month - 1, date + later), 'yyyy-MM-dd')
    if (text.endsWith(end)) return text
  }
  return known
}

type OfWinder = Mill & { machineNo: string, workStartTime: string }

/** One kind of yarn defect in a shift: `abs` is the number of defects, `value` the number per 100 km of yarn. */
const readAlarmItem = record({
  name: text,
  abs: number,
  value: number,
})
export type AlarmItem = Read<typeof readAlarmItem>

export const getAlarmItems = ({ field, ...params }: OfWinder & { field: string }) =>
  apiGet({ url: qualityUrl('qualityMachineNoDetails'), params: { ...params, type: field === 'YF' ? 1 : 2 } }, listOf(readAlarmItem))

const readAbnormalSpindle = record({
  machineName: text,
  exceptionDing: text,
  times: number,
})
export type AbnormalSpindle = Read<typeof readAbnormalSpindle>

export const getAbnormalSpindles = (params: OfWinder) => apiGet({ url: qualityUrl('exceptionDingDetail'), params }, listOf(readAbnormalSpindle))

/** A laboratory test. The names of its figures depend on the kind of test. */
export interface LabTest {
  beginTime?: string
  variety?: string
  machineNo?: string
  /** Whether the measured value misses the mill's standard. */
  isWarning?: boolean
  [figure: string]: string | number | boolean | undefined
}

function readLabTest(sent: unknown): LabTest | undefined {
  const test = record({ beginTime: time, variety: text, machineNo: text, isWarning: flag })(sent)
  if (!test) return undefined
  const { beginTime, variety, machineNo, isWarning } = test
  return { ...readFigures(sent), beginTime, variety, machineNo, isWarning }
}

export const getLabTests = (params: Mill & { startTime: string, endTime: string, processCode: string, reportType: string }) =>
  apiGet({ url: 'mesmultidata/quality/report/data', params }, listOf(readLabTest))
