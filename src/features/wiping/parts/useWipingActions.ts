import { useAction } from '@/kit'
import { field, t, type TextKey } from '@/texts'
import { act, getWiping, type WipingRecord } from '../api'
import { WipingStatus, type WipingTask } from '../model'
import { processName } from './words'

type Wiping = Pick<WipingTask, 'id' | 'machineNo' | 'workProcedureId' | 'workProcedureName'>

/** A glove hits the wrong row easily. */
const nameOf = (task: Wiping) => field(t('machine'), [task.machineNo, processName(task)].filter(Boolean).join(' '))

/** What people do with a wiping. `reload` is for what stands on a page. */
export function useWipingActions(reload?: () => unknown) {
  const use = (what: Parameters<typeof act>[0], question: TextKey, isDone: (wiping: WipingRecord) => unknown) =>
    useAction(({ id }: Wiping) => act(what, id), {
      question: task => `${nameOf(task)}\n${t(question)}`,
      arrived: async ({ id }) => isDone(await getWiping(id)),
      after: reload,
      failed: reload,
    })

  return {
    start: use('start', 'wiping.startQuestion', ({ status, isTeamLeader }) => status !== WipingStatus.waiting && isTeamLeader),
    join: use('join', 'wiping.joinQuestion', ({ isJoined }) => isJoined),
    complete: use('complete', 'wiping.completeQuestion', ({ status }) => status === WipingStatus.done),
    cancel: use('cancel', 'wiping.cancelQuestion', ({ status }) => status === WipingStatus.waiting),
  }
}
