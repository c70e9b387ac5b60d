/*
 * Loads the machines that a repair worker looks after and describes their table. `useOwnMachines`
 * ties the request to the shift and the limit, and returns the load together with the columns and
 * the function that opens a machine's spindle history. The column of abnormal spindles calls that
 * same function.
 */
import { displayValue, useAppFacade } from '@/core'
import { spindleHistoryOf } from '@/features/breaks'
import { spindleHistory } from '@/features/breaks/routes'
import { useLoad, type Column, type ShiftPeriod } from '@/kit'
import { t } from '@/texts'
import { getOwnMachines, type OwnMachine } from '../api'

/** The efficiency of a machine, limited to 0 to 100. Undefined in a shift that hasn't begun. */
const percent = (value: OwnMachine['avgEfficiency']) => value === undefined ? undefined : Math.min(100, Math.max(0, value))
const count = (key: 'taskCount' | 'todoTaskCount', title: string): Column<OwnMachine> => ({
  key,
  title,
  // A count that the reply leaves out is taken as 0.
  value: machine => machine[key] ?? 0,
  sort: true,
})

export const efficiencyOf = ({ avgEfficiency }: OwnMachine) => displayValue(percent(avgEfficiency), { suffix: '%' })

/** The machines that a repair worker looks after in a shift. `limit` keeps only those that need the most attention. */
export function useOwnMachines(shift: ShiftPeriod, limit?: number) {
  const { navigateTo } = useAppFacade()
  const load = useLoad({
    // The key doubles as the argument of `getOwnMachines`, so it carries the limit besides the
    // times of the shift. It is falsy while the shift has no parameters.
    key: () => shift.params && { ...shift.params, limit },
    load: getOwnMachines,
    empty: { machines: [], from: undefined, to: undefined },
  })

  // The period is read at the moment of the tap, so it belongs to the data loaded by then. If the
  // reply named no start, the selected shift takes its place.
  const openSpindles = (machine: OwnMachine) =>
    navigateTo(spindleHistory, spindleHistoryOf(machine, load.data.from || shift.selected, load.data.to))

  const columns: Column<OwnMachine>[] = [
    { key: 'machineNum', title: t('my_watch_machine_module.machine'), sort: 'machine' },
    {
      key: 'avgEfficiency',
      title: t('my_watch_machine_module.runEfficiency'),
      // Both the value and the displayed text pass through `percent`: 104 becomes 100 in either,
      // and -3 becomes 0.
      value: ({ avgEfficiency }) => percent(avgEfficiency),
      format: efficiencyOf,
      sort: true,
    },
    count('taskCount', t('my_watch_machine_module.taskTotal')),
    count('todoTaskCount', t('my_watch_machine_module.todoTask')),
    {
      key: 'abnormalIngotCount',
      title: t('my_watch_machine_module.abnormalIngot'),
      value: ({ abnormalIngotCount }) => abnormalIngotCount ?? 0,
      sort: true,
      tap: openSpindles,
      // Zero and a missing count both give false, so only machines with abnormal spindles lead to
      // the history.
      tappable: ({ abnormalIngotCount }) => !!abnormalIngotCount,
    },
  ]
  return { load, openSpindles, columns }
}
