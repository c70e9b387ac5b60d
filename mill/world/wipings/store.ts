import { addTime, DAY, dayOfId, HOUR, MINUTE, writeDay } from '../../clock'
import { wipingCrews } from '../../data/wipings'
import { groupBy, range } from '../../lists'
import type { Random } from '../../random'
import { defineEntity, workedUntil, type World } from '../../world'
import { machines, type Machine } from '../machines/machines'
import { isWorking } from '../output/work'
import type { Factory } from '../people/factories'
import { peopleWithRole, type Person } from '../people/people'
import { daysOfMonth, wasAtWork } from '../shifts/roster'
import { shiftAt, startOfDay } from '../shifts/shifts'
import { placesOf } from '../tasks/scope'
import { isDone, isFrame, type Wiping, type Workshop } from './wiping'

/** Returns the number of days from 1970 to a day. The plan of wipings is computed with these numbers. */
const numberOf = (day: string) => Date.parse(`${day}T00:00Z`) / DAY
const dayOf = (number: number) => new Date(number * DAY).toISOString().slice(0, 10)

/** Wipings that users took part in, moved or cancelled, keyed by id. All others are computed on demand. */
const changedByUsers = defineEntity(() => new Map<string, Wiping>())

export const keep = (world: World, wiping: Wiping) => void changedByUsers(world).set(wiping.id, wiping)

/** Wipings that a user has cancelled after their start, and that nobody has begun again. */
export const cancelledWipings = (world: World) =>
  [...changedByUsers(world).values()].filter(({ cancelledBy, started }) => cancelledBy && !started)

export const workshopsIn = defineEntity((_, factory: Factory): readonly Workshop[] => wipingCrews.map(crew => ({ factory, crew })))

/** The workshops whose wipings a person sees. */
export const workshopsOf = (world: World, person: Person): Workshop[] =>
  placesOf(person).flatMap(place => workshopsIn(world, place.factory).filter(({ crew }) => crew.department === place.crew.department))

/** The workshops of a mill that wipe spinning frames. */
export const spinningWorkshopsIn = (world: World, factory: Factory) =>
  workshopsIn(world, factory).filter(({ crew }) => 'WP_Spinning' in crew.days)

/** The machines that a workshop wipes together. Most machines are wiped alone, those of a blowing line together. */
const unitsOf = defineEntity((world, { factory, crew }: Workshop): Wiping['machines'][] => {
  const wiped = machines(world).filter(machine => machine.factory === factory && machine.process.code in crew.days && isWorking(machine))
  return groupBy(wiped, ({ process, machineNo }) => process.code + machineNo).map(([, unit]) => unit)
})

const idOf = ([{ machineId }]: Wiping['machines'], day: string) => day.replaceAll('-', '') + machineId

/** The people with a role who are at work in a mill at a time. */
export const atWork = (world: World, factory: Factory, role: string, time: Date): Person[] =>
  peopleWithRole(world, factory, role).filter(person => wasAtWork(world, person, time))

/** Time after which a wiping ends by itself, if its leader forgets to end it. */
export const maxDuration = 3 * HOUR

/** Minutes from 10:00 to the start of a wiping. Spinning frames are wiped one after the other, about two at a time. */
const minuteOf = (wiping: Wiping, chance: Random) => isFrame(wiping)
  ? 10 + Math.floor((Number(wiping.machines[0].machineNo) - 1) / wiping.workshop.crew.days.WP_Spinning!) * 50 + chance.whole(0, 20)
  : chance.whole(10, 390) + (chance.chance(0.25) ? 720 : 0)

/** Adds what the simulated people have done so far to a wiping that no user has started. Some wipings begin a day or two late. */
function simulateWork(world: World, wiping: Wiping): Wiping {
  if (wiping.started) return wiping
  const { workshop: { factory, crew }, planned, putOff } = wiping
  const chance = world.random(`wiping ${wiping.id}`)
  const late = chance.chance(0.88) ? 0 : chance.whole(1, 2)
  let started = addTime(startOfDay(planned), late * DAY + minuteOf(wiping, chance) * MINUTE + chance.whole(0, 59) * 1000)
  while (putOff && started <= putOff) started = addTime(started, DAY)
  const leadersAt = (time: Date) => crew.leaders.map(role => atWork(world, factory, role, time)).find(some => some.length)
  // If no wiping leader is at work, the wiping begins a day later.
  while (started <= workedUntil(world) && !leadersAt(started)) started = addTime(started, DAY)
  if (started > workedUntil(world)) return wiping

  const leaders = leadersAt(started)!
  const leader = chance.pick(leaders)
  const mates = [...leaders, ...crew.helpers.flatMap(role => atWork(world, factory, role, started))].filter(person => person !== leader)
  const first = chance.whole(0, Math.max(0, mates.length - 1))
  const helpers = Array.from({ length: Math.min(mates.length, chance.whole(1, 3)) }, (_, place) => mates[(first + place) % mates.length]!)
  const electricians = chance.chance(0.45) ? atWork(world, factory, 'DQWXG_USER', started).slice(0, 1) : []
  const members = [...helpers, ...electricians].map((person, place) =>
    ({ person, at: addTime(started, (place + 1) * chance.whole(40, 300) * 1000) }))
  return {
    ...wiping,
    leader,
    started,
    finish: addTime(started, chance.whole(90 * 60, 130 * 60) * 1000),
    members: members.filter(({ at }) => at <= world.now()),
  }
}

/** Cache of finished wipings, which no longer change. */
const oldWipings = defineEntity(() => new Map<string, Wiping>())

function wipingDue(world: World, workshop: Workshop, machines: Wiping['machines'], day: string): Wiping {
  const id = idOf(machines, day)
  const known = oldWipings(world).get(id)
  if (known) return known
  const wiping = simulateWork(world, changedByUsers(world).get(id) ?? { id, machines, workshop, planned: day, members: [] })
  if (!changedByUsers(world).has(id) && isDone(wiping, workedUntil(world))) oldWipings(world).set(id, wiping)
  return wiping
}

/**
 * Whether the wiping of a machine is due on a day (`number`). Machines whose `place` is next to each other are due on
 * successive days.
 */
const isDue = ({ crew }: Workshop, [{ process }]: Wiping['machines'], place: number, number: number) =>
  (number - place) % crew.days[process.code]! === 0

/** The wipings that are due from one day to another, even if a user has moved them to a different day. */
function wipingsDueBetween(world: World, workshop: Workshop, from: number, to: number): Wiping[] {
  const all = unitsOf(world, workshop)
  return range(from, to).flatMap(number =>
    all
      .filter((machines, place) => isDue(workshop, machines, place, number))
      .map(machines => wipingDue(world, workshop, machines, dayOf(number))),
  )
}

/** Number of days after which the simulated people have certainly begun a wiping. */
const maxDaysWaiting = 4

/**
 * All wipings that could be listed on some days: those due on these days or shortly before, and all that users took
 * part in or moved.
 */
function wipingsAround(world: World, workshop: Workshop, from: string, to: string): Wiping[] {
  const dues = wipingsDueBetween(world, workshop, numberOf(from) - maxDaysWaiting, numberOf(to))
  const others = [...changedByUsers(world).values()].filter(({ id, workshop: { factory, crew } }) =>
    factory === workshop.factory && crew === workshop.crew && !dues.some(due => due.id === id))
  return [...dues, ...others.map(wiping => simulateWork(world, wiping))]
}

/** The wipings that are planned from one day to another, both included. */
export const wipingsPlanned = (world: World, workshop: Workshop, from: string, to = from): Wiping[] =>
  wipingsAround(world, workshop, from, to).filter(({ planned }) => planned >= from && planned <= to)

/** The day of work to which a time belongs. A day of work begins at 10:00. */
export const dayOfWork = (world: World, time: Date) => shiftAt(world, time).day

/**
 * The wipings that began on a day of work. Between midnight and 10:00, the list for today also includes those of the
 * running night shift. Otherwise a wiping would vanish at midnight from the list in which it was started.
 */
export function wipingsStarted(world: World, workshop: Workshop, day: string): Wiping[] {
  const isToday = day === writeDay(world.now())
  const running = shiftAt(world)
  return wipingsAround(world, workshop, day, day).filter(({ started }) => started
    && (dayOfWork(world, started) === day || (isToday && started >= running.start && started < running.end)))
}

export const wipingsStartedIn = (world: World, workshop: Workshop, yearMonth: string): Wiping[] =>
  wipingsAround(world, workshop, `${yearMonth}-01`, daysOfMonth(yearMonth).at(-1)!).filter(
    ({ started }) => started && dayOfWork(world, started).startsWith(yearMonth),
  )

/**
 * Whether a wiping should have begun on an earlier day of work. A day of work ends at 10:00, so until then the
 * wipings of yesterday aren't late.
 */
export const isLate = (world: World, { planned, started }: Wiping) => !started && planned < dayOfWork(world, world.now())

/**
 * The start of the list for today; undefined for other days. Before 10:00 there are two such lists: some users ask for
 * the day of work, which began yesterday, others for the calendar day, whose list begins with the running shift.
 */
function startOfToday(world: World, day: string): Date | undefined {
  if (day === dayOfWork(world, world.now())) return startOfDay(day)
  return day === writeDay(world.now()) ? shiftAt(world).start : undefined
}

/**
 * The wipings listed on a day: those that began on it, and those that are planned for it and still wait. The list for
 * today also includes the late ones, and those that began earlier and still went on today.
 */
export function wipingsOn(world: World, workshop: Workshop, day: string): Wiping[] {
  const today = startOfToday(world, day)
  const others = wipingsAround(world, workshop, day, day).filter(({ started, finish, planned }) =>
    started ? today && started < today && finish! > today : planned === day || (today && planned < day))
  return [...others, ...wipingsStarted(world, workshop, day)]
}

export function wipingBy(world: World, id: string): Wiping | undefined {
  const day = dayOfId(id)
  const machine = machines(world).find(({ machineId }) => machineId === id.slice(8))
  if (!machine || Number.isNaN(numberOf(day))) return undefined
  for (const workshop of workshopsIn(world, machine.factory)) {
    const found =
      machine.process.code in workshop.crew.days
      && wipingsDueBetween(world, workshop, numberOf(day), numberOf(day)).find(wiping => wiping.id === id)
    if (found) return found
  }
  return undefined
}

/** The last wipings of one machine before a time, and all those that users took part in or moved. */
export function wipingsOf(world: World, machine: Machine, time = world.now()): Wiping[] {
  const workshop = workshopsIn(world, machine.factory).find(({ crew }) => machine.process.code in crew.days)
  if (!workshop) return []
  const place = unitsOf(world, workshop).findIndex(some => some.includes(machine))
  if (place < 0) return []
  const unit = unitsOf(world, workshop)[place]!
  const today = numberOf(writeDay(time))
  const last = range(today - workshop.crew.days[machine.process.code]! * 2 - maxDaysWaiting + 1, today).reverse()
    .filter(number => isDue(workshop, unit, place, number)).map(number => wipingDue(world, workshop, unit, dayOf(number)))
  const others = [...changedByUsers(world).values()]
    .filter(({ id, machines }) => machines[0] === unit[0] && !last.some(due => due.id === id))
  return [...last, ...others.map(wiping => simulateWork(world, wiping))]
}
