import { computed } from 'vue'
import { displayValue, inTons } from '@/core'
import type { Load, Tile } from '@/kit'
import { inUnit, t } from '@/texts'
import { processesOf, type ProcessOutput } from '../model'

export interface ProcessOptions {
  /** The code of the work process for which the page was opened */
  asked?: string
  /** The output to show for a work process that is missing in a reply with others */
  missing?: number
}

/**
 * The output of a mill in tons, with a tile for each of its work processes. While the output loads, the tiles of the
 * previous reply stay.
 */
export function useProcessTiles(load: Load<readonly ProcessOutput[]>, { asked = '', missing }: ProcessOptions = {}) {
  const outputs = computed<readonly ProcessOutput[]>(known => load.state === 'ready' ? load.data : known ?? [{ processName: asked }])
  const outputOf = (code: string) => {
    const row = load.data.findLast(({ processName }) => processName === code)
    if (row) return row.output
    return load.data.length ? missing : undefined
  }
  return {
    codes: computed(() => processesOf(outputs.value)),
    tileOf: (code: string, label: string): Tile => ({
      label: inUnit(label, t('production_module.outputTon')),
      value: displayValue(outputOf(code), inTons),
    }),
  }
}
