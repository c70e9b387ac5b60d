import { fullMachineName, useAction } from '@/kit'
import { field, t, type TextKey } from '@/texts'
import { act, getWiping, type WipingRecord } from '../api'
import { WipingStatus, type WipingTask } from '../model'
import { processName } from './words'

type Wiping = Pick<WipingTask, 'id' | 'machineNo' | 'workProcedureId' | 'workProcedureName'>
  & Partial<Pick<WipingTask, 'teamLeaderStartTime'> & Pick<WipingRecord, 'leaderStartTime'>>

/**
 * The minute in which the leader started a wiping, "06-18 13:35". Lists and details have different fields for it, and
 * some details leave out the year.
 */
const startOf = ({ teamLeaderStartTime, leaderStartTime }: Wiping) =>
  /\d\d-\d\d \d\d:\d\d/.exec(teamLeaderStartTime || leaderStartTime || '')?.[0]

/** Tells if the wiping was cancelled and started again, so that the user doesn't end the new one by mistake. */
const tellRun = (seen: Wiping, present: WipingRecord) => startOf(seen) && startOf(present) && startOf(seen) !== startOf(present)
  ? t('wiping.startedAgain', { name: present.teamLeaderName ?? '' }) : undefined

/** Names the machine in a question, since a user with gloves may have tapped the wrong row. */
const nameOf = (task: Wiping) => field(t('machine'), fullMachineName({ machineNo: task.machineNo, workProcedureName: processName(task) }))

/** The actions on a wiping: start, join, complete and cancel. */
export function useWipingActions() {
  const use = (what: Parameters<typeof act>[0], question: TextKey, isDone: (wiping: WipingRecord) => unknown) =>
    useAction((task: Wiping) => act(what, task.id), {
      basedOn: what === 'cancel' || what === 'complete' ? { read: ({ id }) => getWiping(id), tell: tellRun } : undefined,
      question: task => `${nameOf(task)}\n${t(question)}`,
      arrived: async ({ id }) => isDone(await getWiping(id)),
    })

  return {
    start: use('start', 'wiping.startQuestion', ({ status, isTeamLeader }) => status !== WipingStatus.waiting && isTeamLeader),
    join: use('join', 'wiping.joinQuestion', ({ isJoined }) => isJoined),
    complete: use('complete', 'wiping.completeQuestion', ({ status }) => status === WipingStatus.done),
    cancel: use('cancel', 'wiping.cancelQuestion', ({ status }) => status === WipingStatus.waiting),
  }
}
