/*
 * Lists the attendance of a leader's team on the day in `planTime`, or on the current day without
 * one.
 */
import { writeDay } from '../../clock'
import type { World } from '../../world'
import { type Person, teamOf } from '../people/people'
import { attendanceOf } from './attendance'

export const teamOn = (world: World, leader: Person, planTime: string | undefined) => {
  const day = planTime?.slice(0, 10) ?? writeDay(world.now())
  return teamOf(world, leader).map(person => attendanceOf(world, person, day))
}
