import { operating } from '../../data/jobs'
import { sum, tenths } from '../../figures'
import type { World } from '../../world'
import type { Machine } from '../machines/machines'
import type { Factory } from '../people/factories'
import { type Person, rankMates } from '../people/people'
import type { Shift } from '../shifts/shifts'
import { bindingsIn, bindingsOf, type Binding } from '../tending/bindings'
import { isWorking, workOf } from './work'

/** The output of one person on one machine in a shift. */
export interface Run { person: Person, machine: Machine, shift: Shift, kg: number }

/** Adds up what each person produced on each machine. A person can leave a machine and return to it in the same shift. */
function runsAt(world: World, shift: Shift, bindings: readonly Binding[]): Run[] {
  const runs = new Map<string, Run>()
  const kgUntil = (machine: Machine, time: Date) =>
    time <= shift.start ? 0 : workOf(world, machine, shift, time < world.now() ? time : world.now()).kg
  for (const { person, machine, job, share, from, to } of bindings) {
    if (!isWorking(machine) || !operating.includes(job)) continue
    const key = `${person.workCode} ${machine.machineId}`
    const kg = share * (kgUntil(machine, to) - kgUntil(machine, from))
    runs.set(key, { person, machine, shift, kg: kg + (runs.get(key)?.kg ?? 0) })
  }
  return [...runs.values()]
}

export const runsOf = (world: World, person: Person, shift: Shift): Run[] => runsAt(world, shift, bindingsOf(world, person, shift))

/** The output of each person on each machine of a process in a shift. */
export const runsIn = (world: World, factory: Factory, processCode: string, shift: Shift): Run[] =>
  runsAt(world, shift, operating.flatMap(job => bindingsIn(world, factory, processCode, job, shift)))

export const kgOf = (runs: readonly Run[]) => tenths(sum(runs, ({ kg }) => kg))

/** Ranks the people who have the same post and mill as a person, by their output in some shifts. */
export const rankedWith = (world: World, person: Person, shifts: readonly Shift[]) =>
  rankMates(world, person, mate => kgOf(shifts.flatMap(shift => runsOf(world, mate, shift))))
