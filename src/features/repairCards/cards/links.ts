import { useAppFacade, type Page } from '@/core'
import type { HomeLink } from '@/home'
import type { ShiftPeriod } from '@/kit'
import { t } from '@/texts'
import { dayOf } from './shift'

type RankingPage = Page<'rankingType' | 'selectedShiftValue'>

/** Links to the rankings of the shift: the people who report, grab and repair most. */
export function useRankings(shift: ShiftPeriod, page: RankingPage) {
  const { navigateTo } = useAppFacade()
  const ranking = (rankingType: string, text: string): HomeLink =>
    ({ text, open: () => navigateTo(page, { rankingType, selectedShiftValue: shift.selected }) })

  return {
    reports: ranking('repair', t('home_repair_statistics.repairRanking')),
    grabs: ranking('grab', t('home_repair_statistics.grabRanking')),
    repairs: ranking('complete', t('home_repair_statistics.completeRanking')),
    /** In the rankings for leaders, faults reported by machine operators and by repair workers are counted separately. */
    tendersReports: ranking('repair', t('repair_ranking.tendersReportsRanking')),
    repairersReports: ranking('maintenancRepair', t('repair_ranking.repairersReportsRanking')),
  }
}

/** The links that leaders see beside the figures of a shift. */
export function useLeaderLinks(shift: ShiftPeriod, page: RankingPage, openFinished: (day: ReturnType<typeof dayOf>) => void): HomeLink[] {
  const { tendersReports, repairersReports, grabs, repairs } = useRankings(shift, page)
  return [
    tendersReports,
    repairersReports,
    grabs,
    repairs,
    { text: t('repair_module.completedCount'), open: () => openFinished(dayOf(shift)) },
  ]
}
