import { hundredths, sum } from '../../figures'
import { groupBy } from '../../lists'
import type { World } from '../../world'
import { spindlesOfFrame } from '../floor/breaks'
import type { Factory } from '../people/factories'
import type { Shift } from '../shifts/shifts'
import { sumOfWork, workIn, workingMachines } from './work'

export const workDuring = (world: World, factory: Factory, processCode: string, shifts: readonly Shift[]) =>
  sumOfWork(shifts.map(shift => workIn(world, factory, processCode, shift)))

/** A day with the shifts that begin on it. */
export type Day = readonly [day: string, shifts: readonly Shift[]]

export const byDay = (shifts: readonly Shift[]): Day[] => groupBy(shifts, ({ day }) => day)

export const spindlesIn = (world: World, factory: Factory) => workingMachines(world, factory, 'WP_Spinning').length * spindlesOfFrame

/** Tons of yarn that a mill spun on a day, for each 10,000 of its spindles. */
export const tonsPerSpindles = (world: World, factory: Factory, [, shifts]: Day) =>
  hundredths(workDuring(world, factory, 'WP_Spinning', shifts).kg / spindlesIn(world, factory) * 10)

/** The average of `tonsPerSpindles` over the finished days. An unfinished day would make it too low. */
export function meanTonsPerSpindles(world: World, factory: Factory, days: readonly Day[]) {
  const finished = days.filter(([, shifts]) => shifts.length === 2 && shifts.every(({ end }) => end <= world.now()))
  return finished.length ? hundredths(sum(finished, day => tonsPerSpindles(world, factory, day)) / finished.length) : null
}

export const inTons = (kg: number) => Math.round(kg * 10) / 10_000
