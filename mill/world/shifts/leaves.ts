import type { World } from '../../world'
import type { Person } from '../people/people'
import { isApprovedBy, type Request } from '../workflow/request'
import { requestsOf } from '../workflow/store'
import { firstDayOfRequests, habitOn } from './habits'

/** The halves of a shift during which a person is away. */
type Halves = [first: boolean, second: boolean]

/** The form of a leave. The types are 0 for the whole day, 1 for its first half, 2 for its second. */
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
 * The halves of a day on which a person is on approved leave. Requests from long ago aren't kept; generated days
 * stand in for them.
 */
export function leaveOn(world: World, person: Person, day: string, knownAt = world.now()): Halves {
  if (day < firstDayOfRequests(world)) return habitOn(world, person, day) === '请假' ? [true, true] : [false, false]
  const all = requestsOf(world, person, 'P003').filter(request => isApprovedBy(request, knownAt)).map(request => halvesOn(leaveOf(request), day))
  return [all.some(([first]) => first), all.some(([, second]) => second)]
}

/** Whether a person is on leave for the whole shift. */
export const isAway = (world: World, person: Person, day: string) => leaveOn(world, person, day).every(Boolean)

/** Whether a person is on leave for the shift or a half of it. */
export const isOnLeave = (world: World, person: Person, day: string) => leaveOn(world, person, day).some(Boolean)
