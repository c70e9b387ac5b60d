import { apiGet } from '@/core'
import type { ShiftParams } from '@/kit'
import { groupMachines, type ProcessMachines } from './model'

/** The machines that the user tends in a shift, by work process. */
export async function getGrandstand({ planStartTimeX }: ShiftParams) {
  const reply = await apiGet<ProcessMachines[] | { data?: ProcessMachines[] } | null>({
    url: 'mesmultidata/worktable/machines',
    params: { workStartTime: planStartTimeX },
  })
  return groupMachines((Array.isArray(reply) ? reply : reply?.data) ?? [])
}
