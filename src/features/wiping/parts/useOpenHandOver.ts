import { useAppFacade } from '@/core'
import { t } from '@/texts'
import { dayOfWiping, handOverTarget, scoringOf, type HandOver } from '../model'
import { checkResult, handOverScoring, ownScoring, wipingDetail } from '../routes'

/**
 * Opens a wiped machine from a list: on the page where the viewer can score the machine, or on the page with the
 * scores. `day` is the day of the list. The list of a month has none, so there each row tells its own.
 */
export function useOpenHandOver(day?: { selected: string | null }) {
  const { currentRole, navigateTo, showToast } = useAppFacade()
  const scoring = scoringOf(currentRole.value)
  /** The page on which the viewer scores wiped machines. Undefined for users who only read the scores. */
  const scoringPage = scoring && { ownWork: ownScoring, handOver: handOverScoring }[scoring]

  function open(row: HandOver) {
    const target = handOverTarget(scoring, row)
    if (target === 'tooEarly') return showToast(t('wiping.leaderFirst'))
    if (target === 'detail') return navigateTo(wipingDetail, { taskId: row.wipingTaskId })
    return navigateTo(target === 'score' ? scoringPage! : checkResult, {
      yearMonth: day?.selected ?? dayOfWiping(row),
      taskId: row.wipingTaskId,
      processId: row.workProcedureId ?? undefined,
    })
  }
  return { scoringPage, open }
}
