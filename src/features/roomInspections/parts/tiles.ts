import type { Tile } from '@/kit'
import { t } from '@/texts'
import type { Statistics } from '../api'
import { levels, type Verdict } from '../model'

/** Tiles that count the inspected rooms by result. */
export function levelTiles(statistics: Statistics | null, of: 'first' | 'all', verdictOf: (level: string) => Verdict | undefined): Tile[] {
  return levels.map(level => {
    const counts = statistics?.items?.filter(({ resultLevel }) => resultLevel === level).map(({ count = 0 }) => count) ?? []
    // The reply for residents has one count for each result, the reply for administrators one for each park and
    // result.
    const value = of === 'first' ? counts[0] ?? 0 : counts.reduce((sum, count) => sum + count, 0)
    return { label: verdictOf(level)!.text, value, unit: t('main_module.times'), tone: verdictOf(level)!.tone }
  })
}
