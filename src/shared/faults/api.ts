import { apiGet, contentOf, fileIds, idAsSent, orElse, pageOf, path, record, type Id } from '@/core'
import { isAmongFiles } from '@/kit'
import type { Fault } from './FaultFields.vue'

const readReport = record({ taskId: orElse(idAsSent, ''), faultFiles: fileIds })

const getFiles = async (taskId: Id) => (await apiGet(path`admin/mesMaintenanceTask/${taskId}`, contentOf(readReport)))?.faultFiles

/**
 * Checks whether the user's report of a fault was stored, by the ids of its photos. If a list lacks them, each report is
 * loaded.
 */
export async function isFaultReported({ faultFiles }: Pick<Fault, 'faultFiles'>) {
  const { records } = await apiGet({
    url: 'admin/mesMaintenanceTask/page',
    params: { current: 1, size: 10, taskClass: 1 },
  }, pageOf(readReport))
  return isAmongFiles(faultFiles, records.map(report => report.faultFiles || getFiles(report.taskId)))
}
