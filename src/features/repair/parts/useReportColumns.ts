import type { Column, Selection } from '@/kit'
import { t } from '@/texts'
import { reportLabels, type MaintenanceTask } from '../model'
import { taskColumns } from './columns'
import { useViewer } from './viewer'

interface Options {
  /** The title of the machine column */
  machine?: string
  /** The reports that the user can select */
  selection?: Selection<MaintenanceTask>
}

/** The columns of the user's own reports. They come in pages, so they can't be sorted in the app. */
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
