import { apiGet, apiPost, path } from '@/core'

/** What somebody has done on a half day, in the back end's own words. */
export interface WorkRecord {
  id: string
  dateDisplay?: string
  workProcedureName?: string
  machineNos?: string
  description?: string
  planStartTimeX?: string
  shiftPeriod?: string
  recorderCode?: string
  recorderName?: string
  recordTime?: string
  recordTimeDisplay?: string
}

export const getWorkRecords = (params: { yearMonth: string }) =>
  apiGet<WorkRecord[]>({ url: 'mesmultidata/dailyWorkRecord/{jobType}/list', params })

export interface NewRecord {
  workProcedureId: string
  machineNos: string[]
  description: string
  /** The start of the half day on which it was done. */
  planStartTimeX: string
}

export const saveWorkRecord = (data: NewRecord) => apiPost({ url: 'mesmultidata/dailyWorkRecord/save', data })

export async function findEqualRecords({ planStartTimeX, machineNos, description }: NewRecord, recorder: string | undefined) {
  const records = await getWorkRecords({ yearMonth: planStartTimeX.slice(0, 7) }) ?? []
  return records
    .filter(record => record.recorderCode === recorder && record.planStartTimeX === planStartTimeX
      && record.machineNos?.split('、').join() === machineNos.join() && record.description === description)
    .map(({ id }) => id)
}

interface Machine {
  machineId: string
  machineNo?: string | null
  machineName?: string | null
}

export const getMachines = (process: string) => apiGet<Machine[]>(path`mesmultidata/AppMachines/wProcedureMachinelist/${process}`)
