import { HOUR, readTime } from '../clock'
import type { World } from '../world'
import type { Person } from './people'

/** So far ahead people have arranged their leaves when the world begins. */
const arranged = 5 * 24 * HOUR

/** Whether somebody is away on a day on which he would work. */
export const isOnLeave = (world: World, person: Person, day: string) =>
  readTime(day).getTime() < world.began.getTime() + arranged && world.random(`leave ${person.workCode} ${day}`).chance(0.02)
