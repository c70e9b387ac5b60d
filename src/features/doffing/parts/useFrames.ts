import { computed } from 'vue'
import { sortRows, useTabs, useLoad } from '@/kit'
import { toMachinePickerOptions } from '@/kit/pickers'
import { getFrames, paramsOf } from '../api'

type Order = 'machineNo' | 'desc' | 'asc'

/** The frames of a shift, sorted by number or output, and the selected one. */
export function useFrames(key: () => { workStartTime: string, factoryCode?: string } | null | '', order: () => Order | null = () => null) {
  const load = useLoad({ key, load: getFrames, empty: [] })
  const frames = computed(() => {
    const by = order()
    const column = by === 'machineNo' ? { key: by, sort: 'machine' as const } : { key: 'prdValue', sort: true }
    return sortRows(load.data, [column], { column: column.key, direction: by === 'machineNo' ? 'asc' : by })
  })
  const choice = useTabs(
    () => toMachinePickerOptions(frames.value, { getValue: ({ machineCode }) => machineCode, getLabel: ({ machineNo }) => machineNo }),
    // The first frame of a new list is selected, and stays selected in any other order.
    { of: () => JSON.stringify(key()), source: load, stays: true },
  )
  return {
    load,
    choice,
    /** The parameters of requests for the selected frame. */
    get params() {
      const chosen = load.data.find(({ machineCode }) => machineCode === choice.selected)
      return chosen && paramsOf(chosen)
    },
  }
}
