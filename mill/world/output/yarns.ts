import { tenths } from '../../figures'
import type { World } from '../../world'
import type { Machine } from '../machines/machines'
import type { Factory } from '../people/factories'
import type { Shift } from '../shifts/shifts'
import { correctionsIn, hasCombing, workIn, workOf } from './work'

interface Yarn {
  name: string
  /** The yarn count (Ne): the higher, the finer the yarn. */
  count: number
  /** Lot number printed on the packs. */
  lot: string
  /** Colour of the paper tubes on which the yarn is wound. */
  tube: string
}

const combed = [
  { name: 'JC 60S 集聚纺', count: 60, tube: '蓝' },
  { name: 'JC 40S 紧密纺', count: 40, tube: '红' },
  { name: 'JC 80S 集聚纺', count: 80, tube: '绿' },
]
const carded = [
  { name: 'C 32S 紧密纺', count: 32, tube: '黄' },
  { name: 'C 40S 紧密纺', count: 40, tube: '紫' },
]

/** The yarns that a mill spins, one after the other. */
export const yarnsOf = (factory: Factory) => hasCombing(factory) ? combed : carded

/**
 * Number of shifts after which a mill changes to its next yarn. The number is odd, so that some changes happen in the
 * evening.
 */
const shiftsOfYarn = 17

export function yarnOf(factory: Factory, { number }: Shift): Yarn {
  const yarns = yarnsOf(factory)
  const turn = Math.floor(number / shiftsOfYarn)
  const yarn = yarns[turn % yarns.length]!
  return { ...yarn, lot: `A${turn % 90 + 10}-${String(turn % yarns.length + 1).padStart(2, '0')}` }
}

/** The yarn that a machine produced in a shift: the yarn of the mill, unless a clerk has corrected it. */
export function yarnAt(world: World, machine: Machine, shift: Shift): Pick<Yarn, 'name' | 'count'> {
  const corrected = correctionsIn(world, shift).get(machine)?.yarn
  return yarnsOf(machine.factory).find(({ name }) => name === corrected) ?? yarnOf(machine.factory, shift)
}

/** Kilograms that a process produced in a shift, keyed by the name of the yarn. */
export function yarnsIn(world: World, factory: Factory, processCode: string, shift: Shift): Map<string, number> {
  const own = yarnOf(factory, shift).name
  const all = new Map([[own, workIn(world, factory, processCode, shift).kg]])
  for (const [machine, { yarn = own }] of correctionsIn(world, shift)) {
    if (yarn === own || machine.factory !== factory || machine.process.code !== processCode) continue
    const { kg } = workOf(world, machine, shift)
    all.set(own, tenths(all.get(own)! - kg)).set(yarn, tenths((all.get(yarn) ?? 0) + kg))
  }
  return all
}
