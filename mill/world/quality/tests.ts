/*
 * Makes up the laboratory's test results for a process in a shift and scores a mill by them.
 * `testsIn` picks a report by its number, draws which working machines are tested, then draws a
 * time and the figures for each. All these draws come in turn from one random source keyed by
 * mill, process, kind and shift, so adding or reordering a draw changes the results after it.
 * `scoreOf` pools such tests over shifts and processes.
 */
import { addTime, MINUTE } from '../../clock'
import { evenness, neps, slivers } from '../../data/quality'
import { hundredths } from '../../figures'
import type { Random } from '../../random'
import type { World } from '../../world'
import type { Machine } from '../machines/machines'
import { workingMachines } from '../output/work'
import { yarnAt } from '../output/yarns'
import type { Factory } from '../people/factories'
import type { Shift } from '../shifts/shifts'

/** A laboratory test of the yarn or sliver from one machine. */
interface Test {
  machine: Machine
  at: Date
  yarn: string
  figures: Record<string, number | string>
  isOffStandard: boolean
}

interface Report {
  /** The part of the machines that the laboratory tests in a shift, from 0 to 1. Keyed by process. */
  shares: Record<string, number>
  /**
   * A report without a standard leaves `isOffStandard` out, and `testsIn` then keeps its default
   * of false.
   */
  measure(chance: Random, processCode: string, count: number): Pick<Test, 'figures'> & { isOffStandard?: boolean }
}

/**
 * Chances for each machine, not quotas, so the number of tested machines varies from shift to
 * shift.
 */
const ofYarn = { WP_Spinning: 0.07, WP_Winding: 0.15 }
const onLine = (codes: string[], share: number) => Object.fromEntries(codes.map(code => [code, share]))

/** Returns a random value, most often near `middle`. */
const around = (chance: Random, middle: number, spread: number) =>
  hundredths(middle + spread * (chance.next() + chance.next() + chance.next() - 1.5))

const strength: Report = {
  shares: ofYarn,
  measure(chance) {
    // With draws from 0 to 1, `around` strays at most 1.5 times the spread: 18.8 ± 2.7 gives 16.1
    // to 21.5, so some averages fall below 17.5.
    const [least, average] = [17.5, around(chance, 18.8, 1.8)]
    return {
      figures: {
        standardStrengthDesc: `≥${least}`,
        avgBreakingTenacity: average,
        maxBreakingTenacity: hundredths(average + around(chance, 3, 0.8)),
        minBreakingTenacity: hundredths(average - around(chance, 3.4, 0.8)),
      },
      isOffStandard: average < least,
    }
  },
}

const twist: Report = {
  shares: ofYarn,
  measure(chance, _, count) {
    // Both limits still meet the standard. The twist follows from the factor and the count
    // converted to tex: factor 370 at count 40 gives 3700 / √14.76, about 963 turns.
    const [least, most, factor] = [360, 380, Math.round(around(chance, 370, 10))]
    return {
      figures: {
        standardTwistFactorDesc: `${least}-${most}`,
        twistFactor: factor,
        avgTwist: Math.round(factor * 10 / Math.sqrt(590.5 / count)), // Turns in a metre of yarn.
        twistCv: around(chance, 2.8, 0.6),
      },
      isOffStandard: factor < least || factor > most,
    }
  },
}

const count: Report = {
  shares: ofYarn,
  measure(chance, _, count) {
    const average = around(chance, count, 0.8)
    return {
      figures: {
        avgCount: average,
        maxCount: hundredths(average + around(chance, 1.4, 0.5)),
        minCount: hundredths(average - around(chance, 1.4, 0.5)),
      },
    }
  },
}

const unevenness: Report = {
  shares: { ...ofYarn, ...onLine(Object.keys(slivers), 0.5) },
  measure(chance, code) {
    const most = evenness[code]!
    // Lies between 0.72 and 1.08 times the limit, so only the upper end of the range is off
    // standard.
    const average = around(chance, most * 0.9, most * 0.12)
    const own: Test['figures'] = code in slivers
      ? { weight: around(chance, slivers[code]!.weight, slivers[code]!.weight * 0.02) }
      : { avgThinPlaces: chance.whole(0, 8), avgThickPlaces: chance.whole(18, 60) }
    return { figures: { standardCvmDesc: `≤${most}`, avgCvm: average, ...own }, isOffStandard: average > most }
  },
}

const fibres: Report = {
  shares: onLine(Object.keys(neps), 0.3),
  measure: (chance, code) => ({
    figures: {
      avgShortFiber127: around(chance, 7.2, 0.9),
      avgShortFiber165: around(chance, 11.6, 1.2),
      avgTotalNeps: Math.round(around(chance, neps[code]!, neps[code]! * 0.1)),
    },
  }),
}

/** The kinds of laboratory tests, keyed by the number in requests. */
const reports = { 1: strength, 2: twist, 3: count, 4: unevenness, 5: fibres }
type ReportType = keyof typeof reports

/** The laboratory tests of one kind for a process in a shift, up to now. */
export function testsIn(world: World, factory: Factory, processCode: string, type: ReportType, shift: Shift): Test[] {
  const { shares, measure } = reports[type]
  const share = shares[processCode]
  // Stops before `measure`, whose table lookups rely on the process having a share.
  if (!share) return []
  const chance = world.random(`tests ${factory.factoryCode} ${processCode} ${type} ${shift.number}`)
  // Tests that lie in the future are dropped only after all draws are made, so results already
  // visible stay the same as time passes.
  return workingMachines(world, factory, processCode).filter(() => chance.chance(share)).map(machine => {
    const yarn = yarnAt(world, machine, shift)
    return {
      machine,
      at: addTime(shift.start, chance.whole(15, 700) * MINUTE),
      yarn: yarn.name,
      isOffStandard: false,
      ...measure(chance, processCode, yarn.count),
    }
  }).filter(({ at }) => at <= world.now())
}

/** Percentage of a mill's laboratory tests in some shifts that meet the standard. Null if there were no tests. */
export function scoreOf(world: World, factory: Factory, shifts: readonly Shift[]) {
  // Kinds 3 and 5 never report a failure and would only raise the score.
  const tests = shifts.flatMap(shift => ([1, 2, 4] as const).flatMap(type =>
    Object.keys(reports[type].shares).flatMap(code => testsIn(world, factory, code, type, shift))))
  return tests.length ? hundredths(tests.filter(test => !test.isOffStandard).length / tests.length * 100) : null
}
