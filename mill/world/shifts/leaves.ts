import type { World } from '../../world'
import type { Person } from '../people/people'
import { isAgreedBy, type Request } from '../workflow/request'
import { requestsOf } from '../workflow/store'
import { firstDayAsked, habitOn } from './habits'

/** Which halves of a shift somebody is away. */
type Halves = [first: boolean, second: boolean]

/** What the form of a leave holds: days, and of the first and the last 0 the whole, 1 the first or 2 the second half. */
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

/** Somebody is away as long as it was agreed. Who asked for what long ago nobody knows any more. */
export function leaveOn(world: World, person: Person, day: string, knownAt = world.now()): Halves {
  if (day < firstDayAsked(world)) return habitOn(world, person, day) === '请假' ? [true, true] : [false, false]
  const all = requestsOf(world, person, 'P003').filter(request => isAgreedBy(request, knownAt)).map(request => halvesOn(leaveOf(request), day))
  return [all.some(([first]) => first), all.some(([, second]) => second)]
}

/** All of the shift. */
export const isAway = (world: World, person: Person, day: string) => leaveOn(world, person, day).every(Boolean)

/** All or a half of it. */
export const isOnLeave = (world: World, person: Person, day: string) => leaveOn(world, person, day).some(Boolean)
