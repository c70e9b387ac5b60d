import type { World } from '../../world'
import type { Machine } from '../machines'
import { people, type Person } from '../people'
import type { Factory } from '../places'
import type { Shift } from '../shifts'
import { tendedAt } from '../tending'
import { isWorking, tenths, workOf } from '../work'
import { isOperator } from './scope'

/** What somebody has turned out on one machine in a shift. */
export interface Run { person: Person; machine: Machine; shift: Shift; kg: number }

export const runsOf = (world: World, person: Person, shift: Shift): Run[] =>
  isOperator(person)
    ? tendedAt(world, person, shift.start).filter(isWorking).map(machine => ({ person, machine, shift, kg: workOf(world, machine, shift).kg }))
    : []

/** Who runs the machines of a process in a shift. */
export const runsIn = (world: World, factory: Factory, processCode: string, shift: Shift): Run[] =>
  people(world)
    .filter(person => person.factory === factory && person.group === shift.group)
    .flatMap(person => runsOf(world, person, shift))
    .filter(({ machine }) => machine.process.code === processCode)

export const kgOf = (runs: readonly Run[]) => tenths(runs.reduce((sum, { kg }) => sum + kg, 0))

/** Some runs by process, person or shift, in the order in which these come. */
export function groupRuns<Key>(runs: readonly Run[], keyOf: (run: Run) => Key) {
  const groups = new Map<Key, Run[]>()
  for (const run of runs) groups.set(keyOf(run), [...groups.get(keyOf(run)) ?? [], run])
  return [...groups]
}

/** The people of one post and mill by what they have turned out in some shifts, the best first; equals share a place. */
export function rankedWith(world: World, person: Person, shifts: readonly Shift[]) {
  const all = people(world)
    .filter(({ post, factory }) => post === person.post && factory === person.factory)
    .map(mate => ({ person: mate, output: kgOf(shifts.flatMap(shift => runsOf(world, mate, shift))) }))
    .filter(({ output }) => output > 0)
    .sort((one, other) => other.output - one.output)
  return all.map(mate => ({ ...mate, rank: all.findIndex(({ output }) => output === mate.output) + 1 }))
}
