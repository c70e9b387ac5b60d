import type { CareItem } from '../../data/care'
import type { Machine } from '../machines/machines'
import type { Person } from '../people/people'
import type { Wiping, Workshop } from '../wipings/wiping'

/** What people have made of an order. */
export interface Work {
  /** In the order in which they have joined. */
  members: { person: Person, at: Date, isUser?: true }[]
  done?: Date
  /** When somebody gave it back: others take it on a later occasion. */
  givenBack?: Date
}

/** The order to care for one part of a machine. */
export interface Care extends Work {
  id: string
  workshop: Workshop
  machine: Machine
  item: CareItem
  /** The days for which it is planned, both included. */
  from: string
  to: string
  /** It is done while the machine stands for this one; none where the machine may run. */
  wiping?: Wiping
}

export const isIn = ({ members }: Care, person: Person) => members.some(member => member.person === person)

/** The machine stands, or needn't. */
export const canBegin = ({ wiping, from }: Care, today: string) => wiping ? wiping.started !== undefined : from <= today
