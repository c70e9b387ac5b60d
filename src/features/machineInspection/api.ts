import { apiGet, apiPost, apiPut, path } from '@/core'
import type { Fault } from '@/shared/faults'
import type { Checklist, Inspection, Item } from './model'

const url = (name: string) => `mesmultidata/machineInspection/{jobType}/${name}`

type Day = { workDate: string, workProcedureId?: string }

interface InspectionStats {
  avgDurationInMinutes?: number | string | null
  totalCount?: number
  notStartedCount?: number
  inspectingCount?: number
  inspectedCount?: number
  list?: Inspection[] | null
}

export const getStats = (params: Day) => apiGet<InspectionStats>({ url: url('inspectionStats'), params })

/** All of a day, or what somebody has finished on it. */
export const getInspections = (params: Day & { completeWorkCode?: string }) =>
  apiGet<Inspection[]>({ url: url('detailList'), params: { ...params, statusList: params.completeWorkCode && '2' } })

export const getChecklist = (id: string) => apiGet<Checklist | null>(url(path`detail/${id}`))

export const getChecklistOf = (params: Day & { machineNo: string }) =>
  apiGet<Checklist | null>({ url: url('detailByMachineNoAndDate'), params })

export interface RankedInspector { rank: number, workCode: string, name: string, completedCount: number }

export const getRanking = (params: Day) => apiGet<RankedInspector[]>({ url: url('rank'), params })

// What an inspector does. No answer tells whether it has arrived: the inspection does

export const start = ({ id }: Inspection) => apiPut({ url: url(path`start/${id}`) })

export async function isStarted({ id, planDate }: Inspection) {
  const all = await getInspections({ workDate: planDate!.slice(0, 10) })
  return all.some(one => one.id === id && one.status !== '0')
}

interface Ticks { id: string, itemList: readonly Item[] }

export const save = (ticks: Ticks) => apiPut({ url: url('save'), data: ticks })
export const finish = (ticks: Ticks) => apiPut({ url: url('submit'), data: ticks })

export async function isSaved({ id, itemList }: Ticks) {
  const items = (await getChecklist(id))?.itemList ?? []
  return itemList.every(item => items.some(one => one.itemCode === item.itemCode && one.checkResult === item.checkResult))
}
export const isFinished = async ({ id }: Ticks) => !!(await getChecklist(id))?.endTime

interface ItemFault extends Fault { inspection: Checklist, itemCode: string }

export const reportItem = ({ inspection, ...fault }: ItemFault) => apiPost({
  url: url('saveRepairReport'),
  data: {
    planId: inspection.id,
    machineId: inspection.machineId || null,
    machineName: inspection.machineName || null,
    machineNo: inspection.machineNo || null,
    machineCode: inspection.machineCode || null,
    ...fault,
  },
})
export const isReported = async ({ inspection, itemCode }: ItemFault) =>
  !!(await getChecklist(inspection.id))?.itemList?.find(item => item.itemCode === itemCode)?.repairReportId
