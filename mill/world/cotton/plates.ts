import { addTime, DAY, HOUR, latestFirst, MINUTE } from '../../clock'
import { defineEntity, workedUntil, type World } from '../../world'
import { machinesIn, type Machine } from '../machines/machines'
import type { Factory } from '../people/factories'
import { people, type Person } from '../people/people'
import { wasAtWork } from '../shifts/roster'
import { shiftAt, shiftOf, type Shift } from '../shifts/shifts'

/** The heights between which a plucker takes cotton off the bales, in millimetres, and the length of its way in metres. */
export interface Setting { upperLimitHeight: number, lowerLimitHeight: number, range: number }

/** The bales laid out for one side of a bale plucker. */
export interface Plate extends Setting {
  id: string
  side: Machine
  /** The user who ordered the plate. Undefined if a simulated worker laid it out. */
  orderedBy?: Person
  started: Date
  /**
   * The time at which the side of the plucker is free again: when the cotton is used up, or when a user ended the
   * plate early.
   */
  ended: Date
  isCancelled?: true
  isCompleted?: true
  isBookedOut?: true
}

const tonsPerHour = 0.545
/** Approximate tons of cotton on a plate that is one metre high and one metre long. */
const tonsPerMetre = 0.1

export const tonsOf = ({ upperLimitHeight, lowerLimitHeight, range }: Setting) =>
  Math.round((upperLimitHeight - lowerLimitHeight) / 10 * range * tonsPerMetre) / 100

export const timeUsedUp = (started: Date, setting: Setting) => addTime(started, tonsOf(setting) / tonsPerHour * HOUR)

/** The sides of all bale pluckers in a mill. Each plucker has two sides, which are stored as two machines. */
export const sidesIn = (world: World, factory: Factory) => machinesIn(world, factory, 'WP_BP')

/** The letter of a plucker's side, "A" or "B". */
export const letterOf = ({ machineName }: Machine) => machineName.replace(/.*号([AB]).*/, '$1')

/** The name of a plucker, without the letter of the side. */
export const pluckerOf = ({ machineName }: Machine) => machineName.replace(/号[AB]/, '号')

export function settingOf(world: World, side: Machine): Setting {
  const chance = world.random(`plucker ${side.factory.factoryCode} ${side.machineNo}`)
  return { upperLimitHeight: 1100 + 100 * chance.whole(0, 1), lowerLimitHeight: 100, range: chance.whole(26, 28) }
}

/** Plates that users ordered or changed, keyed by id. All others are computed on demand. */
const changedByUsers = defineEntity(() => new Map<string, Plate>())

export const keepPlate = (world: World, plate: Plate) => void changedByUsers(world).set(plate.id, plate)

/** Whether only users order plates on this side of a plucker. The simulated people leave one side in each mill free for them. */
const isReservedForUsers = (world: World, side: Machine) => sidesIn(world, side.factory).at(-1) === side

/** Number of plates that the simulated people lay out on each side of a plucker in a shift. */
const platesPerShift = 2

/** The plates that the simulated people lay out on one side of a plucker in a shift, earliest first. */
function simulatePlates(world: World, side: Machine, shift: Shift): Plate[] {
  const setting = settingOf(world, side)
  const place = sidesIn(world, side.factory).indexOf(side)
  return Array.from({ length: platesPerShift }, (_, round): Plate => {
    const id = `${side.machineId}-${shift.number}-${round}`
    const minutes = round * 360 + place * 75 + world.random(`plate ${id}`).whole(2, 12)
    const started = addTime(shift.start, minutes * MINUTE)
    return changedByUsers(world).get(id) ?? { id, side, ...setting, started, ended: timeUsedUp(started, setting) }
  }).filter(({ started, ended }) => started <= workedUntil(world) && (!isReservedForUsers(world, side) || ended <= world.began))
}

const doOverlap = (one: Plate, other: Plate) => one.started < other.ended && other.started < one.ended

/** All plates that began on one side of a plucker in a shift, ordered by users or by simulated people. */
function platesOn(world: World, side: Machine, shift: Shift): Plate[] {
  const ordered = [...changedByUsers(world).values()].filter(plate => plate.orderedBy && plate.side === side)
  return [
    ...ordered.filter(({ started }) => started >= shift.start && started < shift.end),
    ...simulatePlates(world, side, shift).filter(plate => !ordered.some(other => doOverlap(plate, other))),
  ]
}

/** The plates that began on some sides of pluckers in a span of time, newest first. */
export function platesBetween(world: World, sides: readonly Machine[], from: Date, to: Date): Plate[] {
  const last = shiftAt(world, new Date(Math.min(to.getTime(), world.now().getTime()))).number
  const all: Plate[] = []
  for (let number = shiftAt(world, from).number; number <= last; number++)
    for (const side of sides) all.push(...platesOn(world, side, shiftOf(world, number)))
  return all.filter(({ started }) => started >= from && started < to).sort(latestFirst(({ started }) => started))
}

export const platesIn = (world: World, sides: readonly Machine[], { start, end }: Shift) => platesBetween(world, sides, start, end)

export function plateBy(world: World, id: string): Plate | undefined {
  const known = changedByUsers(world).get(id)
  if (known) return known
  const [, sideId, number] = /^(.+)-(\d{1,7})-\d$/.exec(id) ?? []
  const factory = people(world).find(({ factory }) => sideId?.startsWith(`${factory.factoryCode}-`))?.factory
  const side = factory && sidesIn(world, factory).find(({ machineId }) => machineId === sideId)
  return side && platesOn(world, side, shiftOf(world, Number(number))).find(plate => plate.id === id)
}

/** The plate from which a plucker takes cotton now, on one of its sides. */
export const runningOn = (world: World, side: Machine): Plate | undefined => {
  const now = world.now()
  return platesBetween(world, [side], addTime(now, -DAY), addTime(now, 1)).find(({ ended }) => ended > now)
}

export function stateOf({ started, ended, isCancelled, isCompleted }: Plate, now: Date) {
  if (isCancelled) return 'Canceled'
  if (isCompleted || ended <= now) return 'Completed'
  return now.getTime() - started.getTime() < 10 * MINUTE ? 'Created' : 'InProgress'
}

/** The worker who laid out a plate: the user who ordered it, or else an operator who was at work then. */
export function operatorOf(world: World, { orderedBy, side, started }: Plate): Person | undefined {
  if (orderedBy) return orderedBy
  const all = people(world).filter(({ post, factory }) => post.roleCode === 'QHDCG_USER' && factory === side.factory)
  const shift = shiftAt(world, started)
  return all.find(person => wasAtWork(world, person, started)) ?? all.find(({ group }) => group === shift.group)
}
