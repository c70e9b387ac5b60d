import { useViewer, type MaintenanceTask } from '@/features/repair'
import type { Column, Selection } from '@/kit'
import { leaderColumns } from './columns'

/** The columns of completed tasks that a section chief rechecks: the fault, and the duration of the repair. */
export function useRecheckColumns(selection?: Selection<MaintenanceTask>): Column<MaintenanceTask>[] {
  const col = leaderColumns({ trade: useViewer().electric ? 'electrician' : 'mechanic', selection })
  return [
    ...col.machine(), col.description(), col.reportTime(),
    { ...col.grabTime(), joins: true }, { ...col.doneTime(), sort: true, joins: false },
  ]
}
