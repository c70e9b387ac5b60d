import { HOUR, readTime, writeDay } from '../../clock'
import type { World } from '../../world'
import type { Machine } from '../machines/machines'
import type { Shift } from '../shifts/shifts'
import { dayOfWork, wipingsOf } from './store'

const knownBy = (world: World, shift: Shift) => new Date(Math.min(world.now().getTime(), shift.end.getTime()))

/** The day on which a machine was wiped last, as a shift knows it. */
export function lastWiping(world: World, machine: Machine, shift: Shift): string | undefined {
  const until = knownBy(world, shift)
  return wipingsOf(world, machine, until).flatMap(({ finish }) => finish && finish <= until ? dayOfWork(world, finish) : []).sort().at(-1)
}

/** How many days ago that was. */
export function daysSinceWiping(world: World, machine: Machine, shift: Shift): number | undefined {
  const day = lastWiping(world, machine, shift)
  return day === undefined ? undefined : Math.round((readTime(writeDay(shift.start)).getTime() - readTime(day).getTime()) / (24 * HOUR))
}

/** Since when a machine stands to be wiped, if it does. */
export const wipedSince = (world: World, machine: Machine, time = world.now()): Date | undefined =>
  wipingsOf(world, machine, time).find(({ started, finish }) => started && started <= time && time < finish!)?.started

/** Whether a machine waits to be wiped today. */
export const awaitsWiping = (world: World, machine: Machine) =>
  wipingsOf(world, machine).some(({ started, planned }) => !started && planned <= writeDay(world.now()))
