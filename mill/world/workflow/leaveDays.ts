import { DAY, readTime, writeDay } from '../../clock'
import { refuse } from '../../endpoints'
import { sum } from '../../figures'
import type { World } from '../../world'
import type { Person } from '../people/people'
import { halvesOn, type Leave } from '../shifts/leaves'
import { costsLeave, ownShiftAt } from '../shifts/roster'
import { endOfWork } from '../shifts/shifts'

/** Longest possible leave, in days. */
const maxDays = 366

export function daysOf({ leaveStartDate, leaveEndDate }: Leave): string[] {
  const [from, to] = [leaveStartDate, leaveEndDate].map(text => readTime(String(text).slice(0, 10))) as [Date, Date]
  const length = Math.round((to.getTime() - from.getTime()) / DAY) + 1
  if (length < 1) refuse('结束时间不能早于开始时间')
  if (length > maxDays) refuse('请假时间过长')
  return Array.from({ length }, (_, place) => writeDay(new Date(from.getFullYear(), from.getMonth(), from.getDate() + place)))
}

/** Number of working days that a leave takes. A half day counts as 0.5, and free days don't count. */
export const leaveDays = (world: World, person: Person, leave: Leave) =>
  sum(daysOf(leave).filter(day => costsLeave(world, person, day)), day => halvesOn(leave, day).filter(Boolean).length / 2)

/**
 * The first day for which a person can ask for leave: the day on which the running shift began, until the person's work
 * in it ends. After that it is today.
 */
export function firstLeaveDay(world: World, person: Person) {
  const shift = ownShiftAt(world, person, world.now())
  return shift && world.now() < endOfWork(shift) ? shift.day : writeDay(world.now())
}
