import { computed } from 'vue'
import { useTabs, type Load, type Tile } from '@/kit'
import { phrase, t } from '@/texts'
import type { BreakStat, FrameBreaks, Partition } from '../api'

/**
 * The areas of the floor as tiles; a tap shows only the frames of one. `withAll` adds a tile for the whole floor,
 * else only areas with breaks are shown.
 */
export function usePartitions(load: Load<BreakStat>, { withAll = false } = {}) {
  /** The names stay while the figures of another shift load. */
  const partitions = computed<Partition[]>(known => {
    if (load.state === 'loading') return known ?? []
    const { partitionBreakCountList: list, totalBreakCount = 0 } = load.data
    if (!withAll) return list?.filter(partition => partition.totalBreakCount) ?? []
    return list?.length ? [{ partitionId: '', partition: t('all'), totalBreakCount }, ...list] : []
  })
  const choice = useTabs(() => partitions.value.map(({ partitionId, partition }) => ({ value: partitionId, label: partition })))

  const tiles = computed(() => partitions.value.map(({ partitionId, partition, totalBreakCount }): Tile => ({
    label: partitionId ? phrase(partition, t('fineSpinningBreak.realtimeBreak')) : partition,
    value: totalBreakCount,
    active: partitionId === choice.selected,
    tap: () => {
      choice.pick(partitionId)
      void load.reload()
    },
  })))

  const holds = (frame: FrameBreaks) => !choice.selected || frame.partitionId === choice.selected
  return { tiles, holds }
}
