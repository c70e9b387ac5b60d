import { MINUTE, writeTime } from '../../clock'
import { chosen } from '../../endpoints'
import type { World } from '../../world'
import type { Machine } from '../machines/machines'
import type { Shift } from '../shifts/shifts'
import { breaksOf, knownUntil, spindlesOfFrame, type Break } from './breaks'

/**
 * A spindle counts as empty if its broken end isn't joined within `emptyAfter`, and as lagging if at least
 * `laggingFrom` ends break on it in a shift.
 */
const emptyAfter = 30 * MINUTE
const laggingFrom = 3

/**
 * The response fields for an abnormal spindle. `backwardDingCode` is its number. While the spindle is still abnormal,
 * it has no end time.
 */
function row(backwardDingCode: number, from: number, to: number, shift: Shift, until: number) {
  const isUnderWay = to > until && until < shift.end.getTime()
  const known = Math.min(to, until)
  return {
    backwardDingCode,
    startTime: writeTime(new Date(from)),
    endTime: isUnderWay ? undefined : writeTime(new Date(known)),
    duration: Math.round((known - from) / 1000),
  }
}

/** The spindles whose broken end wasn't joined within `emptyAfter`, even if it was joined later. */
function emptyOn(world: World, frame: Machine, shift: Shift, breaks = breaksOf(world, frame, shift)) {
  const until = knownUntil(world, shift)
  return breaks.filter(({ at, joined }) => Math.min(joined, until) - at > emptyAfter)
    .map(({ spindle, at, joined }) => row(spindle, at, joined, shift, until))
}

function laggingOn(world: World, frame: Machine, shift: Shift, breaks = breaksOf(world, frame, shift)) {
  const counts = new Map<number, number>()
  for (const { spindle } of breaks) counts.set(spindle, (counts.get(spindle) ?? 0) + 1)
  return [...counts].filter(([, count]) => count >= laggingFrom).sort(([, one], [, other]) => other - one)
    .map(([backwardDingCode, count], place) => ({ backwardDingCode, count, rank: place + 1 }))
}

/** The spindles of a frame that turn too slowly, so that their yarn gets too little twist. */
export function weakTwistOn(world: World, frame: Machine, shift: Shift) {
  const chance = world.random(`belts ${frame.machineId} ${shift.number}`)
  const until = knownUntil(world, shift)
  return Array.from({ length: chance.whole(0, 3) }, () => {
    const from = shift.start.getTime() + chance.whole(0, 690) * MINUTE
    const spindle = chance.whole(1, spindlesOfFrame)
    const to = from + chance.whole(4, 30) * MINUTE
    return { from, ...row(spindle, from, to, shift, until), twistNum: chance.whole(780, 960) }
  }).filter(({ from }) => from < until).map(({ from: _, ...spindle }) => spindle)
}

/** Functions that find the abnormal spindles of one kind, keyed by the number in requests: 0 lagging, 1 empty, 2 weak twist. */
const kinds = { 0: laggingOn, 1: emptyOn, 2: weakTwistOn }

export const abnormalOn = (world: World, type: string | undefined, frame: Machine, shift: Shift) =>
  kinds[chosen(Number(type), 0, 1, 2)](world, frame, shift)

/**
 * Counts the abnormal spindles of each kind on a frame. The caller passes the frame's broken ends, so that they are
 * computed only once.
 */
export const countAbnormal = (world: World, frame: Machine, shift: Shift, breaks: Break[]) => ({
  empty: emptyOn(world, frame, shift, breaks).length,
  lagging: laggingOn(world, frame, shift, breaks).length,
  weakTwist: weakTwistOn(world, frame, shift).length,
})
