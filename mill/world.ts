import { createClock, HOUR, type Clock } from './clock'
import { Random } from './random'
import { createSwitches, type Switches } from './switches'

/** One simulated mill group. Two worlds of one seed and one start are alike and know nothing of each other. */
export interface World {
  clock: Clock
  now(): Date
  /** When this world began: what has happened before was made up, what happens after is done by people. */
  began: Date
  random(name: string): Random
  switches: Switches
  /** Unknown paths and crashed endpoints, for tests to see. */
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

/** The people of the mill catch up with their work once an hour: in between nobody takes from users what they are looking at. */
export const workedUntil = ({ began, now }: World) => new Date(now().getTime() - (now().getTime() - began.getTime()) % HOUR)

/** A kind of record that a world holds; built when first asked for, once a world. */
export function defineEntity<State>(name: string, build: (world: World) => State): (world: World) => State {
  return world => {
    if (!world.entities.has(name)) world.entities.set(name, build(world))
    return world.entities.get(name) as State
  }
}
