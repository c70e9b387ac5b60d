import { apiGet } from '@/core'
import type { Series } from '@/kit'

type Mill = { factoryCode?: string }
/** Winding has requests of its own. Other processes are requested by their id. */
type OfProcess = Mill & { workProcedureId?: string }

const quality = (name: string) => `mesmultidata/quality/{jobType}/${name}`

/** Quality figures of a machine from its sensors and the laboratory. Their names stand in `figures.ts`. */
export interface MachineFigures { machineName?: string, machineNo?: string, [figure: string]: string | number | null | undefined }

export const getMachineFigures = (params: OfProcess & { workStartTime: string }) =>
  apiGet<MachineFigures[]>({
    url: quality(params.workProcedureId ? 'procedureQualityData' : 'qualityData'),
    params: { ...params, type: 1 },
  })

type Compared = OfProcess & { startDate: string, endDate: string, machineNos: readonly string[] }

/** The lines of all charts. `chart` names the chart of a line. */
export async function getTrends(params: Compared): Promise<(Series & { chart: string })[]> {
  const { xaxisData, itemList } = await apiGet<{
    xaxisData?: string[] | null
    itemList?: { type: string, machineNo?: string, dataList?: (number | null)[] | null }[] | null
  } | null>({ url: quality(params.workProcedureId ? 'procedureQualityTrend' : 'qualityTrend'), params }) ?? {}
  const days = (xaxisData ?? []).map(day => dayFrom(params.startDate, day))
  return (itemList ?? []).map(({ type, machineNo = '', dataList }) =>
    ({ chart: type, name: machineNo, points: days.map((at, place) => ({ at, value: dataList?.[place] })) }))
}

/** Completes "06月17日" to "2025-06-17": the first such day from `first` on. */
function dayFrom(first: string, day: string) {
  const monthAndDay = (day.match(/\d+/g) ?? []).slice(-2).map(part => part.padStart(2, '0')).join('-')
  return `${Number(first.slice(0, 4)) + Number(monthAndDay < first.slice(5, 10))}-${monthAndDay}`
}

type OfWinder = Mill & { machineNo: string, workStartTime: string }

/** A kind of yarn defect in a shift: its number, and the number per 100 km. */
export interface AlarmItem { name?: string, abs?: number, value?: number }

export const getAlarmItems = ({ field, ...params }: OfWinder & { field: string }) =>
  apiGet<AlarmItem[]>({ url: quality('qualityMachineNoDetails'), params: { ...params, type: field === 'YF' ? 1 : 2 } })

export interface AbnormalSpindle { machineName?: string, exceptionDing?: string | number, times?: number }

export const getAbnormalSpindles = (params: OfWinder) => apiGet<AbnormalSpindle[]>({ url: quality('exceptionDingDetail'), params })

/** A laboratory test. Its figures depend on the report. */
export interface LabTest {
  beginTime?: string
  variety?: string
  machineNo?: string
  /** Whether the main figure is outside the mill's standard. */
  isWarning?: boolean
  [figure: string]: string | number | boolean | null | undefined
}

export const getLabTests = (params: Mill & { startTime: string, endTime: string, processCode: string, reportType: string }) =>
  apiGet<LabTest[]>({ url: 'mesmultidata/quality/report/data', params })
