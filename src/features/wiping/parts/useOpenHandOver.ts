import dayjs from 'dayjs'
import { formatDateTime, useAppFacade } from '@/core'
import { getWorkingDay } from '@/kit'
import { t } from '@/texts'
import { handOverTarget, type Evaluates, type HandOver } from '../model'
import { checkResult, handOverScoring, ownScoring, wipingDetail } from '../routes'

/** The scoring page for the viewer's own work or for a hand-over. */
export const scoringOf = (evaluates: Evaluates | undefined) => evaluates === 'handOver' ? handOverScoring : ownScoring

/** Opens a wiped machine on the page where the viewer can act on it or read its scores. */
export function useOpenHandOver(evaluates: Evaluates | undefined) {
  const { navigateTo, showToast } = useAppFacade()
  return (row: HandOver) => {
    const target = handOverTarget(evaluates, row)
    if (target === 'tooEarly') return showToast(t('wiping.leaderFirst'))
    if (target === 'detail') return navigateTo(wipingDetail, { taskId: row.wipingTaskId })
    return navigateTo(target === 'score' ? scoringOf(evaluates) : checkResult, {
      yearMonth: formatDateTime(getWorkingDay(dayjs(row.teamLeaderStartTime).toDate()), 'yyyy-MM-dd'),
      taskId: row.wipingTaskId,
      processId: row.workProcedureId ?? undefined,
    })
  }
}
