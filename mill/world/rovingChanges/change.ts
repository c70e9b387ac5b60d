import type { Machine } from '../machines/machines'
import type { Person } from '../people/people'

/** A roving change: a spinning frame gets full roving bobbins from one of the tracks above the frames. */
export interface Change {
  id: string
  frame: Machine
  /** The time at which the old roving should run out. Undefined if the roving change wasn't predicted. */
  predicted?: Date
  track: number
  started?: Date
  /**
   * The time at which a worker presses the finish button at the machine. It is generated when the roving change
   * begins, so it can lie in the future.
   */
  finish?: Date
  /** The people who take part in the roving change. The first one started it. */
  members: { person: Person, at: Date }[]
  /** Number of ends that break during the roving change. */
  ends: number
}

export const isStarted = ({ started }: Change) => started !== undefined
export const isFinished = ({ finish }: Change, now: Date) => finish !== undefined && finish <= now
export const membersAt = ({ members }: Change, now: Date) => members.filter(({ at }) => at <= now)
export const isMember = (change: Change, person: Person, now: Date) => membersAt(change, now).some(member => member.person === person)
