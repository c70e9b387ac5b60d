import { addTime, MINUTE } from '../../clock'
import { checkItemsOf, remarks } from '../../data/wipings'
import { sum, tenths } from '../../figures'
import type { Random } from '../../random'
import { defineEntity, workedUntil, type World } from '../../world'
import type { Person } from '../people/people'
import { atWork } from './store'
import { isDone, type Wiping } from './wiping'

/**
 * The two scores of a wiping. First the wiping leader scores the work of the team (`self`). Then a coach scores the
 * machine when the operators take it back (`handover`).
 */
export type Side = 'self' | 'handover'

export interface Sheet {
  /** The points deducted for each checked item. Null for items that aren't scored yet. */
  deductions: (number | null)[]
  timeoutReason?: string
  remark?: string
  files?: string
}
export interface Verdict extends Sheet { by: Person, at: Date }

interface Scores {
  draft?: Sheet
  verdict?: Verdict
  count: number
}

const passingScore = 90

/** The sum of all deducted points. */
export const pointsOf = ({ deductions }: Sheet) => tenths(sum(deductions, points => (points ?? 0)))

export const isPassed = (sheet: Sheet) => 100 - pointsOf(sheet) >= passingScore

/** Scores of wipings that users gave. All others are computed on demand. */
const scoresOfUsers = defineEntity(() => new Map<string, Scores>())

export const keepScores = (world: World, wiping: Wiping, side: Side, scores: Scores) =>
  void scoresOfUsers(world).set(`${side} ${wiping.id}`, scores)

export const scoresOf = (world: World, wiping: Wiping, side: Side): Scores =>
  scoresOfUsers(world).get(`${side} ${wiping.id}`) ?? generateScores(world, wiping, side)

/** Generates the score that a simulated person gives to a wiping. Some wipings get none. */
function generateScores(world: World, wiping: Wiping, side: Side): Scores {
  const none = { count: 0 }
  if (!isDone(wiping, workedUntil(world)) || (side === 'self' && wiping.isStartedByUser)) return none
  const chance = world.random(`${side} score ${wiping.id}`)
  if (chance.chance(0.08)) return none
  const since = side === 'self' ? wiping.finish! : scoresOf(world, wiping, 'self').verdict?.at
  if (!since) return none
  const times = chance.chance(0.08) ? 2 : 1
  const at = addTime(since, chance.whole(10, 60) * times * MINUTE)
  const by =
    side === 'self' ? wiping.leader : wiping.workshop.crew.checkers.flatMap(role => atWork(world, wiping.workshop.factory, role, at))[0]
  if (at > workedUntil(world) || !by) return none
  const passed = times === 2 || chance.chance(0.94)
  const deductions = deduct(chance, checkItemsOf(wiping.machines[0].process.code).map(([,, score]) => score), passed)
  const remark = chance.chance(0.6) ? chance.pick(passed ? remarks.good : remarks.bad) : ''
  return { verdict: { deductions, remark, files: '', by, at }, count: times }
}

function deduct(chance: Random, scores: readonly number[], passed: boolean) {
  const deductions = scores.map(() => 0)
  for (let left = passed ? chance.whole(0, 9) : chance.whole(11, 18); left > 0; left--) deductions[chance.whole(0, scores.length - 1)]! += 1
  return deductions.map((points, place) => Math.min(points, scores[place]!))
}
