import { formatDateTime, momentOf, useAppFacade } from '@/core'
import { getWorkingDay } from '@/kit'
import { t } from '@/texts'
import { handOverTarget, type Evaluates, type HandOver } from '../model'
import { checkResult, handOverScoring, ownScoring, wipingDetail } from '../routes'

/** The page on which the viewer scores wiped machines: as the wiping's leader, or as the coach who takes the machines back. */
export const scoringOf = (evaluates: Evaluates | undefined) => evaluates === 'handOver' ? handOverScoring : ownScoring

/**
 * Returns a function that opens a wiped machine: on the page where the viewer can score the machine, or on the page
 * with the scores. `day` is the day of the list. The list of a month has none, so there the start of the wiping decides.
 */
export function useOpenHandOver(evaluates: Evaluates | undefined, day?: { selected: string | null }) {
  const { navigateTo, showToast } = useAppFacade()
  return (row: HandOver) => {
    const target = handOverTarget(evaluates, row)
    if (target === 'tooEarly') return showToast(t('wiping.leaderFirst'))
    if (target === 'detail') return navigateTo(wipingDetail, { taskId: row.wipingTaskId })
    return navigateTo(target === 'score' ? scoringOf(evaluates) : checkResult, {
      yearMonth: day?.selected ?? formatDateTime(getWorkingDay(momentOf(row.teamLeaderStartTime)), 'yyyy-MM-dd'),
      taskId: row.wipingTaskId,
      processId: row.workProcedureId ?? undefined,
    })
  }
}
