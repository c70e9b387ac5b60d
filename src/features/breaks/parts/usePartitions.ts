import { computed, ref } from 'vue'
import type { Load, Tile } from '@/kit'
import { phrase, t } from '@/texts'
import type { BreakStat, FrameBreaks, Partition } from '../api'

/** The parts of the floor as tiles; a tap on one leaves only its frames. */
export function usePartitions(load: Load<BreakStat>) {
  const chosen = ref('')

  /** Their names stay while the figures of another shift are on the way. */
  const partitions = computed<Partition[]>(known => {
    if (load.state === 'loading') return known ?? []
    const { partitionBreakCountList: list, totalBreakCount = 0 } = load.data
    return list?.length ? [{ partitionId: '', partition: t('all'), totalBreakCount }, ...list] : []
  })

  const tiles = computed(() => partitions.value.map(({ partitionId, partition, totalBreakCount }): Tile => ({
    label: partitionId ? phrase(partition, t('fineSpinningBreak.realtimeBreak')) : partition,
    value: totalBreakCount,
    active: partitionId === chosen.value,
    tap: () => {
      chosen.value = partitionId
      void load.reload()
    },
  })))

  /** Without the tiles nobody could take the choice back. */
  const holds = (frame: FrameBreaks) => !chosen.value || !partitions.value.length || frame.partitionId === chosen.value
  return { tiles, holds }
}
