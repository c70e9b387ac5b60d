import { computed } from 'vue'
import { useTabs, type Load, type Tile } from '@/kit'
import { phrase, t } from '@/texts'
import type { BreakStat, FrameBreaks, Partition } from '../api'

/**
 * The areas of the spinning floor as tiles. A tap on a tile shows only the frames of its area. `withAll` adds a tile
 * for the whole floor. Without it, only areas with broken ends have a tile.
 */
export function usePartitions(load: Load<BreakStat>, { withAll = false } = {}) {
  /** The tiles keep their names while the figures of another shift load. */
  const partitions = computed<Partition[]>(known => {
    if (load.state === 'loading') return known ?? []
    const { partitionBreakCountList: list, totalBreakCount = 0 } = load.data
    if (!withAll) return list?.filter(partition => partition.totalBreakCount) ?? []
    return list?.length ? [{ partitionId: '', partition: t('all'), totalBreakCount }, ...list] : []
  })
  const choice = useTabs(
    () => partitions.value.map(({ partitionId, partition }) => ({ value: partitionId, label: partition })),
    { stays: true },
  )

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
