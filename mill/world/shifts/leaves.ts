import type { World } from '../../world'
import type { Person } from '../people/people'
import { isApprovedBy, type Request } from '../workflow/request'
import { requestsOf } from '../workflow/store'
import { firstDayOfRequests, habitOn } from './habits'

/** Whether a person is away in the first half of a shift, and in the second. */
type Halves = [first: boolean, second: boolean]

/**
 * The form of a leave. Its first and last day each have a type: 0 for the whole day, 1 for its first half, 2 for its
 * second half.
 */
export interface Leave {
  leaveStartDate: string
  leaveEndDate: string
  leaveStartDateType: number | string
  leaveEndDateType: number | string
}

export function halvesOn({ leaveStartDate, leaveEndDate, leaveStartDateType, leaveEndDateType }: Leave, day: string): Halves {
  const [first, last] = [leaveStartDate.slice(0, 10), leaveEndDate.slice(0, 10)]
  if (day < first || day > last) return [false, false]
  const [from, to] = [day === first && Number(leaveStartDateType) === 2 ? 1 : 0, day === last && Number(leaveEndDateType) === 1 ? 0 : 1]
  return [from === 0, to === 1 && from <= to]
}

const leaveOf = (request: Request) => request.form() as Leave

/**
 * Whether a person is on approved leave in the first and in the second half of a day. For days long ago there are no
 * requests, so `habitOn` decides.
 */
export function leaveOn(world: World, person: Person, day: string, knownAt = world.now()): Halves {
  if (day < firstDayOfRequests(world)) return habitOn(world, person, day) === '请假' ? [true, true] : [false, false]
  const all = requestsOf(world, person, 'P003').filter(request => isApprovedBy(request, knownAt)).map(request => halvesOn(leaveOf(request), day))
  return [all.some(([first]) => first), all.some(([, second]) => second)]
}

/** Whether a person is on leave for the whole day. */
export const isAway = (world: World, person: Person, day: string) => leaveOn(world, person, day).every(Boolean)

/** Whether a person is on leave for a day or for a half of it. */
export const isOnLeave = (world: World, person: Person, day: string) => leaveOn(world, person, day).some(Boolean)
