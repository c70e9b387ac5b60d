import { rates } from '../../data/rates'
import { tenths } from '../../figures'
import type { World } from '../../world'
import { countBreaks } from '../floor/breaks'
import type { Machine } from '../machines/machines'
import type { Shift } from '../shifts/shifts'
import { correctionsIn, fullKgOf, type Work, workOf } from './work'

/** The figures of a machine in a shift up to now. */
export interface MachineFigures extends Work {
  kgPerHour: number
  breaks: number
  /** Number of unplanned stops. */
  stops: number
  speed: number
  isOver: boolean
}

function machineFiguresOf(world: World, machine: Machine, shift: Shift): MachineFigures {
  const work = workOf(world, machine, shift)
  const { code } = machine.process
  return {
    ...work,
    kgPerHour: (correctionsIn(world, shift).get(machine)?.kg ?? fullKgOf(machine) * work.efficiency / 100) / 12,
    breaks: code === 'WP_Spinning' ? countBreaks(world, machine, shift) : 0,
    stops: stopsOf(world, machine, shift),
    speed: speedOf(world, machine, shift),
    isOver: shift.end <= world.now(),
  }
}

/**
 * Percentage of the time in which a bale plucker is in operation. It is higher than the efficiency, since the time in
 * which the plucker waits for the blowing line counts as well.
 */
export const runningRate = ({ efficiency }: Pick<Work, 'efficiency'>) => tenths((100 + efficiency) / 2)

/**
 * Number of unplanned stops of a machine in a shift up to now. Without `cause`, these are the stops for the most
 * frequent reason, a broken end or sliver.
 */
export function stopsOf(world: World, machine: Machine, shift: Shift, cause?: 'sliver' | 'protection' | 'fault') {
  const chance = world.random(`stops ${cause ?? ''} ${machine.machineId} ${shift.number}`)
  const passed = (world.now().getTime() - shift.start.getTime()) / (shift.end.getTime() - shift.start.getTime())
  return Array.from({ length: chance.whole(0, cause ? 4 : 12) }, () => chance.next()).filter(moment => moment <= passed).length
}

/**
 * The speed of a machine in a shift. Each machine has its own setting, and the actual speed differs a little from
 * shift to shift.
 */
export function speedOf(world: World, machine: Machine, shift: Shift) {
  const set = world.random(`speed ${machine.machineId}`).next() - 0.5
  const today = world.random(`speed ${machine.machineId} ${shift.number}`).next() - 0.5
  return Math.round(rates[machine.process.code]!.speed * (1 + 0.12 * set + 0.008 * today))
}

/**
 * The figures of some machines in a shift. `place` returns a rank: one more than the number of machines for which
 * `isBetter` is true.
 */
export function machineFiguresIn(world: World, working: readonly Machine[], shift: Shift) {
  const all = new Map(working.map(machine => [machine, machineFiguresOf(world, machine, shift)]))
  return {
    of: (machine: Machine) => all.get(machine),
    all: [...all.values()],
    place: (isBetter: (other: MachineFigures) => boolean) => [...all.values()].filter(isBetter).length + 1,
  }
}

export type AllMachineFigures = ReturnType<typeof machineFiguresIn>
