/*
 * Maps the path of each page to a user who can open it and, where the page needs one, to a
 * function that builds its query. The functions get the world when they are called, so the ids and
 * days they return exist in that very world. Wipings are looked up by their state in the user's
 * own workshops, through wipingOf for a single id and handedOver for a day with an id.
 */
import { writeDay } from '@mill/clock'
import { personBy } from '@mill/world/people/people'
import { scoresOf, type Side } from '@mill/world/wipings/scores'
import { wipingsOn, wipingsStarted, workshopsOf } from '@mill/world/wipings/store'
import { isDone, isRunning, withElectrician, type Wiping } from '@mill/world/wipings/wiping'
import type { World } from '@mill/world'
import type { Samples } from '../../../../tests/pages'

/**
 * Counts back 24 hours from the world's clock, not from that of the computer.
 */
const yesterday = (world: World) => writeDay(new Date(world.now().getTime() - 24 * 3_600_000))

/**
 * The id of a wiping of today or yesterday in the user's workshops for which `test` returns true. If there is none,
 * any wiping that has begun.
 */
function wipingOf(world: World, username: string, test: (wiping: Wiping) => unknown) {
  const workshops = workshopsOf(world, personBy(world, 'username', username)!)
  // Today's wipings come before yesterday's, so find prefers one of today.
  const all = [writeDay(world.now()), yesterday(world)].flatMap(day => workshops.flatMap(workshop => wipingsOn(world, workshop, day)))
  // If nothing has begun on either day, reading the id throws.
  return (all.find(test) ?? all.find(({ started }) => started))!.id
}

/**
 * The query for the latest wiping in the user's workshops that has scores from exactly these `sides`: from its
 * leader, from the coach, or from both.
 */
function handedOver(world: World, username: string, ...sides: Side[]) {
  const workshops = workshopsOf(world, personBy(world, 'username', username)!)
  // Twenty days, beginning with today at back = 0. The loop below therefore meets the latest day
  // first.
  const days = Array.from({ length: 20 }, (_, back) => writeDay(new Date(world.now().getTime() - back * 24 * 3_600_000)))
  for (const yearMonth of days) {
    // Both sides must match, present or absent: with only 'self' given, a wiping that also has a
    // verdict from the hand-over is passed over, and with no sides given it may have neither.
    const found = workshops
      .flatMap(workshop => wipingsStarted(world, workshop, yearMonth))
      .find(
        wiping =>
          isDone(wiping, world.now())
          && (['self', 'handover'] as const).every(side => sides.includes(side) === !!scoresOf(world, wiping, side).verdict),
      )
    if (found) return { yearMonth, taskId: found.id }
  }
  // There is no fallback as in wipingOf, because a page opened for a wiping with other scores
  // would show a different state.
  throw new Error('No wiping was scored like that')
}

/**
 * Takes the user first and the world later, which gives the shape that query expects.
 */
const running = (username: string) => (world: World) => ({ taskId: wipingOf(world, username, wiping => isRunning(wiping, world.now())) })

export default {
  'mod/wiping/wipingOrderList': { user: 'dqwxg' },
  'mod/KCG/wipingOrder/wipingOrderList': { user: 'bcwxg' },
  'mod/WXGDZ/wiping/wipingOrderList': { user: 'xsgdz' },
  'mod/DQGDZ/wipingOrder/wipingOrderList': { user: 'eleforeman' },
  'mod/ZLGDZ/wiping/wipingOrderList': { user: 'bcgdz' },
  'mod/wiping/wipingOrderHistory': { user: 'xskczz' },
  'mod/wiping/wipingStatisticsList': { user: 'yycz' },
  'mod/DQGDZ/wipingOrder/wipingStatisticsList': { user: 'eleforeman' },
  'mod/wiping/wipingOrderDetail': {
    user: 'eleforeman',
    // The wiping has to be finished and to involve an electrician.
    query: world => ({
      taskId: wipingOf(world, 'eleforeman', wiping => withElectrician(wiping) && isDone(wiping, world.now())),
      jobType: 'DQWXGDZ',
    }),
  },
  'mod/KCG/wipingOrder/wipingOrderDetail': { user: 'xskczz', query: running('xskczz') },
  'mod/WXGDZ/wiping/wipingOrderDetail': { user: 'xsgdz', query: running('xsgdz') },
  'mod/wiping/wipingHandOverRecord': { user: 'xscoach', query: world => ({ yearMonth: writeDay(world.now()), source: 'plan' }) },
  'mod/KCDZ/wiping/wipingCheckEvaluation': { user: 'xskczz', query: world => handedOver(world, 'xskczz') },
  'mod/YZBZ/wiping/wipingCheckEvaluation': { user: 'xscoach', query: world => handedOver(world, 'xscoach', 'self') },
  'mod/wiping/wipingCheckResult': { user: 'xsdcg', query: world => handedOver(world, 'xsdcg', 'self', 'handover') },
  'mod/KCG/wipingOrder/planAccuracyDetail': { user: 'xskczz' },
  'mod/KCG/wipingOrder/planAccuracyMonthDetail': { user: 'xskczz' },
  'mod/KCG/wiping/wipingAverageTimeMonthly': { user: 'xskcg' },
  'mod/wiping/wipingPlan': { user: 'xsgdz' },
  'mod/YQZ/wiping/wipingPlan': { user: 'yqz' },
  'mod/wiping/wipingPlanDetail': { user: 'xsgdz', query: world => ({ yearMonth: yesterday(world), source: 'plan' }) },
  'mod/YQZ/wiping/wipingPlanDetail': { user: 'yqz' },
} satisfies Samples
