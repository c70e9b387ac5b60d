import { posts } from '../../data/posts'
import type { World } from '../../world'
import { colleaguesOf, type Person } from '../people/people'
import { shiftAt, shiftsOn, type Shift } from './shifts'

/** Whether a shift falls on a day worker's weekly free day, which is never the weekday on which the world begins. */
function restsIn(world: World, person: Person, { start }: Shift) {
  const mates = colleaguesOf(world, person)
  const half = Math.floor(mates.indexOf(person) * 2 / mates.length)
  const restDay = (shiftAt(world, world.began).start.getDay() + 1 + (posts.indexOf(person.post) + 3 * half) % 6) % 7
  return start.getDay() === restDay
}

/** The shift that a person's turn brings on a day, if any: what leaders change and leaves don't count here. */
export function turnOn(world: World, person: Person, day: string, shifts = shiftsOn(world, day, person.post.shift)): Shift | undefined {
  if (day < person.hired) return undefined
  return shifts.find(shift => person.group ? shift.group === person.group : !restsIn(world, person, shift))
}
