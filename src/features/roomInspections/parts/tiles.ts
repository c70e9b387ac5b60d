import type { Tile } from '@/kit'
import { t } from '@/texts'
import type { Statistics } from '../api'
import { levels, type Verdict } from '../model'

/** Tiles that count the rooms by level: good, fair or bad. */
export function levelTiles(statistics: Statistics | null, of: 'first' | 'all', verdictOf: (level: string) => Verdict | undefined): Tile[] {
  return levels.map(level => {
    // Residents get one item for each level, administrators one for each park and level. A level without rooms may have none.
    const items = statistics?.items?.filter(({ resultLevel }) => resultLevel === level).slice(0, of === 'first' ? 1 : undefined)
    const value = items?.every(({ count }) => count !== undefined) ? items.reduce((sum, { count = 0 }) => sum + count, 0) : undefined
    return { label: verdictOf(level)!.text, value, unit: t('main_module.times'), tone: verdictOf(level)!.tone }
  })
}
