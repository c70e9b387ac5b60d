import { apiGet, fileIds, pageOf, record } from '@/core'
import type { Fault } from './FaultFields.vue'

/** Checks whether the user's report of a fault was stored. The ids of its photos are unique to it. */
export async function isFaultReported({ faultFiles }: Pick<Fault, 'faultFiles'>) {
  const { records } = await apiGet({
    url: 'admin/mesMaintenanceTask/page',
    params: { current: 1, size: 10, taskClass: 1 },
  }, pageOf(record({ faultFiles: fileIds })))
  return records.some(task => task.faultFiles === faultFiles)
}
