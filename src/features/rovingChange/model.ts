import { formatDateTime, momentOf, NO_VALUE, number, record, text, time, type Read, type Reader } from '@/core'
import { currentTime } from '@/platform'
import type { OrderState } from '@/shared/orders'
import { count, t } from '@/texts'

/** Reads the number of a track, such as "3". Some back ends send it with words: "3号轨道" (track no. 3). */
export const readTrackNo: Reader<string | undefined> = sent => /\d+/.exec(text(sent) ?? '')?.[0]

/** A roving change: full roving bobbins are hung over a spinning frame. They arrive on a numbered track. */
export const readRovingChange = record({
  taskId: text,
  machineNo: text,
  trackNo: readTrackNo,
  /** The time at which the frame's roving runs out. */
  remainingDateTime: time,
  /** The minutes until the frame's roving runs out, counted from `toldAt`. Negative if the change is overdue. */
  remainingMinute: number,
  /** The time at which the back end sent `remainingMinute`, in milliseconds since 1970. */
  toldAt: number,
  timeOutMinute: text,
  /** The number of layers of roving left on the bobbins, or "无纱" for empty bobbins. */
  coarseYarnLayer: text,
  startUser: text,
  /** 9 once the roving change is completed. */
  taskStatus: number,
  joinStartTime: time,
  /** 9 if the user has joined the roving change. */
  joinStatus: number,
  joinNum: number,
  finishTime: time,
  /** The name of the previous shift, if that shift has left the change open. */
  earlierShift: text,
})
export type RovingChange = Read<typeof readRovingChange>

/** The states of a roving change, in the order in which lists sort them. */
const states = ['completed', 'joined', 'joinable', 'pending'] as const

export function stateOf({ taskStatus, joinStartTime, joinStatus }: RovingChange): typeof states[number] {
  if (taskStatus === 9) return 'completed'
  if (!joinStartTime) return 'pending'
  return joinStatus === 9 ? 'joined' : 'joinable'
}

/** The state of a roving change, with the action that a tap on it starts. */
export function stateBadges(change: RovingChange, readOnly: boolean): OrderState<'start' | 'join'>[] {
  const state = stateOf(change)
  const isKnown = !!change.taskId
  const changing = { text: t('roving_change.changing'), tone: 'waiting' } as const
  const people = change.joinNum ? [{ text: count(change.joinNum, t('careOrder.common.personUnit')), look: 'remark' } as const] : []
  if (state === 'completed') return [{ text: t('careOrder.status.completed'), tone: 'done' }]
  if (state === 'pending')
    return [
      readOnly
        ? { text: t('careOrder.status.unstart'), tone: 'alarm' }
        : { text: t('roving_change.start'), tone: 'quiet', act: isKnown && 'start' },
    ]
  if (readOnly) return [changing]
  return state === 'joined'
    ? [{ text: t('maintenance_order_module.joined'), tone: 'waiting' }, ...people, changing]
    : [{ text: t('careOrder.status.join'), tone: 'done', act: isKnown && 'join' }, ...people]
}

/** A worker in the ranking by the number of roving changes. */
export const readChanger = record({ rank: number, jobNumber: text, userName: text, count: number })
export type Changer = Read<typeof readChanger>

/** The place of a worker. All workers without a roving change share the place after the last one who has some. */
export function placeOf({ count, rank }: Changer, all: readonly Changer[]) {
  if (count) return rank
  const last = all.filter(changer => changer.count).pop()
  return last ? (last.rank ?? 0) + 1 : 1
}

/** The minutes until the frame's roving runs out. They count down until the roving change starts. */
function minutesLeft(change: RovingChange) {
  const { remainingMinute = NaN, toldAt } = change
  const hasStopped = toldAt === undefined || stateOf(change) !== 'pending'
  return remainingMinute - (hasStopped ? 0 : Math.max(0, Math.floor((currentTime().getTime() - toldAt) / 60_000)))
}

/** The delay of an overdue roving change, such as "12分钟". */
export function lateness(change: RovingChange) {
  const minutes = minutesLeft(change)
  return minutes < 0 ? count(-minutes, t('home_module.minute')) : NO_VALUE
}

/** Whether the frame's roving runs out within 15 minutes. */
export const isUrgent = (change: RovingChange) => minutesLeft(change) > 0 && minutesLeft(change) < 15

const last = Number.MAX_SAFE_INTEGER
const numberIn = (text = '', pattern = /-?\d+(\.\d+)?/) => Number(pattern.exec(text)?.[0])
/** Converts a time to milliseconds since 1970. Returns NaN without a time. */
export const timeOf = (time: string | undefined) => momentOf(time).getTime()

/** Writes a time without its seconds, such as "2025-06-18 14:20", since users enter none. */
export const toMinute = (time: string | undefined) => formatDateTime(time, { format: 'yyyy-MM-dd HH:mm', fallback: '' })

export const byTrack = ({ trackNo }: RovingChange) => numberIn(trackNo) || last

/** A sort key that puts the frame whose roving runs out next first. */
export const byTime = ({ remainingDateTime, remainingMinute = last }: RovingChange) => timeOf(remainingDateTime) || remainingMinute

/** A sort key that puts the most overdue roving change first, and changes that are on time last. */
export const byLateness = ({ timeOutMinute }: RovingChange) => -(numberIn(timeOutMinute, /\d+(\.\d+)?/) || 0)

/**
 * A sort key that puts frames without roving first, then those with the fewest layers left. Frames with an unknown
 * number come last.
 */
export function byLayers({ coarseYarnLayer }: RovingChange) {
  if (!coarseYarnLayer) return Infinity
  if (coarseYarnLayer.includes('无纱')) return 0
  const layers = numberIn(coarseYarnLayer)
  return Number.isNaN(layers) ? last : Math.max(0, layers)
}

export function compareStates(one: RovingChange, other: RovingChange) {
  const [state, otherState] = [stateOf(one), stateOf(other)]
  if (state !== otherState) return states.indexOf(state) - states.indexOf(otherState)
  const keyOf = state === 'completed' ? ({ finishTime }: RovingChange) => timeOf(finishTime) || last : byTime
  return keyOf(one) - keyOf(other)
}
