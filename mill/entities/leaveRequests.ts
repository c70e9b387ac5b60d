/*
 * Works out which days a leave covers and how many shifts it costs. daysOf turns the two dates
 * into a checked list of days, leaveDays weighs them against the roster, and checkedLeave adds the
 * result to a form.
 */
import { HOUR, readTime, writeDay } from '../clock'
import { leaveTypes } from '../data/requests'
import { endpoints, refuse } from '../endpoints'
import type { World } from '../world'
import { halvesOn, type Leave } from './leaves'
import type { Person } from './people'
import { shiftOn } from './roster'

/** Longer than that nobody is away. */
const mostDays = 366

export function daysOf({ leaveStartDate, leaveEndDate }: Leave): string[] {
  const [from, to] = [leaveStartDate, leaveEndDate].map(text => readTime(String(text).slice(0, 10))) as [Date, Date]
  // Both ends count, so the 3rd to the 5th are 3 days. Rounding absorbs an hour gained or lost
  // when clocks change.
  const length = Math.round((to.getTime() - from.getTime()) / (24 * HOUR)) + 1
  if (length < 1) refuse('结束时间不能早于开始时间')
  if (length > mostDays) refuse('请假时间过长')
  // Counts in calendar days, and Date carries a day past the end of a month into the next.
  return Array.from({ length }, (_, place) => writeDay(new Date(from.getFullYear(), from.getMonth(), from.getDate() + place)))
}

/** The shifts that somebody would miss, halves as such; a day off counts nothing. */
export const leaveDays = (world: World, person: Person, leave: Leave) =>
  daysOf(leave).filter(day => shiftOn(world, person, day)).reduce((sum, day) => sum + halvesOn(leave, day).filter(Boolean).length / 2, 0)

/** What a form says of a leave that can still be agreed to. */
export function checkedLeave(world: World, person: Person, form: Partial<Leave>) {
  const leave: Leave = { leaveStartDate: '', leaveEndDate: '', leaveStartDateType: 0, leaveEndDateType: 0, ...form }
  const [first] = daysOf(leave)
  if (first! < writeDay(world.now())) refuse('请假时间不能早于今天')
  // The count comes last and replaces any that the form brought along.
  return { ...form, leaveDays: leaveDays(world, person, leave) }
}

export default endpoints({
  'GET task/flowBusiness/getLeaveType': () => leaveTypes.map((label, place) => ({ value: String(place + 1), label })),

  'GET task/flowBusiness/getTimeRangeDutySchedule': ({ world, user, query }) =>
    leaveDays(world, user, query as unknown as Leave),
})
