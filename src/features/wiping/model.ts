import {
  coaches, dateOnly, electricians, firstText, flag, formatDateTime, maintainersOf, momentOf, number, orElse, record, sumOf, text,
  textOrEmpty, time, workshops, type Read, type RoleCode,
} from '@/core'
import { getProductionDay, getWorkingDay } from '@/kit'
import { now } from '@/platform'
import type { OrderState } from '@/shared/orders'
import { asSent, count, t, type TextKey } from '@/texts'

/** A planned, running or finished wiping of a machine, as both lists and details have it. */
export const readWiping = record({
  id: textOrEmpty,
  machineNo: text,
  machineName: text,
  workProcedureId: text,
  workProcedureName: text,
  /** Some back ends leave it out. The times tell it then. */
  status: (sent, wiping): number | undefined => number(sent) ?? findStatus(wiping),
  teamLeaderName: text,
  /** Whether the user leads the wiping or may start it */
  isTeamLeader: flag,
  isJoined: flag,
  completeTime: time,
})

/** Lists and details have different fields for the start and the end. */
function findStatus(wiping: Readonly<Record<string, unknown>>) {
  if (firstText(wiping, 'completeTime', 'leaderEndTime', 'endTime')) return WipingStatus.done
  return firstText(wiping, 'teamLeaderStartTime', 'leaderStartTime', 'startTime') ? WipingStatus.running : WipingStatus.waiting
}

/** A wiping in a list. */
export const readWipingTask = record({
  ...readWiping.fields,
  planStartDate: dateOnly,
  /** The planned day in words, as sent by the back end */
  statusDesc: text,
  /** The number of days until the planned day, negative once it has passed */
  daysFromToday: number,
  teamLeaderStartTime: time,
  joinCount: number,
  startTime: time,
  endTime: time,
  /** The duration in Chinese words, such as "1小时5分钟". */
  wipeCarDurationText: text,
})
export type WipingTask = Read<typeof readWipingTask>

/** The ids of some processes. They are the same in every mill. */
export const spinningId = '21A9371F-2678-D569-7541-3A0C03874DD7'
export const blowingId = '182FB3E0-97B9-B947-80F5-3A0C03866ABA'

export const WipingStatus = { waiting: 0, running: 1, done: 2 } as const

const { airConditioning, carding, drawing, winding } = workshops

/** The roles that work in several processes. For them, lists also show the process of each machine. */
export const severalProcesses: readonly RoleCode[] =
  ['YZBZ_USER', 'SCZG_USER', 'YYCZ_USER', 'TJWY_USER', ...electricians, ...maintainersOf(drawing), ...maintainersOf(carding)]

export const isTailYarn = ({ machineName }: Pick<WipingTask, 'machineName'>) => !!machineName?.includes('尾纱')

/** Returns the day to which the running shift belongs, such as "2025-06-18". The day changes at 10:00, not at midnight. */
export const getRunningDay = () => formatDateTime(getWorkingDay(now()), 'yyyy-MM-dd')

/** Whether the planned day of a wiping has passed. The day ends at 10:00 in the morning, not at midnight. */
const isDelayed = ({ daysFromToday = 0, planStartDate }: WipingTask) => daysFromToday < 0 && !planStartDate?.startsWith(getRunningDay())

/**
 * Decides how a list shows the state of a wiping, and what the viewer can do with it:
 * - crew: the leader can start a wiping, other workers can join it.
 * - lead: the viewer can start any wiping that hasn't begun.
 * - told, read, watched: the viewer can only read. These are for the list of today, the list of any day, and home cards.
 * - own, past: the viewer can only read, too. These are for the viewer's own wipings, and for lists with start and
 *   end times. They leave out the number of workers.
 */
export type View = 'crew' | 'lead' | 'told' | 'read' | 'watched' | 'own' | 'past'

type State = OrderState<'start' | 'join'>

const states = {
  start: { text: 'fineSpinningBreak.start', tone: 'quiet', act: 'start' },
  leaderStarts: { text: 'wiping.leaderStarts', tone: 'quiet' },
  notStarted: { text: 'careOrder.status.unstart', tone: 'quiet' },
  join: { text: 'home_maintenance.join', tone: 'waiting', act: 'join' },
  joined: { text: 'maintenance_order_module.joined', tone: 'waiting' },
  started: { text: 'wiping.started', tone: 'waiting' },
  running: { text: 'home_module.wipingInProgress', tone: 'waiting' },
  completed: { text: 'task_module.completed', tone: 'done' },
  over: { text: 'wiping_module.legendCompleted', tone: 'done' },
} satisfies Record<string, Omit<State, 'text'> & { text: TextKey }>
type StateName = keyof typeof states

/** The state that each view shows, by `WipingStatus`. In the view "crew" it depends on the viewer's part in the wiping. */
const statesIn: Record<View | 'crewLeader' | 'crewMember', readonly [waiting: StateName, running: StateName, done: StateName]> = {
  crewLeader: ['start', 'started', 'completed'],
  crewMember: ['leaderStarts', 'joined', 'completed'],
  crew: ['leaderStarts', 'join', 'completed'],
  lead: ['start', 'started', 'completed'],
  told: ['leaderStarts', 'running', 'completed'],
  read: ['notStarted', 'running', 'completed'],
  watched: ['notStarted', 'started', 'completed'],
  own: ['leaderStarts', 'running', 'completed'],
  past: ['notStarted', 'running', 'over'],
}

export function stateOf(task: WipingTask, view: View): State[] {
  const { status = WipingStatus.waiting, isTeamLeader, isJoined, joinCount } = task
  const inCrew = isTeamLeader ? 'crewLeader' : isJoined ? 'crewMember' : 'crew'
  const shown = statesIn[view === 'crew' ? inCrew : view]
  const name = shown[status] ?? (view === 'crew' ? shown[WipingStatus.waiting] : undefined)
  if (!name) return []
  const state = { ...states[name], text: t(states[name].text) }
  if (view === 'own' || view === 'past') return [state]

  const remarks = [
    isOpen(task) && joinCount && count(joinCount, t('home_module.personUnit')),
    status !== WipingStatus.done && name !== 'leaderStarts' && isDelayed(task) && t('home_maintenance.delayed'),
    status === WipingStatus.running && name !== 'running' && t('home_module.wipingInProgress'),
  ]
  return [state, ...remarks.flatMap(text => text ? { text, look: 'remark' as const } : [])]
}

/** Whether the wiping has begun, so that its page can be opened. */
export const isOpen = ({ status }: WipingTask) => status === WipingStatus.running || status === WipingStatus.done

/** A wiped machine is scored twice: by the wiping's leader (`ownWork`), then by the coach who takes it back (`handOver`). */
type Scoring = 'ownWork' | 'handOver'

/**
 * The roles that lead wipings. Spinning frames have a group leader and a section chief for this; all other machines
 * are wiped by repair workers.
 */
const wipingLeaders: readonly RoleCode[] =
  ['XSKCZZ_USER', workshops.spinning.foreman, ...[winding, drawing, carding, airConditioning].map(({ repairer }) => repairer)]
/** The roles that take wiped machines back. The air conditioning has no coach, so its section chief does this. */
const receivers: readonly RoleCode[] = [...coaches, airConditioning.foreman]

/** Returns the scoring that belongs to a role. Users with other roles only read the scores. */
export function scoringOf(role: RoleCode | null): Scoring | undefined {
  if (wipingLeaders.includes(role!)) return 'ownWork'
  return receivers.includes(role!) ? 'handOver' : undefined
}

/** A wiped machine with the scores of the wiping's leader and of the coach. */
export const readHandOver = record({
  wipingTaskId: textOrEmpty,
  machineNo: text,
  processName: text,
  process: text,
  workProcedureId: text,
  teamLeaderStartTime: time,
  selfWorkName: text,
  selfResult: text,
  selfCount: number,
  handoverWorkName: text,
  handoverResult: text,
  handoverCount: number,
  handoverTime: time,
})
export type HandOver = Read<typeof readHandOver>

/** Returns the day on which a machine was wiped, which turns at 09:30. If the start is unknown, the day of the hand-over. */
export function dayOfWiping({ teamLeaderStartTime, handoverTime }: HandOver) {
  const time = teamLeaderStartTime || handoverTime
  return time ? getProductionDay(momentOf(time)) : undefined
}

const isGiven = (result: string | null | undefined) => !!result && result !== '--'

/**
 * The page that a tap on a wiped machine opens: the form if the viewer still has to score the machine, otherwise the
 * result. "tooEarly" means that the wiping's leader must score the machine first.
 */
export function handOverTarget(
  scoring: Scoring | undefined,
  { selfResult, handoverResult }: HandOver,
): 'score' | 'result' | 'detail' | 'tooEarly' {
  if (scoring === 'ownWork') return isGiven(selfResult) ? 'result' : 'score'
  if (scoring === 'handOver') return !isGiven(selfResult) ? 'tooEarly' : isGiven(handoverResult) ? 'result' : 'score'
  return isGiven(handoverResult) ? 'result' : 'detail'
}

export const failed = asSent('不合格')

export const readCheckItem = record({
  checkItem: textOrEmpty,
  unit: text,
  standardScore: number,
  /** Null until the item is scored */
  pointsDeducted: orElse(number, null),
})
export type CheckItem = Read<typeof readCheckItem>

const isScored = ({ pointsDeducted }: CheckItem) => pointsDeducted !== null

/** Rounds points to one decimal, since JavaScript would show some sums as 0.30000000000000004. */
export const roundPoints = (points: number) => Math.round(points * 10) / 10

export const deductionOf = (items: readonly CheckItem[]): number | null =>
  items.some(isScored) ? roundPoints(sumOf(items, item => item.pointsDeducted)) : null

const enough = 90

/** Whether the machine has lost so few points that it passes. Undefined until all items are scored. */
export const isPassed = (items: readonly CheckItem[]): boolean | undefined =>
  items.length && items.every(isScored)
    ? sumOf(items, item => item.standardScore) - deductionOf(items)! >= enough
    : undefined

/** Returns the verdict as the back end writes it. Empty until all items are scored. */
export function verdictOf(items: readonly CheckItem[]) {
  const passed = isPassed(items)
  return passed === undefined ? '' : passed ? asSent('合格') : failed
}

/** Returns the error message for a typed deduction, or undefined if the deduction is valid. */
export function faultOf(typed: string, standardScore: number | null | undefined): string | undefined {
  if (!typed.trim()) return t('wiping.deductionMissing')
  if (!/^\d+(\.\d)?$/.test(typed.trim())) return t('wiping.deductionFormat')
  if (standardScore && Number(typed) > standardScore) return t('wiping.deductionTooHigh', { score: standardScore })
  return undefined
}
