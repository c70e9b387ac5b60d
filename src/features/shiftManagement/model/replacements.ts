import { number, record, text, textOrEmpty, type Read } from '@/core'
import { readAllocationRow } from './allocation'

/** A person with all machines of a shift. */
export const readPostedPerson = record({
  ...readAllocationRow.fields,
  jobNumber: textOrEmpty,
  userName: textOrEmpty,
  machineNoList: text,
  machineCodeList: text,
  machineNameList: text,
  /** Ids of the bindings, separated by commas. */
  itemIds: text,
  jobCatelog: text,
  hasSwap: text,
})
export type PostedPerson = Read<typeof readPostedPerson>

export const hasReplacements = ({ hasSwap }: PostedPerson) => ['true', '1'].includes(String(hasSwap))

/** A replacement in the middle of a shift. */
export const readReplacement = record({
  id: text,
  createTime: text,
  recordDate: text,
  process: text,
  shift: text,
  employeeName: text,
  onDutyStartTime: text,
  onDutyEndTime: text,
  onPostCoefficient: text,
  replacementEmployeeName: text,
  replacementStartTime: text,
  replacementEndTime: text,
  machineCount: number,
  machineNumberList: text,
})
export type Replacement = Read<typeof readReplacement>

/** The number of machines in a replacement, from the count or the list. */
export const machinesOf = ({ machineCount, machineNumberList }: Replacement): number | undefined =>
  (machineCount ?? machineNumberList?.split(/[;,]/).filter(machine => machine.trim()).length) || undefined
