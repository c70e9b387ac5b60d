import type { AllocationRow } from './allocation'

/** A person with all machines of a shift. */
export interface PostedPerson extends AllocationRow {
  jobNumber: string
  userName: string
  machineNoList?: string | null
  machineCodeList?: string | null
  machineNameList?: string | null
  /** Ids of the bindings, separated by commas. */
  itemIds?: string | null
  jobCatelog?: string | null
  hasSwap?: boolean | number | string | null
}

export const hasReplacements = ({ hasSwap }: PostedPerson) => ['true', '1'].includes(String(hasSwap))

/** A replacement in the middle of a shift. */
export interface Replacement {
  id?: string | number | null
  createTime?: string | null
  recordDate?: string | null
  process?: string | null
  shift?: string | null
  employeeName?: string | null
  onDutyStartTime?: string | null
  onDutyEndTime?: string | null
  onPostCoefficient?: string | number | null
  replacementEmployeeName?: string | null
  replacementStartTime?: string | null
  replacementEndTime?: string | null
  machineCount?: string | number | null
  machineNumberList?: string | null
}

/** The number of machines in a replacement, from the count or the list. */
export function machinesOf({ machineCount, machineNumberList }: Replacement): string | number | undefined {
  const count =
    machineCount == null || machineCount === '' ? machineNumberList?.split(/[;,]/).filter(number => number.trim()).length : machineCount
  return count || undefined
}
