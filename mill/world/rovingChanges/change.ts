import type { Machine } from '../machines/machines'
import type { Person } from '../people/people'

/** A spinning frame gets new roving from one of the tracks above the frames. */
export interface Change {
  id: string
  frame: Machine
  /** The predicted end of the old roving. Undefined for changes that were recorded afterwards. */
  predicted?: Date
  track: number
  started?: Date
  /** When the finish button at the machine is pressed. Known as soon as the change begins. */
  finish?: Date
  /** The person who started the change comes first. */
  members: { person: Person, at: Date }[]
  /** Number of ends that break during the change. */
  ends: number
}

export const isStarted = ({ started }: Change) => started !== undefined
export const isFinished = ({ finish }: Change, now: Date) => finish !== undefined && finish <= now
export const membersAt = ({ members }: Change, now: Date) => members.filter(({ at }) => at <= now)
export const isMember = (change: Change, person: Person, now: Date) => membersAt(change, now).some(member => member.person === person)
