import type { World } from '../../world'
import type { Person } from '../people/people'
import { isApprovedBy } from '../workflow/request'
import { requestsOf } from '../workflow/store'
import { firstDayOfRequests, habitOn } from './habits'
import { middleOf, type Shift } from './shifts'
import type { TimeSpan } from './timeSpans'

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

/** The time in a shift that a leave covers, and the time at which the leave was approved. */
interface LeaveSpan extends TimeSpan { approved: Date }

/** The approved leaves of a person in a shift. For days long ago there are no requests, so `habitOn` decides. */
export function leavesIn(world: World, person: Person, shift: Shift, knownAt = world.now()): LeaveSpan[] {
  const { day } = shift
  if (day < firstDayOfRequests(world))
    return habitOn(world, person, day) === '请假' ? [{ from: shift.start, to: shift.end, approved: shift.start }] : []
  return requestsOf(world, person, 'P003').filter(request => isApprovedBy(request, knownAt)).flatMap(request => {
    const [first, second] = halvesOn(request.form() as Leave, day)
    const middle = middleOf(shift)
    const approved = request.steps.at(-1)!.decision!.at
    return first || second ? [{ from: first ? shift.start : middle, to: second ? shift.end : middle, approved }] : []
  })
}
