import type { Column, Selection } from '@/kit'
import { t } from '@/texts'
import { reportLabels, type MaintenanceTask } from '../model'
import { taskColumns } from './columns'
import { useViewer } from './viewer'

interface Options {
  /** The title of the column with the machines */
  machine?: string
  /** Puts check boxes before the machines, so that the user can select reports */
  selection?: Selection<MaintenanceTask>
}

/**
 * The columns for the faults that the user has reported. The back end sends the reports page by page, so the app
 * can't sort them.
 */
export function useReportColumns({ machine, selection }: Options = {}): Column<MaintenanceTask>[] {
  const col = taskColumns(useViewer({ electric: false }), { selection })
  const columns: Column<MaintenanceTask>[] = [
    ...col.machine(machine, { owner: false, always: 'process' }),
    col.description(),
    col.reportTime(),
    col.grabTime(),
    col.worker(),
    { key: 'status', title: t('repair_module.status'), badge: reportLabels, stays: true },
  ]
  return columns.map(column => ({ ...column, sort: undefined }))
}
