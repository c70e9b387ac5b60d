import { addDays, addTime, dayOfId, MINUTE, writeDay } from '../../clock'
import { careCrews, type CareCrew, type CareItem } from '../../data/care'
import { range } from '../../lists'
import type { Random } from '../../random'
import { defineEntity, workedUntil, type World } from '../../world'
import { machines, machinesIn } from '../machines/machines'
import { isWorking } from '../output/work'
import type { Person } from '../people/people'
import { startOfDay } from '../shifts/shifts'
import { atWork, dayOfWork, wipingBy, wipingsPlanned, workshopsIn } from '../wipings/store'
import type { Wiping, Workshop } from '../wipings/wiping'
import type { Care, Work } from './care'

const crewOf = ({ crew }: Workshop) => careCrews.find(({ department }) => department === crew.department)!

export const canCare = ({ workshop }: Care, { post }: Person) => crewOf(workshop).carers.includes(post.roleCode)

/**
 * The work on care orders that users took part in, keyed by order id. The work on all other care orders is computed
 * on demand.
 */
const changedByUsers = defineEntity(() => new Map<string, Work>())

export const keep = (world: World, { id, members, done, givenBack }: Care) =>
  void changedByUsers(world).set(id, { members, done, givenBack })

/** Cache of the work on finished care orders, which no longer changes. */
const finishedOrders = defineEntity(() => new Map<string, Work>())

type Order = Omit<Care, keyof Work>

function withWork(world: World, order: Order): Care {
  const known = changedByUsers(world).get(order.id)
  const over = known?.members.length ? continueAlone(world, order, known) : finishedOrders(world).get(order.id)
  if (over) return { ...order, ...over }
  const work = simulateWork(world, order, known?.givenBack)
  if (work.done) finishedOrders(world).set(order.id, work)
  return { ...order, ...work }
}

/** Finishes a care order that all users have left. The simulated workers who had joined it complete it alone. */
function continueAlone(world: World, { id }: Order, work: Work): Work {
  if (work.done || work.members.some(({ isUser }) => isUser)) return work
  const done = addTime(work.givenBack!, world.random(`rest of ${id}`).whole(20, 90) * MINUTE)
  return done <= workedUntil(world) ? { ...work, done } : work
}

/**
 * Computes what the simulated workers have done so far on a care order that no user has joined. They begin some
 * orders a few days late.
 */
function simulateWork(world: World, { id, workshop, wiping, from }: Order, givenBack?: Date): Work {
  const waiting = { members: [], givenBack }
  if (wiping && !wiping.started) return waiting
  const chance = world.random(`care ${id}`)
  const begun = wiping?.started ?? startOfDay(addDays(from, chance.whole(0, 3)))
  let start = addTime(begun, chance.whole(5 * 60, (wiping ? 70 : 500) * 60) * 1000)
  if (givenBack && start <= givenBack) start = addTime(givenBack, chance.whole(60, 240) * MINUTE)
  if (start > workedUntil(world)) return waiting
  const members = carersAt(world, workshop, crewOf(workshop), chance, start)
  const done = addTime(start, chance.whole(20 * 60, 90 * 60) * 1000)
  return { members, givenBack, done: members.length && done <= workedUntil(world) ? done : undefined }
}

function carersAt(world: World, { factory }: Workshop, { carers }: CareCrew, chance: Random, start: Date): Work['members'] {
  const usual = carers.slice(0, 2).flatMap(role => atWork(world, factory, role, start))
  const all = chance.chance(0.85) && usual.length ? usual : carers.flatMap(role => atWork(world, factory, role, start))
  const first = chance.whole(0, Math.max(0, all.length - 1))
  return Array.from({ length: Math.min(all.length, chance.whole(1, 2)) }, (_, place) =>
    ({ person: all[(first + place) % all.length]!, at: addTime(start, place * chance.whole(2, 12) * MINUTE) }))
    .filter(({ at }) => at <= workedUntil(world))
}

/**
 * The care orders for work that is done while a machine stands still for its wiping. The first item of the list is
 * due at every wiping. One of the other items is added at some wipings.
 */
function careDuring(world: World, wiping: Wiping): Care[] {
  const { workshop, machines, planned, id } = wiping
  const [first, ...others] = crewOf(workshop).items[machines[0].process.code] ?? []
  const chance = world.random(`care for ${id}`)
  const items = [first, others.length && chance.chance(0.6) && chance.pick(others)].filter((item): item is CareItem => !!item)
  const days = chance.whole(0, 2)
  return items.map((item, place) =>
    withWork(world, {
      id: `${id}-${place + 1}`,
      workshop,
      wiping,
      item,
      machine: machines[place % machines.length]!,
      from: planned,
      to: addDays(planned, days),
    }),
  )
}

const numberOf = (day: string) => Math.round(Date.parse(`${day}T00:00Z`) / 86_400_000)

/** The care orders that begin on a day, for work that is done while the machine runs. */
function careWhileRunning(world: World, workshop: Workshop, day: string): Care[] {
  const { running: { process, item, days } } = crewOf(workshop)
  return machinesIn(world, workshop.factory, process)
    .filter((machine, place) => (numberOf(day) - place * 7) % days === 0 && isWorking(machine))
    .map(machine =>
      withWork(world, {
        id: `${day.replaceAll('-', '')}${machine.machineId}-0`,
        workshop,
        machine,
        item,
        from: day,
        to: addDays(day, 2),
      }),
    )
}

/** Number of days after which the simulated workers have certainly begun a care order. */
const maxDaysWaiting = 8

/** All care orders that could be listed on some days. */
function careAround(world: World, workshop: Workshop, from: string, to: string): Care[] {
  const first = addDays(from, -maxDaysWaiting)
  const known = [
    ...wipingsPlanned(world, workshop, first, to).flatMap(wiping => careDuring(world, wiping)),
    ...range(0, numberOf(to) - numberOf(first)).flatMap(later => careWhileRunning(world, workshop, addDays(first, later))),
  ]
  const ids = new Set(known.map(({ id }) => id))
  const others = [...changedByUsers(world).keys()].filter(id => !ids.has(id)).flatMap(id => careBy(world, id) ?? [])
  return [...known, ...others.filter(care => care.workshop === workshop)]
}

export function careBy(world: World, id: string): Care | undefined {
  const [, wipingId, machineId, place] = /^(\d{8}(.+))-(\d)$/.exec(id) ?? []
  if (!wipingId) return undefined
  if (place !== '0') {
    const wiping = wipingBy(world, wipingId)
    return wiping && careDuring(world, wiping).find(care => care.id === id)
  }
  const machine = machines(world).find(machine => machine.machineId === machineId)
  const workshop =
    machine && workshopsIn(world, machine.factory).find(workshop => crewOf(workshop).running.process === machine.process.code)
  return workshop && careWhileRunning(world, workshop, dayOfId(id)).find(care => care.id === id)
}

export const isLate = (world: World, { to, done }: Care) => !done && to < dayOfWork(world, world.now())

/**
 * Whether a care order is listed on some days. It is listed on its planned days. A late order is also listed today
 * and, once it is done, on the day of its completion.
 */
function isListedOn(world: World, care: Care, from: string, to: string) {
  const now = world.now()
  const lateOn = care.done ? [dayOfWork(world, care.done)] : isLate(world, care) ? [dayOfWork(world, now), writeDay(now)] : []
  return (care.from <= to && care.to >= from) || lateOn.some(day => day > care.to && day >= from && day <= to)
}

/** The care orders that are listed from one day to another, both included. */
export const carePlanned = (world: World, workshop: Workshop, from: string, to = from): Care[] =>
  careAround(world, workshop, from, to).filter(care => isListedOn(world, care, from, to))

/** The day on which the first worker joined a care order. Statistics count the order on this day. */
export const dayTaken = (world: World, { members: [first] }: Care) => first && dayOfWork(world, first.at)

export const careTaken = (world: World, workshop: Workshop, from: string, to = from): Care[] =>
  careAround(world, workshop, from, to).filter(care => {
    const day = dayTaken(world, care)
    return day !== undefined && day >= from && day <= to
  })

/** The last day before this care order on which the same care was done at the machine. */
export function doneBefore(world: World, { id, item, machine, wiping, workshop }: Care): string | undefined {
  const days = wiping ? workshop.crew.days[machine.process.code]! : crewOf(workshop).running.days
  for (let back = 1; back <= 12; back++) {
    const earlier = addDays(dayOfId(id), -back * days).replaceAll('-', '') + id.slice(8, -2)
    const found = (wiping ? [1, 2] : [0]).map(place => careBy(world, `${earlier}-${place}`)).find(care => care?.item === item && care.done)
    if (found) return dayOfWork(world, found.done!)
  }
  return undefined
}
