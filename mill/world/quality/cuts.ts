import { defects } from '../../data/quality'
import { hundredths, sum } from '../../figures'
import type { World } from '../../world'
import type { Machine } from '../machines/machines'
import { workOf } from '../output/work'
import { yarnAt } from '../output/yarns'
import type { Shift } from '../shifts/shifts'
import { troublesOn } from './spindles'

/**
 * Length of the yarn that a winding machine wound in a shift, in units of 100 km. A gram of yarn is 1.693 m times its
 * count (Ne) long.
 */
const lengthWound = (world: World, winder: Machine, shift: Shift) =>
  (workOf(world, winder, shift).kg * 1.693 * yarnAt(world, winder, shift).count) / 100

/** Number of defects in 100 km of yarn, in the order of `defects`. Some machines get bad bobbins for a whole shift. */
function ratesOf(world: World, winder: Machine, shift: Shift) {
  const chance = world.random(`cuts ${winder.machineId} ${shift.number}`)
  const bad = chance.chance(0.06) ? 1.8 : 1
  return defects.map(({ rate }) => rate * bad * (0.7 + 0.6 * chance.next()))
}

/**
 * The defects that a winding machine cut out of the yarn in some shifts: their number (`abs`), and their number in
 * 100 km of yarn (`value`).
 */
export function cutsOf(world: World, winder: Machine, shifts: readonly Shift[]) {
  const parts = shifts.map(shift => ({ length: lengthWound(world, winder, shift), rates: ratesOf(world, winder, shift) }))
  const length = sum(parts, part => part.length)
  return defects.map(({ name, under }, place) => {
    const abs = sum(parts, part => Math.round(part.length * part.rates[place]!))
    return { name, under, abs, value: length ? hundredths(abs / length) : 0 }
  })
}

/** The quality figures of a winding machine in some shifts: defects by group, and the number of faulty spindles. */
export function winderFigures(world: World, winder: Machine, shifts: readonly Shift[]) {
  const cuts = cutsOf(world, winder, shifts)
  const total = (under: string, field: 'abs' | 'value') =>
    hundredths(sum(cuts.filter(cut => cut.under === under), cut => cut[field]))
  return {
    yf: total('YF', 'value'),
    fd: total('FD', 'value'),
    pp: total('PP', 'value'),
    yaAbs: total('YA', 'abs'),
    ya: total('YA', 'value'),
    exceptionDing: sum(shifts, shift => troublesOn(world, winder, shift).length),
  }
}
