import { apiGet, rowsOf, type Rows } from '@/core'
import type { ShiftParams } from '@/kit'
import { groupMachines, type ProcessMachines } from './model'

/** The machines that the user tends in a shift, by work process. */
export async function getGrandstand({ planStartTimeX }: ShiftParams) {
  return groupMachines(rowsOf(await apiGet<Rows<ProcessMachines>>({
    url: 'mesmultidata/worktable/machines',
    params: { workStartTime: planStartTimeX },
  })))
}
