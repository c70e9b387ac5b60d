import { addTime, DAY, HOUR, readTime, writeDay } from '../../clock'
import { photosOf } from '../../data/photos'
import { rollerFaults, rollerTypes } from '../../data/rollers'
import { tenths } from '../../figures'
import { defineEntity, type World } from '../../world'
import type { Machine } from '../machines/machines'
import { workingMachines } from '../output/work'
import { factoriesOf } from '../people/factories'
import type { Person } from '../people/people'
import { worksIn } from '../shifts/roster'
import type { Shift } from '../shifts/shifts'

/** A record of dust that was removed from machines, with photos and films. */
export interface DustCleaning { id: string, day: string, recorder: Person, files: string, written: Date }

export const recordedCleanings = defineEntity((): DustCleaning[] => [])

/** Generates the dust cleaning that a foreman recorded on a day before the simulation began. There are about two a week. */
export function generateCleanings(world: World, recorder: Person, day: string): DustCleaning[] {
  const id = `${recorder.workCode}-${day}`
  const chance = world.random(`dust cleaning ${id}`)
  const written = addTime(readTime(day), 11 * HOUR + Math.floor(7 * HOUR * chance.next()))
  if (written > world.began || !chance.chance(0.3)) return []
  const first = chance.whole(0, 1)
  return [{ id, day, recorder, files: photosOf.belt.slice(first, first + chance.whole(1, 3)).join(), written }]
}

/** A fault that the roller shop found at the rollers of a machine. */
interface Anomaly { id: string, machine: Machine, text: string, recorder: Person, found: Date }

export const recordedAnomalies = defineEntity((): Anomaly[] => [])

/** Generates the roller faults that a worker recorded in a shift before the simulation began. */
export function generateAnomalies(world: World, recorder: Person, shift: Shift): Anomaly[] {
  if (!worksIn(world, recorder, shift)) return []
  const chance = world.random(`roller anomalies ${recorder.workCode} ${shift.number}`)
  const mills = factoriesOf(recorder.factory.parkCode)
  return Array.from({ length: chance.whole(5, 9) }, (_, place): Anomaly[] => {
    const found = addTime(shift.start, Math.floor(12 * HOUR * chance.next()))
    const code = chance.chance(0.6) ? 'WP_Spinning' : chance.pick(Object.keys(rollerFaults))
    const machines = workingMachines(world, chance.pick(mills), code)
    const text = chance.pick(rollerFaults[code]!)
    const id = `${recorder.workCode}-${shift.number}-${place}`
    return machines.length ? [{ id, machine: chance.pick(machines), text, recorder, found }] : []
  }).flat().filter(({ found }) => found <= world.began)
}

/** A regrind: rollers of a spinning frame were taken off, ground and put back. */
interface Regrind {
  id: string
  machine: Machine
  type: string
  /** Diameter of the rollers after the regrind, in millimetres. */
  diameter: number
  day: string
  count: number
  written: Date
}

export const recordedRegrinds = defineEntity((): Regrind[] => [])

/** Generates the regrinds of a frame's rollers from before the start of the simulation. */
const generateRegrinds = defineEntity((world, machine: Machine, type: string): Regrind[] => {
  const key = `${machine.machineId}-${type}`
  const chance = world.random(`regrinds ${key}`)
  const all: Regrind[] = []
  const { count } = rollerTypes[type]!
  let { diameter } = rollerTypes[type]!
  let written = addTime(world.began, -chance.whole(500, 640) * DAY)
  while (written < world.began) {
    diameter = tenths(diameter - 0.2 - 0.1 * chance.whole(0, 2))
    all.push({ id: `${key}-${all.length}`, machine, type, diameter, day: writeDay(written), count, written })
    written = addTime(written, chance.whole(90, 190) * DAY)
  }
  return all
})

/** The regrinds of one spinning frame's rollers of one type, oldest first. */
export const regrindsOf = (world: World, machine: Machine, type: string): Regrind[] => [
  ...generateRegrinds(world, machine, type),
  ...recordedRegrinds(world).filter(regrind => regrind.machine === machine && regrind.type === type),
].sort((one, other) => one.day.localeCompare(other.day) || one.written.getTime() - other.written.getTime())
