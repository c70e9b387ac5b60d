import dayjs from 'dayjs'
import { formatDateTime, useAppFacade } from '@/core'
import { getWorkingDay } from '@/kit'
import { t } from '@/texts'
import { handOverTarget, type Evaluates, type HandOver } from '../model'
import { checkResult, handOverScoring, ownScoring, wipingDetail } from '../routes'

/** Where people score: their own work, or what they get back. */
export const scoringOf = (evaluates: Evaluates | undefined) => evaluates === 'handOver' ? handOverScoring : ownScoring

/** Opens a wiped machine where the viewer has something to do or to read. */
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
