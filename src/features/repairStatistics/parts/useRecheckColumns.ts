import { useViewer, type MaintenanceTask } from '@/features/repair'
import type { Column, Selection } from '@/kit'
import { leaderColumns } from './columns'

/** Mended tasks as a foreman looks at them: what was broken, and how soon it was mended. */
export function useRecheckColumns(selection?: Selection<MaintenanceTask>): Column<MaintenanceTask>[] {
  const col = leaderColumns({ trade: useViewer().electric ? 'electrician' : 'mechanic', selection })
  return [
    col.machine(), col.process(), col.description(), col.reportTime(),
    { ...col.grabTime(), joins: true }, { ...col.doneTime(), sort: true, joins: false },
  ]
}
