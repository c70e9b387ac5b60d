import type { Column, Selection } from '@/kit'
import { t } from '@/texts'
import { reportLabels, type MaintenanceTask } from '../model'
import { taskColumns } from './columns'
import { useViewer } from './viewer'

interface Options {
  /** How the machine's column is called. */
  machine?: string
  /** The reports that the user can tick. */
  selection?: Selection<MaintenanceTask>
}

/** The columns of what a user has reported himself. It comes in pages, so only the back end could sort it. */
export function useReportColumns({ machine, selection }: Options = {}): Column<MaintenanceTask>[] {
  const col = taskColumns(useViewer({ electric: 'never' }), { selection })
  const columns: Column<MaintenanceTask>[] = [
    col.machine(machine, { owner: false }),
    col.process({ show: true }),
    col.description(),
    col.reportTime(),
    col.grabTime(),
    col.worker(),
    { key: 'status', title: t('repair_module.status'), badge: reportLabels, stays: true },
  ]
  return columns.map(column => ({ ...column, sort: undefined }))
}
