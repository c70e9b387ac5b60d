import { addTime, MINUTE } from '../../clock'
import { range } from '../../lists'
import type { World } from '../../world'
import type { Machine } from '../machines/machines'
import type { Shift } from '../shifts/shifts'

/** A doffing: all full bobbins of a spinning frame are replaced by empty ones. */
export interface Doffing {
  frame: Machine
  start: Date
  end: Date
  /** Metres of yarn on a full bobbin, at which a doffing should begin. `length` is the actual length. */
  standard: number
  length: number
  isStartedByHand: boolean
  /** Number of ends that break when the frame starts again after the doffing. */
  ends: number
}

export const isOffStandard = ({ standard, length }: Doffing) => length !== standard

/**
 * Generates the doffing number `turn` of a frame. Each frame has a rhythm of its own, independent of the shifts. A
 * few doffings come early, mostly because an operator starts them.
 */
function doffingAt(world: World, frame: Machine, rhythm: Rhythm, turn: number): Doffing {
  const chance = world.random(`doffing ${frame.machineId} ${turn}`)
  const isEarly = chance.chance(0.06)
  const full = isEarly ? 0.55 + 0.35 * chance.next() : 1
  const start = rhythm.first + (turn - 1 + full) * rhythm.minutes * MINUTE + chance.whole(-180, 180) * 1000
  const standard = 3200
  return {
    frame,
    start: new Date(start),
    end: new Date(start + chance.whole(130, 290) * 1000),
    standard,
    length: Math.round(standard * full),
    isStartedByHand: isEarly && chance.chance(0.7),
    ends: chance.whole(0, 6),
  }
}

interface Rhythm { minutes: number, first: number }

function rhythmOf(world: World, frame: Machine): Rhythm {
  const chance = world.random(`doffings ${frame.machineId}`)
  const minutes = chance.whole(190, 212)
  return { minutes, first: chance.whole(0, minutes * 60) * 1000 }
}

/** The doffings of a frame that end in a span of time. A doffing belongs to the shift in which it ends. */
export function doffingsBetween(world: World, frame: Machine, { start, end }: Pick<Shift, 'start' | 'end'>): Doffing[] {
  const rhythm = rhythmOf(world, frame)
  const turnAt = (time: Date) => (time.getTime() - rhythm.first) / rhythm.minutes / MINUTE
  return range(Math.floor(turnAt(start)), Math.ceil(turnAt(end)) + 1).map(turn => doffingAt(world, frame, rhythm, turn))
    .filter(doffing => doffing.end >= start && doffing.end < end)
}

export function nextDoffing(world: World, frame: Machine): Doffing {
  const now = world.now()
  const soon = { start: now, end: addTime(now, 500 * MINUTE) }
  return doffingsBetween(world, frame, soon).find(({ start }) => start > now)!
}
