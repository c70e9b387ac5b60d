import { addTime } from '../../clock'
import { type Job, jobOfRole } from '../../data/jobs'
import { refuse } from '../../endpoints'
import { sum } from '../../figures'
import { groupBy } from '../../lists'
import type { World } from '../../world'
import { type Machine, machinesIn } from '../machines/machines'
import type { Factory } from '../people/factories'
import type { Person } from '../people/people'
import { checkCanWork, checkOpen, giveBack, joinShift, presenceIn } from '../shifts/roster'
import { endOfWork, type Shift, shiftOf } from '../shifts/shifts'
import { cutOffAt, duringSpans, firstStart, includesTime } from '../shifts/timeSpans'
import {
  bind, type Binding, bindingsAtMachine, bindingsIn, bindingsOf, changesFrom, isChangedByLeader, momentOf, plannedAtEnd, tendedOrPlanned,
} from './bindings'
import { processIn } from './usualMachines'

/**
 * Lets a person work in a shift from `time` on. Somebody whose shift was removed while it ran returns without the former
 * machines: these keep the people whom they have now.
 */
export function join(world: World, person: Person, shift: Shift, time: Date) {
  giveBack(world, person, shift)
  const isThere = presenceIn(world, person, shift).some(({ to }) => to > time)
  const job = jobOfRole(person.post.roleCode)
  const before = bindingsIn(world, person.factory, processIn(person, shift), job, shift)
  joinShift(world, person, shift, time)
  const regained = isThere ? [] : bindingsOf(world, person, shift).filter(binding => binding.job === job && includesTime(binding, time))
  for (const { machine } of regained) bind(world, machine, job, shift, before.filter(binding => binding.machine === machine))
}

/** The people whom a leader removes from a machine, and those whom the leader puts there with their shares. */
export interface Allocation { machine: Machine, removed: Person[], added: { person: Person, share: number }[] }

/**
 * The time from which an allocation of a machine applies. In a past shift, leaders see and change the people who were
 * there at its end, so those who left before keep their hours.
 */
function allocatedFrom(world: World, machine: Machine, job: Job, shift: Shift): Date {
  if (world.now() < endOfWork(shift)) return changesFrom(world, shift)
  const all = bindingsAtMachine(world, machine, job, shift)
  const atEnd = all.filter(binding => includesTime(binding, momentOf(world, shift)))
  const changes = atEnd.length ? atEnd.map(({ from }) => from) : all.map(({ to }) => to)
  return new Date(Math.max(shift.start.getTime(), ...changes.map(Number)))
}

/** Returns who is at a machine from `from` on once an allocation is applied. Refuses shares that don't add up to 1. */
function allocated(world: World, { machine, removed, added }: Allocation, job: Job, shift: Shift, from: Date): Binding[] {
  const changed = [...removed, ...added.map(({ person }) => person)]
  if (added.some(({ share }) => !(share > 0 && share <= 1))) refuse('系数必须在0-1之间')
  if (new Set(added.map(({ person }) => person)).size < added.length) refuse('同一人员不能重复分配')
  const stay = bindingsAtMachine(world, machine, job, shift)
    .filter(binding => includesTime(binding, from) && !changed.includes(binding.person))
  const next = [...stay, ...added].map(({ person, share }): Binding => ({ machine, job, shift, person, share, from, to: shift.end }))
  const isWhole = !next.length || Math.round(sum(next, ({ share }) => share) * 100) === 100
  if (job.isShared && !isWhole) refuse(`${machine.machineName}的系数总和必须等于1`)
  return next
}

/** Allocates people to machines in a shift. They join the shift if they don't work in it yet. */
export function allocate(world: World, job: Job, shift: Shift, allocations: readonly Allocation[]) {
  checkOpen(world, shift)
  const changes = allocations.map(allocation => {
    const { machine } = allocation
    const from = allocatedFrom(world, machine, job, shift)
    return {
      machine,
      before: cutOffAt(tendedOrPlanned(world, machine, job, shift), from),
      next: allocated(world, allocation, job, shift, from),
    }
  })
  const staff = groupBy(changes.flatMap(({ next }) => next), ({ person }) => person)
  for (const [person, next] of staff) checkCanWork(world, person, shift, { from: firstStart(next), to: addTime(firstStart(next), 1) })
  for (const [person, next] of staff) join(world, person, shift, firstStart(next))
  for (const { machine, before, next } of changes) bind(world, machine, job, shift, [...before, ...next])
}

/** Ends bindings to machines, in a running shift from now on. */
export function release(world: World, gone: readonly Binding[]) {
  for (const { person, shift, to } of gone) {
    checkOpen(world, shift)
    if (to <= changesFrom(world, shift)) refuse(`${person.name}已离岗`)
  }
  for (const [, all] of groupBy(gone, ({ machine, job }) => `${machine.machineId} ${job.codes[0]}`)) {
    const { machine, job, shift } = all[0]
    const time = changesFrom(world, shift)
    const isGone = (binding: Binding) => all.some(old => old.person === binding.person && duringSpans([old], [binding]).length > 0)
    // Whoever removes all people from a machine also removes those who are on leave at that time.
    const isEmptied = bindingsAtMachine(world, machine, job, shift).filter(binding => includesTime(binding, time)).every(isGone)
    bind(world, machine, job, shift, tendedOrPlanned(world, machine, job, shift).flatMap(binding =>
      isGone(binding) || (isEmptied && includesTime(binding, time)) ? cutOffAt([binding], time) : [binding]))
  }
}

/**
 * Copies the allocation of the group's previous shift. A machine gets the same people again if all of them are present.
 * Machines to which a leader has already allocated people in this shift stay as they are.
 */
export function copyLastAllocation(world: World, factory: Factory, processCode: string, job: Job, shift: Shift) {
  checkOpen(world, shift)
  const time = changesFrom(world, shift)
  const last = shift.group ? shiftOf(world, shift.number - 3) : shiftOf(world, shift.number - 2, 'day')
  const before = plannedAtEnd(world, factory, processCode, job, last)
  const bindings = bindingsIn(world, factory, processCode, job, shift)
  for (const machine of machinesIn(world, factory, processCode)) {
    const now = bindings.filter(binding => binding.machine === machine)
    if (isChangedByLeader(world, machine, job, shift) && now.some(binding => includesTime(binding, time))) continue
    const there = before.filter(binding => binding.machine === machine)
    if (there.length && there.every(({ person }) => presenceIn(world, person, shift).some(span => includesTime(span, time))))
      bind(world, machine, job, shift, [
        ...cutOffAt(now, time),
        ...there.map(binding => ({ ...binding, shift, from: time, to: shift.end })),
      ])
  }
}
