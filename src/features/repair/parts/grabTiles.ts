import type { Tile } from '@/kit'
import { t } from '@/texts'
import type { GrabFigures } from '../api'

/** Shows the worker's rank. A worker without a rank is shown as the last one. */
export const rankMark = (rank: number | undefined): Tile['mark'] =>
  ({ text: rank ? t('task_module.rank', { rank }) : t('task_module.lastRank'), tone: rank === 1 ? 'waiting' : undefined })

/**
 * Tiles with the figures of a repair worker in a shift or month, each with the worker's rank. `totalRate` is the
 * label of the worker's share in all tasks.
 */
export function grabTiles(figures: GrabFigures, totalRate: string): [Tile, Tile, Tile, Tile] {
  return [
    { label: t('task_module.grabCount'), value: figures.grabTotal ?? 0, mark: rankMark(figures.grabRank) },
    { label: t('task_module.grabFinishCount'), value: figures.grabFinishTotal ?? 0, mark: rankMark(figures.grabFinishRank) },
    {
      label: t('task_module.grabFinishRate'),
      value: figures.grabTotal ? figures.grabFinishRate : undefined,
      unit: '%',
      mark: rankMark(figures.grabFinishRateRank),
    },
    { label: totalRate, value: figures.totalFinishRate ?? 0, unit: '%', mark: rankMark(figures.totalFinishRateRank) },
  ]
}
