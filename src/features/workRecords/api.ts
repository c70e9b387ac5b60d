import { apiGet, apiPost, listOf, path, record, text, textOrEmpty, type Read } from '@/core'

/** A record of the work that was done at some machines in a shift. All values are texts from the back end. */
const readWorkRecord = record({
  dateDisplay: text,
  workProcedureName: text,
  machineNos: text,
  description: text,
  shiftPeriod: text,
  recorderName: text,
  recordTimeDisplay: text,
})
export type WorkRecord = Read<typeof readWorkRecord>

export const getWorkRecords = (params: { yearMonth: string }) =>
  apiGet({ url: 'mesmultidata/dailyWorkRecord/{jobType}/list', params }, listOf(readWorkRecord))

export interface NewRecord {
  workProcedureId: string
  machineNos: string[]
  description: string
  /** The start of the shift in which the work was done. */
  planStartTimeX: string
}

export const saveWorkRecord = (data: NewRecord) => apiPost({ url: 'mesmultidata/dailyWorkRecord/save', data })

/** Returns one number for each record that equals the new one, so that the caller can count them. Records have no ids. */
export async function findEqualRecords({ planStartTimeX, machineNos, description }: NewRecord, recorder: string | undefined) {
  const records = await getWorkRecords({ yearMonth: planStartTimeX.slice(0, 7) }) ?? []
  return records
    .filter(record => record.recorderName === recorder
      && record.machineNos?.split('、').join() === machineNos.join() && record.description === description)
    .map((_, place) => place)
}

const readMachine = record({
  machineId: textOrEmpty,
  machineNo: text,
  machineName: text,
})

export const getMachines = (process: string) => apiGet(path`mesmultidata/AppMachines/wProcedureMachinelist/${process}`, listOf(readMachine))
