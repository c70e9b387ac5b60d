import { computed } from 'vue'
import { useProcessTabs, type Load, type Tile } from '@/kit'
import type { ProcessOutput } from '../model'
import { useProcessTiles } from './useProcessTiles'

interface Options {
  /** The process that the page was opened for. */
  asked?: string
  /** Stands for a process that the answer leaves out. */
  missing?: number
}

/** What each process of a mill has turned out, as tiles that choose one of them. Where there is none of it, spinning is chosen. */
export function useProcessFigures(load: Load<readonly ProcessOutput[]>, options: Options = {}) {
  const { codes, tileOf } = useProcessTiles(load, options)
  const { tabs: process } = useProcessTabs({ codes: () => codes.value, asked: options.asked, first: 'WP_Spinning' })
  const tiles = computed((): Tile[] => process.entries.map(({ value, label }) =>
    ({ ...tileOf(value, label), active: value === process.selected, tap: () => process.pick(value) })))
  return { process, tiles }
}
