import type { Machine } from '../machines/machines'
import type { Person } from '../people/people'

/** A spinning frame gets new roving, from one of the tracks above the frames. */
export interface Change {
  id: string
  frame: Machine
  /** When the old roving runs out. Nobody has foretold what was only written down afterwards. */
  predicted?: Date
  track: number
  started?: Date
  /** When the button at the machine head is pressed; known as soon as the change has begun. */
  finish?: Date
  /** The one who started it comes first. */
  members: { person: Person, at: Date }[]
  /** Ends that break in it. */
  ends: number
}

export const isStarted = ({ started }: Change) => started !== undefined
export const isFinished = ({ finish }: Change, now: Date) => finish !== undefined && finish <= now
export const membersAt = ({ members }: Change, now: Date) => members.filter(({ at }) => at <= now)
export const isMember = (change: Change, person: Person, now: Date) => membersAt(change, now).some(member => member.person === person)
