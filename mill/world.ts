import { createClock, HOUR, type Clock } from './clock'
import { Random } from './random'
import { createSwitches, type Switches } from './switches'

/** One simulated group of mills. Worlds with the same seed and start are equal and independent. */
export interface World {
  clock: Clock
  now(): Date
  /** The start of the simulation. Earlier events are generated, later ones are made by users and simulated people. */
  began: Date
  random(name: string): Random
  switches: Switches
  /** Unknown paths and crashed endpoints, for tests to check. */
  faults: string[]
  entities: Map<string, unknown>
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

/** The simulated people catch up with their work once an hour, so that records don't change under the user's hands in between. */
export const workedUntil = ({ began, now }: World) => new Date(now().getTime() - (now().getTime() - began.getTime()) % HOUR)

/** Declares a kind of record. `build` runs once for each world, when it is first used. */
export function defineEntity<State>(name: string, build: (world: World) => State): (world: World) => State {
  return world => {
    if (!world.entities.has(name)) world.entities.set(name, build(world))
    return world.entities.get(name) as State
  }
}
