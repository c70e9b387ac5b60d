import { MINUTE } from '../../clock'
import { tenths } from '../../figures'
import type { Random } from '../../random'
import type { World } from '../../world'
import type { Machine } from '../machines/machines'
import { workOf } from '../output/work'
import { changesOn } from '../rovingChanges/store'
import type { Shift } from '../shifts/shifts'
import { doffingsBetween, type Doffing } from './doffings'

/** An end that broke on a spinning frame. */
export interface Break {
  spindle: number
  at: number
  /** The time at which an operator joins the end again. It can be in the future. */
  joined: number
  /** The doffing after which the frame was starting when the end broke. Undefined for all other breaks. */
  doffing?: Doffing
  isAtRovingChange?: true
}

export const spindlesOfFrame = 1200

/**
 * Number of ends that break on a frame in a whole shift, apart from those at doffings and roving changes. A few
 * frames have twice as many breaks as others.
 */
function ordinaryBreaksOn(world: World, frame: Machine, shift: Shift) {
  const chance = world.random(`breaks ${frame.machineId} ${shift.number}`)
  const isTroubled = chance.chance(0.05)
  return { chance, isTroubled, ends: chance.whole(60, 130) * (isTroubled ? 2 : 1) }
}

const weakOnes = (chance: Random, count: number) => Array.from({ length: count }, () => chance.whole(1, spindlesOfFrame))

/** Spindles on which ends often break. After three days they are repaired, and others take their place. */
function weakSpindlesOn(world: World, frame: Machine, { number }: Shift) {
  const chance = world.random(`weak spindles ${frame.machineId} ${Math.floor(number / 6)}`)
  return weakOnes(chance, chance.whole(0, 2))
}

/** Picks spindles for broken ends. About half of the ends break on weak spindles, so that the same spindles appear repeatedly. */
function pickSpindles(chance: Random, weak: readonly number[], count: number) {
  const spindles = new Set<number>()
  while (spindles.size < count) spindles.add(chance.chance(0.5) ? chance.pick(weak) : chance.whole(1, spindlesOfFrame))
  return [...spindles]
}

/** The ends that broke on a frame in a shift up to now. */
export function breaksOf(world: World, frame: Machine, shift: Shift): Break[] {
  const { chance, isTroubled, ends } = ordinaryBreaksOn(world, frame, shift)
  const weak = [...weakSpindlesOn(world, frame, shift), ...weakOnes(chance, chance.whole(2, 4))]
  const patience = isTroubled ? 40 : 30
  const joinedAfter = (at: number, chance: Random) => at + (1 + patience * chance.next() ** 2) * MINUTE

  const ordinary = Array.from({ length: ends }, (): Break => {
    const at = shift.start.getTime() + 720 * chance.next() * MINUTE
    return { spindle: chance.chance(0.2) ? chance.pick(weak) : chance.whole(1, spindlesOfFrame), at, joined: joinedAfter(at, chance) }
  })
  const atOnce = (name: string, at: number, ends: number, why: Pick<Break, 'doffing' | 'isAtRovingChange'>) => {
    const chance = world.random(`breaks ${frame.machineId} ${name}`)
    return pickSpindles(chance, weak, ends).map((spindle): Break => ({ spindle, at, joined: joinedAfter(at, chance), ...why }))
  }
  return [
    ...ordinary,
    ...doffingsBetween(world, frame, shift).flatMap(doffing =>
      atOnce(`start ${doffing.end.getTime()}`, doffing.end.getTime(), doffing.ends, { doffing }),
    ),
    ...changesOn(world, frame, shift).flatMap(({ id, started, ends }) => atOnce(id, started!.getTime(), ends, { isAtRovingChange: true })),
  ].filter(({ at }) => at <= world.now().getTime())
}

/** Returns the number of ends that `breaksOf` returns. For finished shifts it is much faster. */
export function countBreaks(world: World, frame: Machine, shift: Shift) {
  if (shift.end > world.now()) return breaksOf(world, frame, shift).length
  const atOnce = [...doffingsBetween(world, frame, shift), ...changesOn(world, frame, shift)]
  return atOnce.reduce((sum, { ends }) => sum + ends, ordinaryBreaksOn(world, frame, shift).ends)
}

/** The time up to which a shift has data, in milliseconds: now or, for a finished shift, its end. */
export const knownUntil = (world: World, { end }: Shift) => Math.min(world.now().getTime(), end.getTime())

/**
 * Hours that a frame ran in a shift. At the start of a shift a whole minute is assumed, since breaks per hour would
 * be meaningless after a few seconds.
 */
export const hoursRun = (world: World, frame: Machine, shift: Shift) =>
  Math.max(knownUntil(world, shift) - shift.start.getTime(), MINUTE) / 60 / MINUTE * workOf(world, frame, shift).efficiency / 100

export const perThousandHours = (breaks: number, hours: number) => tenths(breaks / (hours * spindlesOfFrame / 1000))
