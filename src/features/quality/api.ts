import { apiGet, byName, dayFrom, flag, listOf, number, record, seriesOf, text, textOrEmpty, time, type Read, type Reader } from '@/core'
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

/** Returns a reader for the lines of all charts. Their days may lack the year and the month. */
const readTrends = (startDate: string) => record({
  xaxisData: seriesOf(dayFrom(startDate)),
  itemList: listOf(record({ type: textOrEmpty, machineNo: text, dataList: seriesOf(number) })),
})

/** Returns the lines of all quality charts. `chart` names the chart that a line belongs to. */
export async function getTrends(params: Compared): Promise<(Series & { chart: string })[]> {
  const url = qualityUrl(params.workProcedureId ? 'procedureQualityTrend' : 'qualityTrend')
  const { xaxisData: days = [], itemList = [] } = await apiGet({
    url, params: { ...withMill(params), workProcedureId: params.workProcedureId ?? '' },
  }, readTrends(params.startDate)) ?? {}
  return itemList.map(({ type, machineNo = '', dataList }) =>
    ({ chart: type, name: machineNo, points: days.map((at = '', place) => ({ at, value: dataList?.[place] })) }))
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
