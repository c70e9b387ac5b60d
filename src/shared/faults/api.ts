import { apiGet } from '@/core'
import type { Page } from '@/kit'
import type { Fault } from './FaultFields.vue'

/** Whether the user's report of a fault has arrived. Its photos are in no other report. */
export async function isFaultReported({ faultFiles }: Pick<Fault, 'faultFiles'>) {
  const { records } = await apiGet<Page<Partial<Fault>>>({
    url: 'admin/mesMaintenanceTask/page',
    params: { current: 1, size: 10, taskClass: 1 },
  })
  return records.some(task => task.faultFiles === faultFiles)
}
