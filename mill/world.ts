import { addTime, createClock, HOUR, type Clock } from './clock'
import { Random } from './random'
import { createSwitches, type Switches } from './switches'

/**
 * A simulated group of mills with all its data. Two worlds with the same seed and start hold the same data, but
 * changes in one don't affect the other.
 */
export interface World {
  clock: Clock
  now(): Date
  /** The time at which the simulation began. Earlier events are generated, later ones come from users and simulated people. */
  began: Date
  random(name: string): Random
  switches: Switches
  /** Requests to unknown paths, and errors in endpoints. Tests check that there are none. */
  faults: string[]
  /** The data that `defineEntity` has created. */
  entities: Map<unknown, unknown>
}

export function createWorld({ seed = 'mill', start }: { seed?: string, start?: Date | string } = {}): World {
  const clock = createClock()
  if (start) clock.set(start)
  return {
    clock,
    now: clock.now,
    began: clock.now(),
    random: name => new Random(`${seed}/${name}`),
    switches: createSwitches(),
    faults: [],
    entities: new Map(),
  }
}

/**
 * The time up to which the simulated people have done their work. They catch up only once an hour, so that records
 * don't change while a user works with them.
 */
export const workedUntil = ({ began, now }: World) => addTime(now(), -(now().getTime() - began.getTime()) % HOUR)

/**
 * Declares a part of a world's data. `build` creates it when it is first used, once for each world and for each set of
 * further arguments.
 */
export function defineEntity<State, Args extends unknown[] = []>(build: (world: World, ...args: Args) => State) {
  return (world: World, ...args: Args): State => {
    let states = world.entities
    let key: unknown = build
    for (const arg of args) {
      if (!states.has(key)) states.set(key, new Map())
      states = states.get(key) as World['entities']
      key = arg
    }
    if (!states.has(key)) states.set(key, build(world, ...args))
    return states.get(key) as State
  }
}
