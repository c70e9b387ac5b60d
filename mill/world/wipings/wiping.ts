import type { WipingCrew } from '../../data/wipings'
import type { Machine } from '../machines/machines'
import type { Factory } from '../people/factories'
import type { Person } from '../people/people'

export interface Workshop { factory: Factory, crew: WipingCrew }

/** An order to wipe a machine. The machines of a blowing line are wiped together. */
export interface Wiping {
  id: string
  machines: readonly [Machine, ...Machine[]]
  workshop: Workshop
  /** The planned day. */
  planned: string
  /** When a user moved or cancelled the wiping. The simulated people start it again later. */
  putOff?: Date
  /** The user who cancelled the last start. */
  cancelledBy?: Person
  leader?: Person
  /** Whether a user started the wiping. The simulated people don't score it then. */
  isStartedByUser?: true
  started?: Date
  /** When the machine runs again. Known as soon as the wiping begins. */
  finish?: Date
  /** People who joined the leader. */
  members: { person: Person, at: Date }[]
}

export const isDone = ({ finish }: Wiping, now: Date) => finish !== undefined && finish <= now
export const isRunning = (wiping: Wiping, now: Date) => wiping.started !== undefined && !isDone(wiping, now)

/** 0 waiting, 1 under way, 2 done. */
export const statusOf = (wiping: Wiping, now: Date) => isDone(wiping, now) ? 2 : wiping.started ? 1 : 0

export const isIn = ({ leader, members }: Wiping, person: Person) => leader === person || members.some(member => member.person === person)

export const isFrame = ({ machines: [{ process }] }: Wiping) => process.code === 'WP_Spinning'

const electrician = 'DQWXG_USER'
export const withElectrician = ({ members }: Wiping) => members.some(({ person }) => person.post.roleCode === electrician)

export const canLead = ({ workshop }: Wiping, { post }: Person) => workshop.crew.leaders.includes(post.roleCode)
export const canHelp = (wiping: Wiping, person: Person) =>
  canLead(wiping, person) || [...wiping.workshop.crew.helpers, electrician].includes(person.post.roleCode)
