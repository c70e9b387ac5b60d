/*
 * Maps each kind of ranking to the keys of its texts, and turns a ranking type that arrives as a
 * plain string into one of those kinds.
 */
import type { TextKey } from '@/texts'
import type { RankingKind } from '../api'

/** The texts of each ranking: the page title, the tab, and the title of the counted figure. */
export const rankingTexts: Record<RankingKind, { title: TextKey, tab: TextKey, count: TextKey }> = {
  repair: { title: 'home_repair_statistics.repairRanking', tab: 'repair_ranking.tendersReports', count: 'repair_module.repairCount' },
  maintenancRepair: {
    title: 'home_repair_statistics.repairRanking',
    tab: 'repair_ranking.repairersReports',
    count: 'repair_module.repairCount',
  },
  grab: { title: 'home_repair_statistics.grabRanking', tab: 'repair_module.grab', count: 'repair_module.grabCount' },
  complete: { title: 'home_repair_statistics.completeRanking', tab: 'repair_ranking.repaired', count: 'repair_module.completeCount' },
}

const kinds = Object.keys(rankingTexts) as RankingKind[]

/**
 * A missing or unknown type falls back to 'repair': kindOf('grab') gives 'grab', while kindOf()
 * and kindOf('x') give 'repair'.
 */
export const kindOf = (rankingType = '') => kinds.find(kind => kind === rankingType) ?? 'repair'
