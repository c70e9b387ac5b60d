import { computed } from 'vue'
import { processEntries, useTabs, type Load, type Tile } from '@/kit'
import type { ProcessOutput } from '../model'
import { useProcessTiles, type ProcessOptions } from './useProcessTiles'

/**
 * The output of each work process of a mill, as tiles that select a process. If the mill doesn't have the selected
 * process, spinning is selected.
 */
export function useProcessFigures(load: Load<readonly ProcessOutput[]>, options: ProcessOptions = {}) {
  const { codes, tileOf } = useProcessTiles(load, options)
  const process = useTabs(() => processEntries(codes.value), {
    initial: () => codes.value.find(code => code === options.asked) ?? 'WP_Spinning',
  })
  const tiles = computed((): Tile[] => process.entries.map(({ value, label }) =>
    ({ ...tileOf(value, label), active: value === process.selected, tap: () => process.pick(value) })))
  return { process, tiles }
}
