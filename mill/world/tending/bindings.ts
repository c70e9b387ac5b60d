import { jobOfRole, type Job } from '../../data/jobs'
import { groupBy } from '../../lists'
import { defineEntity, type World } from '../../world'
import { type Machine, machinesIn } from '../machines/machines'
import type { Factory } from '../people/factories'
import { people, type Person } from '../people/people'
import { firstDayOfRequests } from '../shifts/habits'
import { expectedHours, ownShiftAt, presenceIn, returnFromLeave } from '../shifts/roster'
import { endOfWork, keyOf, type Shift } from '../shifts/shifts'
import { turnOn } from '../shifts/turns'
import { changeAt, cutOffAt, includesTime, resolveOverlaps, type ShareSpan } from '../shifts/timeSpans'
import { processIn, usualMachines } from './usualMachines'

/** A binding: a person works at a machine in a shift, or in a part of it. */
export interface Binding extends ShareSpan<Person> {
  machine: Machine
  shift: Shift
  job: Job
}

/** The id of a row that shows all machines of one person in one shift. */
export const mainId = ({ person, shift }: Binding) => `${person.workCode}.${keyOf(shift)}`

/** The bindings of a machine after its allocation was changed. */
interface ChangedMachine { bindings: Binding[], recorded: Date }

/** The machines for which the allocation was changed in a shift, keyed by machine and job. */
const changedIn = defineEntity((_, _shift: Shift) => new Map<string, ChangedMachine>())
const slotOf = (machine: Machine, job: Job) => `${machine.machineId} ${job.codes[0]}`

/** Whether the allocation of a machine in a shift was changed, by a leader or by an approved error report. */
export const isChangedByLeader = (world: World, machine: Machine, job: Job, shift: Shift) =>
  changedIn(world, shift).has(slotOf(machine, job))

/** The people in a shift group of a mill who do a job. */
const crewOf = defineEntity((world, factory: Factory, job: Job, group: string) =>
  people(world).filter(person => person.factory === factory && person.group === group && job.roles.includes(person.post.roleCode)))

/** The bindings to a person's regular machines in a shift, without changes by leaders. */
function usualBindings(world: World, person: Person, shift: Shift): Binding[] {
  if (turnOn(world, person, shift.day)?.number !== shift.number) return []
  const job = jobOfRole(person.post.roleCode)
  return usualMachines(world, person, processIn(person, shift)).map(machine => ({
    machine, person, shift, job, share: 1, from: shift.start, to: shift.end,
  }))
}

const inOrder = (bindings: Binding[]) => bindings.sort((a, b) => a.machine.machineId.localeCompare(b.machine.machineId))

/**
 * The planned bindings of a machine whose allocation was changed. A person who returns from a leave during the shift
 * takes the regular machines back from those who got them meanwhile, unless a leader has given the person other ones.
 */
function plannedAfterChange(world: World, { bindings, recorded }: ChangedMachine, usual: readonly Binding[]): Binding[] {
  return usual.reduce((planned, own) => {
    const { person, shift, job } = own
    const from = returnFromLeave(world, person, shift)
    if (!from || recorded >= from || !planned.some(binding => includesTime(binding, from))) return planned
    const regular = usualMachines(world, person, processIn(person, shift))
    const isGiven = (binding: Binding) =>
      binding.person === person && binding.to > from && (binding.machine === own.machine || !regular.includes(binding.machine))
    if ([...changedIn(world, shift).values()].some(changed => changed.bindings.some(isGiven))) return planned
    return [...job.isShared ? cutOffAt(planned, from) : planned, { ...own, from }]
  }, bindings)
}

/** The planned bindings at the machines of a process. Leaves and absences aren't considered. */
function plannedIn(world: World, factory: Factory, processCode: string, job: Job, shift: Shift): Binding[] {
  const changed = changedIn(world, shift)
  const usual = crewOf(world, factory, job, shift.group)
    .filter(person => processIn(person, shift) === processCode)
    .flatMap(person => usualBindings(world, person, shift))
  if (!changed.size) return usual
  return machinesIn(world, factory, processCode).flatMap(machine => {
    const own = usual.filter(binding => binding.machine === machine)
    const after = changed.get(slotOf(machine, job))
    return after ? plannedAfterChange(world, after, own) : own
  })
}

export const plannedAtMachine = (world: World, machine: Machine, job: Job, shift: Shift) =>
  plannedIn(world, machine.factory, machine.process.code, job, shift).filter(binding => binding.machine === machine)

/**
 * Returns the bindings of a machine that a change at `time` starts from: until then those of the people who were
 * really there, afterwards the planned ones. If `time` is in the future, the planned ones begin now.
 */
export function tendedOrPlanned(world: World, machine: Machine, job: Job, shift: Shift, time = world.now()): Binding[] {
  const now = thisSecond(world)
  return changeAt(time < now ? time : now, bindingsAtMachine(world, machine, job, shift), plannedAtMachine(world, machine, job, shift))
}

/** The planned bindings that last until the end of a shift. */
export const plannedAtEnd = (world: World, factory: Factory, processCode: string, job: Job, shift: Shift) =>
  plannedIn(world, factory, processCode, job, shift).filter(({ to }) => to >= shift.end)

/** Cache of the bindings in old shifts, which can no longer change. */
const oldBindings = defineEntity(() => new Map<string, Binding[]>())

/** The bindings at the machines of a process in a shift. Colleagues stand in for people who are on leave or absent. */
export function bindingsIn(world: World, factory: Factory, processCode: string, job: Job, shift: Shift): Binding[] {
  const { day } = shift
  const isOld = day < firstDayOfRequests(world) && !changedIn(world, shift).size
  const key = `${factory.factoryCode} ${processCode} ${job.codes[0]} ${keyOf(shift)}`
  const known = isOld && oldBindings(world).get(key)
  if (known) return [...known]

  const planned = plannedIn(world, factory, processCode, job, shift)
  const staff = [...new Set(planned.map(({ person }) => person))]
  const presence = new Map(staff.map(person => [person, presenceIn(world, person, shift)]))
  const isPresent = (person: Person, time: Date) => presence.get(person)!.some(span => includesTime(span, time))
  const isAlwaysThere = (person: Person) => {
    const [first] = presence.get(person)!
    return first !== undefined && first.from <= shift.start && first.to >= shift.end
  }
  const expected = new Map(staff.map(person => [person, expectedHours(world, person, shift)]))
  const edges = [...presence.values(), ...expected.values()].flat()
    .flatMap(({ from, to }) => [from, to]).filter(time => shift.start < time && time < shift.end)
  // Each colleague's place is drawn separately. Otherwise a replacement would give the work of others to other people.
  const standInFor = (machine: Machine) => {
    const placeOf = (person: Person) => world.random(`stand-in ${machine.machineId} ${shift.number} ${person.workCode}`).next()
    return (absent: readonly Person[], time: Date) => absent.some(person => expected.get(person)!.some(span => includesTime(span, time)))
      ? staff.filter(person => isPresent(person, time)).sort((one, other) => placeOf(one) - placeOf(other))[0]
      : undefined
  }

  const settled = inOrder(groupBy(planned, ({ machine }) => machine).flatMap(([machine, all]): Binding[] =>
    all.length === 1 && isAlwaysThere(all[0].person) ? all
      : resolveOverlaps(all, { isShared: job.isShared, isPresent, edges, standInFor: job.isShared && standInFor(machine) })))
  if (isOld) oldBindings(world).set(key, settled)
  return [...settled]
}

/** A person's bindings in a shift, including those that have ended. There can be several at the same machine. */
export const bindingsOf = (world: World, person: Person, shift: Shift | undefined): Binding[] =>
  shift ? ownBindings(world, person, shift, bindingsIn) : []

/** A person's planned bindings in a shift. Leaves and absences aren't considered. */
export const plannedOf = (world: World, person: Person, shift: Shift): Binding[] => ownBindings(world, person, shift, plannedIn)

function ownBindings(world: World, person: Person, shift: Shift, read: typeof bindingsIn): Binding[] {
  const own = jobOfRole(person.post.roleCode)
  const places = new Map([[`${processIn(person, shift)} ${own.codes[0]}`, { process: processIn(person, shift), job: own }]])
  for (const { machine, job, person: other } of [...changedIn(world, shift).values()].flatMap(({ bindings }) => bindings))
    if (other === person) places.set(`${machine.process.code} ${job.codes[0]}`, { process: machine.process.code, job })
  return inOrder([...places.values()].flatMap(({ process, job }) =>
    read(world, person.factory, process, job, shift).filter(binding => binding.person === person)))
}

/**
 * The moment whose bindings are shown for a shift: now for the running shift, the start of a coming one, the end of a
 * past one.
 */
export const momentOf = (world: World, shift: Shift) =>
  new Date(Math.max(shift.start.getTime(), Math.min(world.now().getTime(), endOfWork(shift).getTime() - 1)))

/** Keeps one of a person's bindings for each machine: the present one or, if there is none, the last one. */
export function mergeByMachine(world: World, bindings: readonly Binding[]): Binding[] {
  const merged = new Map<Machine, Binding>()
  for (const binding of bindings) {
    const known = merged.get(binding.machine)
    if (!known || (!includesTime(known, momentOf(world, binding.shift)) && binding.from > known.from)) merged.set(binding.machine, binding)
  }
  return [...merged.values()]
}

/**
 * The bindings to the machines that a person tends in a shift. In a past shift, all machines that the person tended
 * are included.
 */
export function tendedIn(world: World, person: Person, shift: Shift | undefined): Binding[] {
  const bindings = bindingsOf(world, person, shift)
  return shift && shift.end > world.now() ? bindings.filter(binding => includesTime(binding, momentOf(world, shift)))
    : mergeByMachine(world, bindings)
}

/** The bindings to the machines that a person tends in the shift at a time. */
export const tendedAt = (world: World, person: Person, time: Date) => tendedIn(world, person, ownShiftAt(world, person, time))

/** The bindings of all people who do a job at one machine. */
export const bindingsAtMachine = (world: World, machine: Machine, job: Job, shift: Shift) =>
  bindingsIn(world, machine.factory, machine.process.code, job, shift).filter(binding => binding.machine === machine)

/** Stores the bindings of a machine in a shift. If they overlap, the shares are changed so that they add up to 1. */
export function bind(world: World, machine: Machine, job: Job, shift: Shift, bindings: readonly Binding[]) {
  changedIn(world, shift).set(slotOf(machine, job), { bindings: resolveOverlaps(bindings, job), recorded: world.now() })
}

/** The present time without milliseconds, as in requests. */
const thisSecond = (world: World) => new Date(Math.floor(world.now().getTime() / 1000) * 1000)

/**
 * The time from which a leader's change to a shift applies. In a running shift this is now. A coming or past shift is
 * changed from its start.
 */
export function changesFrom(world: World, shift: Shift): Date {
  const now = thisSecond(world)
  return shift.start < now && now < endOfWork(shift) ? now : shift.start
}
