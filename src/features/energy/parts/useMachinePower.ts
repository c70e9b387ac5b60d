import { watch } from 'vue'
import { sortRows, useLoad, useSelection, useTableSort, type Column } from '@/kit'
import { tab, t } from '@/texts'
import { getMachinePower, type MachinePower } from '../api'

interface Options {
  key: () => Parameters<typeof getMachinePower>[0] | null | ''
  columns: readonly Column<MachinePower>[]
  order: string
  compare: (machines: { machineNos: string, allMachineNos: string }) => void
}

/**
 * A table with the energy used by each machine in a shift. The user ticks up to four machines, then compares them by
 * a tap on a row or on the button below.
 */
export function useMachinePower({ key, columns, order, compare }: Options) {
  const load = useLoad({ key, load: getMachinePower, empty: [] })
  const sort = useTableSort({ order })
  const ticked = useSelection(() => load.data, { rowKey: 'machineNo', most: 4 })
  watch(() => JSON.stringify(key()), ticked.clear)

  const [machine, ...figures] = columns
  const namesOf = (machines: readonly MachinePower[]) => sortRows(machines, columns, sort).map(({ machineNo }) => machineNo).join()
  const tap = () => compare({ machineNos: namesOf(ticked.rows), allMachineNos: namesOf(load.data) })

  return {
    table: {
      load,
      sort,
      columns: [{ ...machine!, ...ticked.boxes }, ...figures.map(column => ({ ...column, tap, tappable: ticked.has }))],
    },
    actions: () => (ticked.rows.length ? [{ text: tab(t('power_analysis.title'), ticked.rows.length), tap, main: true }] : []),
  }
}
