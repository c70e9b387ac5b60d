import type { CareItem } from '../../data/care'
import type { Machine } from '../machines/machines'
import type { Person } from '../people/people'
import type { Wiping, Workshop } from '../wipings/wiping'

/** The work done on an order so far. */
export interface Work {
  /** In the order of joining. */
  members: { person: Person, at: Date, isUser?: true }[]
  done?: Date
  /** When the order was last given back. The simulated people take it again later. */
  givenBack?: Date
}

/** An order to care for one part of a machine. */
export interface Care extends Work {
  id: string
  workshop: Workshop
  machine: Machine
  item: CareItem
  /** The planned days, both included. */
  from: string
  to: string
  /** The wiping during which the work is done. Undefined if the machine may run meanwhile. */
  wiping?: Wiping
}

export const isIn = ({ members }: Care, person: Person) => members.some(member => member.person === person)

/** Whether work can begin: the machine stands for its wiping, or may run. */
export const canBegin = ({ wiping, from }: Care, today: string) => wiping ? wiping.started !== undefined : from <= today
