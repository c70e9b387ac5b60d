import type { WipingCrew } from '../../data/wipings'
import type { Machine } from '../machines/machines'
import type { Factory } from '../people/factories'
import type { Person } from '../people/people'

export interface Workshop { factory: Factory, crew: WipingCrew }

/** A wiping of a machine, planned or begun. The machines of a blowing line are wiped together. */
export interface Wiping {
  id: string
  machines: readonly [Machine, ...Machine[]]
  workshop: Workshop
  /** The day for which the wiping is planned. */
  planned: string
  /** The time at which a user moved or cancelled the wiping. The simulated people only start it later than that. */
  putOff?: Date
  /** The user who cancelled the wiping after it had begun. */
  cancelledBy?: Person
  leader?: Person
  /** Whether a user started the wiping. The simulated people then leave its first score to the users. */
  isStartedByUser?: true
  started?: Date
  /**
   * The time at which the machine runs again. A time in the future is generated when the wiping begins, and corrected
   * when the leader ends the wiping.
   */
  finish?: Date
  /** The people who help the wiping leader. */
  members: { person: Person, at: Date }[]
}

export const isDone = ({ finish }: Wiping, now: Date) => finish !== undefined && finish <= now
export const isRunning = (wiping: Wiping, now: Date) => wiping.started !== undefined && !isDone(wiping, now)

/** Status of a wiping: 0 waiting, 1 under way, 2 done. */
export const statusOf = (wiping: Wiping, now: Date) => isDone(wiping, now) ? 2 : wiping.started ? 1 : 0

export const isIn = ({ leader, members }: Wiping, person: Person) => leader === person || members.some(member => member.person === person)

export const isFrame = ({ machines: [{ process }] }: Wiping) => process.code === 'WP_Spinning'

const electrician = 'DQWXG_USER'
export const withElectrician = ({ members }: Wiping) => members.some(({ person }) => person.post.roleCode === electrician)

export const canLead = ({ workshop }: Wiping, { post }: Person) => workshop.crew.leaders.includes(post.roleCode)
export const canHelp = (wiping: Wiping, person: Person) =>
  canLead(wiping, person) || [...wiping.workshop.crew.helpers, electrician].includes(person.post.roleCode)
