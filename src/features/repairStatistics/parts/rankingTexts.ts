import type { TextKey } from '@/texts'
import type { RankingKind } from '../api'

/** How the rankings call themselves, their tabs and what they count. */
export const rankingTexts: Record<RankingKind, { title: TextKey, tab: string, count: TextKey }> = {
  repair: { title: 'home_repair_statistics.repairRanking', tab: '挡车报修', count: 'repair_module.repairCount' },
  maintenancRepair: { title: 'home_repair_statistics.repairRanking', tab: '设备报修', count: 'repair_module.repairCount' },
  grab: { title: 'home_repair_statistics.grabRanking', tab: '抢单', count: 'repair_module.grabCount' },
  complete: { title: 'home_repair_statistics.completeRanking', tab: '修好', count: 'repair_module.completeCount' },
}

const kinds = Object.keys(rankingTexts) as RankingKind[]

export const kindOf = (rankingType = '') => kinds.find(kind => kind === rankingType) ?? 'repair'
