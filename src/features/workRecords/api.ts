import { apiGet, apiPost, listOf, path, record, text, type Read } from '@/core'
import { agreesWith } from '@/kit'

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

/**
 * Finds the user's records that equal a new one. Returns their numbers, 0, 1 and so on, since records have no ids. The
 * machines aren't compared: the list has them as one text, whose form depends on the back end.
 */
export async function findEqualRecords({ planStartTimeX, description }: NewRecord, recorder: string | undefined) {
  const records = await getWorkRecords({ yearMonth: planStartTimeX.slice(0, 7) }) ?? []
  return records.filter(agreesWith({ recorderName: recorder, description })).map((_, place) => place)
}

const readMachine = record({
  machineId: text,
  machineCode: text,
  machineNo: text,
  machineName: text,
})

export const getMachines = (process: string) => apiGet(path`mesmultidata/AppMachines/wProcedureMachinelist/${process}`, listOf(readMachine))
