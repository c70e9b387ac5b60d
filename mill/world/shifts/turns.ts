import { posts } from '../../data/posts'
import type { World } from '../../world'
import { colleaguesOf, type Person } from '../people/people'
import { shiftAt, shiftsOn, type Shift } from './shifts'

/**
 * Whether a day worker has the weekly free day on the day of this shift. It is never the weekday on which the
 * simulation begins.
 */
function restsIn(world: World, person: Person, { start }: Shift) {
  const mates = colleaguesOf(world, person)
  const half = Math.floor(mates.indexOf(person) * 2 / mates.length)
  const restDay = (shiftAt(world, world.began).start.getDay() + 1 + (posts.indexOf(person.post) + 3 * half) % 6) % 7
  return start.getDay() === restDay
}

/** A person's regular shift on a day, without leaves and without changes by leaders. Undefined on free days. */
export function turnOn(world: World, person: Person, day: string, shifts = shiftsOn(world, day, person.post.shift)): Shift | undefined {
  if (day < person.hired) return undefined
  return shifts.find(shift => person.group ? shift.group === person.group : !restsIn(world, person, shift))
}
