import { computed } from 'vue'
import { sortRows, useTabs, useLoad } from '@/kit'
import { toMachinePickerOptions } from '@/kit/pickers'
import { getFrames, type Frame } from '../api'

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
    {
      // The frame with the lowest number is selected at first, whatever the order. So a change of the order doesn't
      // change the selected frame.
      initial: () => order() && sortRows(load.data, [{ key: 'machineNo', sort: 'machine' }], { column: 'machineNo', direction: 'asc' })[0]?.machineCode,
      of: () => JSON.stringify(key()),
      source: load,
    },
  )
  return {
    load,
    choice,
    get chosen(): Frame | undefined { return frames.value.find(({ machineCode }) => machineCode === choice.selected) },
  }
}
