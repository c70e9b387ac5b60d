import { momentOf, NO_VALUE } from '@/core'
import { currentTime } from '@/platform'
import type { OrderState } from '@/shared/orders'
import { count, t } from '@/texts'

type Figure = number | string | null

/** A spinning frame gets new roving from a track. */
export interface RovingChange {
  taskId?: Figure
  machineNo?: string | null
  machineCode?: string | null
  trackNo?: Figure
  /** When the old roving runs out. */
  remainingDateTime?: string | null
  /** The minutes until then, counted from `toldAt`; negative once it is late. */
  remainingMinute?: Figure
  /** When the back end answered, in milliseconds. */
  toldAt?: number
  timeOutMinute?: Figure
  /** Layers on the bobbins, or "无纱". */
  coarseYarnLayer?: Figure
  startUser?: string | null
  /** 9 when it is done. */
  taskStatus?: Figure
  joinStartTime?: string | null
  /** 9 when the user takes part. */
  joinStatus?: Figure
  joinNum?: number | null
  finishTime?: string | null
  /** Names the shift of a change that the last shift has left to the running one. */
  earlierShift?: string
}

/** In the order in which a list by state begins. */
const states = ['completed', 'joined', 'joinable', 'pending'] as const

export function stateOf({ taskStatus, joinStartTime, joinStatus }: RovingChange): typeof states[number] {
  if (Number(taskStatus) === 9) return 'completed'
  if (!joinStartTime?.trim()) return 'pending'
  return Number(joinStatus) === 9 ? 'joined' : 'joinable'
}

/** How it stands with a change, and what the user can do. */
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

/** The minutes until the old roving runs out. They go on with the time until the change is done. */
function minutesLeft({ remainingMinute, toldAt, taskStatus }: RovingChange) {
  if (!known(remainingMinute)) return NaN
  const hasStopped = toldAt === undefined || Number(taskStatus) === 9
  return Number(remainingMinute) - (hasStopped ? 0 : Math.max(0, Math.floor((currentTime().getTime() - toldAt) / 60_000)))
}

/** "12分钟" once the roving should have been changed. */
export function lateness(change: RovingChange) {
  const minutes = minutesLeft(change)
  return minutes < 0 ? count(-minutes, t('home_module.minute')) : NO_VALUE
}

/** It has to be changed within a quarter of an hour. */
export const isUrgent = (change: RovingChange) => minutesLeft(change) > 0 && minutesLeft(change) < 15

// What lists are sorted by

const last = Number.MAX_SAFE_INTEGER
const numberIn = (text: Figure | undefined, pattern = /-?\d+(\.\d+)?/) => Number(pattern.exec(String(text ?? ''))?.[0] ?? NaN)
/** Milliseconds, or NaN where there is none. */
export const timeOf = (time: string | null | undefined) => momentOf(time).getTime()

export const runsOutAt = ({ remainingDateTime }: RovingChange) => timeOf(remainingDateTime)

export const byTrack = ({ trackNo }: RovingChange) => numberIn(trackNo) || last

/** The one that is due first. */
export const byTime = ({ remainingDateTime, remainingMinute }: RovingChange) =>
  timeOf(remainingDateTime) || (known(remainingMinute) && !Number.isNaN(Number(remainingMinute)) ? Number(remainingMinute) : last)

/** The latest first, then all that aren't late. */
export const byLateness = ({ timeOutMinute }: RovingChange) => -(numberIn(timeOutMinute, /\d+(\.\d+)?/) || 0)

/** Those without roving first, then the one with the fewest layers; what nobody knows comes last. */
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
