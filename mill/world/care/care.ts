import type { CareItem } from '../../data/care'
import type { Machine } from '../machines/machines'
import type { Person } from '../people/people'
import type { Wiping, Workshop } from '../wipings/wiping'

/** The work done so far on a care order. */
export interface Work {
  /** The people who take part in the work, in the order of joining. */
  members: { person: Person, at: Date, isUser?: true }[]
  done?: Date
  /** The time at which a user last gave the care order back. The simulated people take it over later. */
  givenBack?: Date
}

/** An order to care for one part of a machine, for example to lubricate it. */
export interface Care extends Work {
  id: string
  workshop: Workshop
  machine: Machine
  item: CareItem
  /** The first and the last day on which the work is planned. */
  from: string
  to: string
  /** The wiping during which the work is done. Undefined if the machine can run during the work. */
  wiping?: Wiping
}

export const isIn = ({ members }: Care, person: Person) => members.some(member => member.person === person)

/**
 * Whether work on a care order can begin. If the work is done during a wiping, the wiping must have begun. Otherwise
 * the planned day must have come.
 */
export const canBegin = ({ wiping, from }: Care, today: string) => wiping ? wiping.started !== undefined : from <= today
