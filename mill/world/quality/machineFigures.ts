import { measured, slivers } from '../../data/quality'
import { hundredths, sum } from '../../figures'
import type { World } from '../../world'
import type { Machine } from '../machines/machines'
import { workingMachines } from '../output/work'
import type { Factory } from '../people/factories'
import type { Shift } from '../shifts/shifts'
import { testsIn } from './tests'

type Figures = Record<string, number>

/**
 * The quality figures of all machines of a process in a shift. The machines measure most figures themselves. The
 * laboratory adds some for the machines that it has tested.
 */
export function figuresIn(world: World, factory: Factory, processCode: string, shift: Shift): Map<Machine, Figures> {
  const tests = new Map(testsIn(world, factory, processCode, 4, shift).map(({ machine, figures }) => [machine, figures as Figures]))
  return new Map(workingMachines(world, factory, processCode).map(machine => {
    const chance = world.random(`figures ${machine.machineId} ${shift.number}`)
    const own = Object.entries(measured[processCode]!).map(([field, about]) => [field, hundredths(about * (0.85 + 0.3 * chance.next()))])
    const test = tests.get(machine)
    return [machine, { ...Object.fromEntries(own), ...(test && { [slivers[processCode]!.field]: test.weight, labCv: test.avgCvm }) }]
  }))
}

/** The average of a figure over some shifts. Shifts in which the figure is unknown are left out. */
export function averageOf(all: readonly Figures[], field: string) {
  const known = all.flatMap(figures => figures[field] ?? [])
  return known.length ? hundredths(sum(known, value => value) / known.length) : null
}
