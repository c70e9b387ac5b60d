import { number, record, text, textOrEmpty, time, type Read } from '@/core'
import { readAllocationRow } from './allocation'

/** A person who is at machines in a shift, with all of these machines. */
export const readPostedPerson = record({
  ...readAllocationRow.fields,
  jobNumber: textOrEmpty,
  userName: textOrEmpty,
  machineNoList: text,
  machineCodeList: text,
  machineNameList: text,
  /** The ids of the person's bindings to machines, joined by commas. */
  itemIds: text,
  jobCatelog: text,
  hasSwap: text,
})
export type PostedPerson = Read<typeof readPostedPerson>

export const hasReplacements = ({ hasSwap }: PostedPerson) => ['true', '1'].includes(String(hasSwap))

/** A replacement: during a shift, one person takes over the machines of another. */
export const readReplacement = record({
  id: text,
  createTime: time,
  recordDate: text,
  process: text,
  shift: text,
  employeeName: text,
  onDutyStartTime: time,
  onDutyEndTime: time,
  onPostCoefficient: text,
  replacementEmployeeName: text,
  replacementStartTime: time,
  replacementEndTime: time,
  machineCount: number,
  machineNumberList: text,
})
export type Replacement = Read<typeof readReplacement>

/** The number of machines that a replacement is about. Some back ends send the number, others only a list of machines. */
export const machinesOf = ({ machineCount, machineNumberList }: Replacement): number | undefined =>
  (machineCount ?? machineNumberList?.split(/[;,]/).filter(machine => machine.trim()).length) || undefined
