import { writeDay } from '../../clock'
import { jobOfRole, type Job } from '../../data/jobs'
import { defineEntity, type World } from '../../world'
import type { Machine } from '../machines/machines'
import type { Factory } from '../people/factories'
import { people, type Person } from '../people/people'
import { ownShiftAt, takeShift } from '../shifts/roster'
import { keyOf, type Shift } from '../shifts/shifts'
import { turnOn } from '../shifts/turns'
import { processIn, usualMachines } from './usualMachines'

/** Somebody at a machine in a shift, or in a part of it. */
export interface Binding {
  machine: Machine
  person: Person
  shift: Shift
  job: Job
  share: number
  from: Date
  to: Date
}

/** Who is at a machine for a job, where leaders have changed it: by shift, then by machine and job. */
const changes = defineEntity('changed bindings', () => new Map<string, Map<string, Binding[]>>())

const changedIn = (world: World, shift: Shift) => changes(world).get(keyOf(shift)) ?? new Map<string, Binding[]>()
const slotOf = (machine: Machine, job: Job) => `${machine.machineId} ${job.codes[0]}`

/** What people tend in a shift that their turn brings, unless a leader changes it. */
function usualBindings(world: World, person: Person, shift: Shift): Binding[] {
  if (turnOn(world, person, writeDay(shift.start))?.number !== shift.number) return []
  const job = jobOfRole(person.post.roleCode)
  return usualMachines(world, person, processIn(person, shift)).map(machine => ({
    machine, person, shift, job, share: 1, from: shift.start, to: shift.end,
  }))
}

/** What a person tends in a shift, or has tended until somebody took his place. */
export function bindingsOf(world: World, person: Person, shift: Shift | undefined): Binding[] {
  if (!shift) return []
  const changed = changedIn(world, shift)
  const usual = usualBindings(world, person, shift)
  return !changed.size ? usual : inOrder([
    ...usual.filter(({ machine, job }) => !changed.has(slotOf(machine, job))),
    ...[...changed.values()].flat().filter(binding => binding.person === person),
  ])
}

/** Those that he has in the shift of a moment. */
export const bindingsAt = (world: World, person: Person, time: Date) => bindingsOf(world, person, ownShiftAt(world, person, time))

/** Who is at the machines of a process for a job. */
export function bindingsIn(world: World, factory: Factory, processCode: string, job: Job, shift: Shift): Binding[] {
  const changed = changedIn(world, shift)
  const staff = people(world).filter(
    person =>
      person.factory === factory
      && person.group === shift.group
      && job.roles.includes(person.post.roleCode)
      && processIn(person, shift) === processCode,
  )
  return inOrder([
    ...staff.flatMap(person => usualBindings(world, person, shift)).filter(({ machine }) => !changed.has(slotOf(machine, job))),
    ...[...changed.values()]
      .flat()
      .filter(({ machine, job: other }) => other === job && machine.factory === factory && machine.process.code === processCode),
  ])
}

const inOrder = (bindings: Binding[]) => bindings.sort((a, b) => a.machine.machineId.localeCompare(b.machine.machineId))

/** Who is at one machine for a job. */
export const bindingsAtMachine = (world: World, machine: Machine, job: Job, shift: Shift) =>
  bindingsIn(world, machine.factory, machine.process.code, job, shift).filter(binding => binding.machine === machine)

export function bind(world: World, machine: Machine, job: Job, shift: Shift, bindings: Binding[]) {
  const key = keyOf(shift)
  if (!changes(world).has(key)) changes(world).set(key, new Map())
  changes(world).get(key)!.set(slotOf(machine, job), bindings)
}

/** Takes a person's shift away, and with it what he would tend. */
export function freeDay(world: World, person: Person, day: string) {
  const shift = takeShift(world, person, day)
  for (const { machine, job } of bindingsOf(world, person, shift))
    bind(world, machine, job, shift, bindingsAtMachine(world, machine, job, shift).filter(binding => binding.person !== person))
}
