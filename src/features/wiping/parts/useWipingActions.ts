import dayjs from 'dayjs'
import { isGone } from '@/core'
import { fullMachineName, useAction } from '@/kit'
import { now } from '@/platform'
import { field, t, type TextKey } from '@/texts'
import { act, getWiping, type WipingRecord } from '../api'
import { WipingStatus, type WipingTask } from '../model'
import { findPlannedDay, monthsToMove } from './plan'
import { processName } from './words'

type Wiping = Pick<WipingTask, 'id' | 'machineNo' | 'workProcedureId' | 'workProcedureName'>
  & Partial<Pick<WipingTask, 'planStartDate' | 'teamLeaderName' | 'teamLeaderStartTime'> & Pick<WipingRecord, 'leaderStartTime'>>

/**
 * The minute in which the leader started a wiping, "06-18 13:35". Lists and details have different fields for it, and
 * some details leave out the year.
 */
const startOf = ({ teamLeaderStartTime, leaderStartTime }: Wiping) =>
  /\d\d-\d\d \d\d:\d\d/.exec(teamLeaderStartTime || leaderStartTime || '')?.[0]

/** Tells if the wiping was cancelled and started again, so that the user doesn't end the new one by mistake. */
const tellRun = (seen: Wiping, present: Wiping) => startOf(seen) && startOf(present) && startOf(seen) !== startOf(present)
  ? t('wiping.startedAgain', { name: present.teamLeaderName ?? '' }) : undefined

const dayOf = ({ planStartDate }: Wiping) => /^\d{4}-\d\d-\d\d/.exec(planStartDate ?? '')?.[0]

/** Returns the wiping with its present day in the plan. Searches the month of the former day first, then later months. */
async function readPlanned(task: Wiping): Promise<Wiping> {
  const planned = dayOf(task)
  if (!planned) return task
  const of = { workProcedureId: task.workProcedureId }
  const later = Array.from({ length: monthsToMove + 1 }, (_, ahead) => dayjs(now()).add(ahead, 'month').format('YYYY-MM-DD'))
  return { ...task, planStartDate: await findPlannedDay(task.id, of, planned) ?? await findPlannedDay(task.id, of, ...later) ?? planned }
}

/** Tells if the wiping was moved to another day, so that the machine doesn't stop on the wrong one. */
const tellMoved = (seen: Wiping, present: Wiping) =>
  dayOf(seen) === dayOf(present) ? undefined : field(t('inspection.planDate'), dayOf(present))

/** The data on which the actions are based. Joining decides nothing for others, so it needs none. */
const bases = {
  start: { read: readPlanned, tell: tellMoved },
  join: undefined,
  complete: { read: ({ id }: Wiping): Promise<Wiping> => getWiping(id), tell: tellRun },
  cancel: { read: ({ id }: Wiping): Promise<Wiping> => getWiping(id), tell: tellRun },
}

/** Names the machine in a question, since a user with gloves may have tapped the wrong row. */
const nameOf = (task: Wiping) => field(t('machine'), fullMachineName({ machineNo: task.machineNo, workProcedureName: processName(task) }))

/** The actions on a wiping: start, join, complete and cancel. */
export function useWipingActions() {
  const use = (what: Parameters<typeof act>[0], question: TextKey, isDone: (wiping: WipingRecord) => unknown) =>
    useAction((task: Wiping) => act(what, task.id), {
      basedOn: bases[what],
      title: t(question),
      question: nameOf,
      arrived: ({ id }) => getWiping(id).then(isDone, error => {
        if (what === 'cancel' && isGone(error)) return true // Some back ends delete a cancelled wiping.
        throw error
      }),
    })

  return {
    start: use('start', 'wiping.startQuestion', ({ status, isTeamLeader }) => status !== WipingStatus.waiting && isTeamLeader),
    join: use('join', 'wiping.joinQuestion', ({ isJoined }) => isJoined),
    complete: use('complete', 'wiping.completeQuestion', ({ status }) => status === WipingStatus.done),
    cancel: use('cancel', 'wiping.cancelQuestion', ({ status }) => status === WipingStatus.waiting),
  }
}
