import { computed } from 'vue'
import { sortRows, useTabs, useLoad, type MillChoice, type ShiftPeriod } from '@/kit'
import { toMachinePickerOptions } from '@/kit/pickers'
import { getFrames, paramsOf } from '../api'

type Order = 'machineNo' | 'desc' | 'asc'

interface Options {
  /** The mill whose frames are shown. Default: the user's own. */
  mill?: MillChoice
  order?: () => Order | null
  /** The number of the frame for which the page was opened. Default: the first one. */
  asked?: string
}

/** The frames of a shift, sorted by number or output, and the selected one. */
export function useFrames(shift: ShiftPeriod, { mill, order = () => null, asked }: Options = {}) {
  const key = () => mill?.params !== null && shift.selected && { workStartTime: shift.selected, ...mill?.params }
  const load = useLoad({ key, load: getFrames, empty: [] })
  const frames = computed(() => {
    const by = order()
    const column = by === 'machineNo' ? { key: by, sort: 'machine' as const } : { key: 'prdValue', sort: true }
    return sortRows(load.data, [column], { column: column.key, direction: by === 'machineNo' ? 'asc' : by })
  })
  const choice = useTabs(
    () => toMachinePickerOptions(frames.value, { getValue: ({ machineCode }) => machineCode, getLabel: ({ machineNo }) => machineNo }),
    // The first frame of a new list is selected, and stays selected in any other order.
    {
      of: () => JSON.stringify(key()), source: load, stays: true,
      initial: () => load.data.find(({ machineNo }) => machineNo === asked)?.machineCode,
    },
  )
  return {
    load,
    choice,
    /** The parameters of requests for the selected frame. */
    get params() {
      const chosen = load.data.find(({ machineCode }) => machineCode === choice.selected)
      return chosen && shift.params && paramsOf(chosen, shift.params)
    },
  }
}
