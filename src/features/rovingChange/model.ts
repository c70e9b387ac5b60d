import { momentOf, NO_VALUE, number, record, text, type Read } from '@/core'
import { currentTime } from '@/platform'
import type { OrderState } from '@/shared/orders'
import { count, t } from '@/texts'

type Figure = number | string | null

/** A roving change: full roving bobbins are put over a spinning frame, along a numbered track. */
export const readRovingChange = record({
  taskId: text,
  machineNo: text,
  machineCode: text,
  trackNo: text,
  /** When the roving runs out. */
  remainingDateTime: text,
  /** Minutes until the roving runs out, counted from `toldAt`. Negative once the change is late. */
  remainingMinute: number,
  /** Time of the reply in milliseconds. */
  toldAt: number,
  timeOutMinute: text,
  /** Layers of roving left on the bobbins, or "无纱". */
  coarseYarnLayer: text,
  startUser: text,
  /** 9 when done. */
  taskStatus: number,
  joinStartTime: text,
  /** 9 when the user has joined. */
  joinStatus: number,
  joinNum: number,
  finishTime: text,
  /** The name of the previous shift, for an open change that it left. */
  earlierShift: text,
})
export type RovingChange = Read<typeof readRovingChange>

/** The states of a roving change, in the order in which lists sort them. */
const states = ['completed', 'joined', 'joinable', 'pending'] as const

export function stateOf({ taskStatus, joinStartTime, joinStatus }: RovingChange): typeof states[number] {
  if (Number(taskStatus) === 9) return 'completed'
  if (!joinStartTime?.trim()) return 'pending'
  return Number(joinStatus) === 9 ? 'joined' : 'joinable'
}

/** The state of a change, and what the user can do with it. */
export function stateBadges(change: RovingChange, readOnly: boolean): OrderState<'start' | 'join'>[] {
  const state = stateOf(change)
  const isKnown = change.taskId != null
  const changing = { text: t('roving_change.changing'), tone: 'waiting' } as const
  const people = change.joinNum ? [{ text: count(change.joinNum, t('careOrder.common.personUnit')), look: 'remark' } as const] : []
  if (state === 'completed') return [{ text: t('careOrder.status.completed'), tone: 'done' }]
  if (state === 'pending')
    return [
      readOnly
        ? { text: t('careOrder.status.unstart'), tone: 'alarm' }
        : { text: t('roving_change.start'), tone: 'action', act: isKnown && 'start' },
    ]
  if (readOnly) return [changing]
  return state === 'joined'
    ? [{ text: t('maintenance_order_module.joined') }, ...people, changing]
    : [{ text: t('careOrder.status.join'), tone: 'done', act: isKnown && 'join' }, ...people]
}

const known = (figure: Figure | undefined) => figure != null && String(figure).trim() !== ''

/** Minutes until the roving runs out, updated as time passes until the change is done. */
function minutesLeft({ remainingMinute, toldAt, taskStatus }: RovingChange) {
  if (!known(remainingMinute)) return NaN
  const hasStopped = toldAt === undefined || Number(taskStatus) === 9
  return Number(remainingMinute) - (hasStopped ? 0 : Math.max(0, Math.floor((currentTime().getTime() - toldAt) / 60_000)))
}

/** "12分钟" for a late change. */
export function lateness(change: RovingChange) {
  const minutes = minutesLeft(change)
  return minutes < 0 ? count(-minutes, t('home_module.minute')) : NO_VALUE
}

/** Whether the roving runs out within 15 minutes. */
export const isUrgent = (change: RovingChange) => minutesLeft(change) > 0 && minutesLeft(change) < 15

// Sort keys of lists.

const last = Number.MAX_SAFE_INTEGER
const numberIn = (text: Figure | undefined, pattern = /-?\d+(\.\d+)?/) => Number(pattern.exec(String(text ?? ''))?.[0] ?? NaN)
/** In milliseconds, or NaN without a time. */
export const timeOf = (time: string | null | undefined) => momentOf(time).getTime()

export const runsOutAt = ({ remainingDateTime }: RovingChange) => timeOf(remainingDateTime)

export const byTrack = ({ trackNo }: RovingChange) => numberIn(trackNo) || last

/** Sorts the next change first. */
export const byTime = ({ remainingDateTime, remainingMinute }: RovingChange) =>
  timeOf(remainingDateTime) || (known(remainingMinute) && !Number.isNaN(Number(remainingMinute)) ? Number(remainingMinute) : last)

/** Sorts the latest change first, and changes that aren't late last. */
export const byLateness = ({ timeOutMinute }: RovingChange) => -(numberIn(timeOutMinute, /\d+(\.\d+)?/) || 0)

/** Sorts frames without roving first, then by the number of layers. Unknown numbers come last. */
export function byLayers({ coarseYarnLayer }: RovingChange) {
  if (!known(coarseYarnLayer)) return Infinity
  if (String(coarseYarnLayer).includes('无纱')) return 0
  const layers = numberIn(coarseYarnLayer)
  return Number.isNaN(layers) ? last : Math.max(0, layers)
}

export function compareStates(one: RovingChange, other: RovingChange) {
  const [state, otherState] = [stateOf(one), stateOf(other)]
  if (state !== otherState) return states.indexOf(state) - states.indexOf(otherState)
  const keyOf = state === 'completed' ? ({ finishTime }: RovingChange) => timeOf(finishTime) || last : byTime
  return keyOf(one) - keyOf(other)
}
