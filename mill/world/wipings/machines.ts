import { DAY, readTime } from '../../clock'
import type { World } from '../../world'
import type { Machine } from '../machines/machines'
import type { Shift } from '../shifts/shifts'
import { dayOfWork, wipingsOf } from './store'

const knownBy = (world: World, shift: Shift) => new Date(Math.min(world.now().getTime(), shift.end.getTime()))

/** The day on which a machine was last wiped before the end of a shift. */
export function lastWiping(world: World, machine: Machine, shift: Shift): string | undefined {
  const until = knownBy(world, shift)
  return wipingsOf(world, machine, until).flatMap(({ finish }) => finish && finish <= until ? dayOfWork(world, finish) : []).sort().at(-1)
}

/** Number of days from a machine's last wiping to a shift. Undefined if the last wiping isn't known. */
export function daysSinceWiping(world: World, machine: Machine, shift: Shift): number | undefined {
  const day = lastWiping(world, machine, shift)
  return day === undefined ? undefined : Math.round((readTime(shift.day).getTime() - readTime(day).getTime()) / DAY)
}

/** The time at which the running wiping of a machine began. Undefined if the machine isn't being wiped. */
export const wipedSince = (world: World, machine: Machine, time = world.now()): Date | undefined =>
  wipingsOf(world, machine, time).find(({ started, finish }) => started && started <= time && time < finish!)?.started

/** Whether a machine's wiping is planned for the running day of work or overdue, and hasn't begun. */
export const awaitsWiping = (world: World, machine: Machine) =>
  wipingsOf(world, machine).some(({ started, planned }) => !started && planned <= dayOfWork(world, world.now()))
