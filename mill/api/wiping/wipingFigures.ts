/*
 * Reports how wipings are planned and how long they took. Apart from the plan, the handlers select
 * started wipings, take their `Measures` and then average them or compare them with `standards`. A
 * wiping without measures is left out of averages and timeout counts, though it still appears in
 * the detailed list. Durations go through `writeSeconds`, except in the trend, which rounds to
 * whole minutes: 1290 seconds are 21.5 minutes and become 22.
 */
import { writeSeconds, writeTime } from '../../clock'
import { endpoints, type SignedInCall } from '../../endpoints'
import { average, tenths } from '../../figures'
import { groupBy } from '../../lists'
import type { World } from '../../world'
import type { Factory } from '../../world/people/factories'
import { requestedFactories, requestedFactory } from '../../world/people/people'
import { daysOfMonth } from '../../world/shifts/roster'
import { type Measures, measuresOf, standards, stoppedAt } from '../../world/wipings/measures'
import { machineRow, processOf } from '../../world/wipings/rows'
import { scoresOf } from '../../world/wipings/scores'
import {
  dayOfWork, isLate, spinningWorkshopsIn, wipingsPlanned, wipingsStartedIn, workshopsIn, workshopsOf,
} from '../../world/wipings/store'
import { isDone, isFrame, statusOf, type Wiping } from '../../world/wipings/wiping'
import { startedWipingsFor } from './wipings'

/**
 * Wipings without measures drop out, so the result can be shorter than `some` and must not be
 * matched with it by index.
 */
const measuresOfAll = (world: World, some: readonly Wiping[]): Measures[] => some.flatMap(wiping => measuresOf(world, wiping) ?? [])

const measuredFor = (call: SignedInCall, factory: Factory) =>
  measuresOfAll(call.world, startedWipingsFor(call, spinningWorkshopsIn(call.world, factory)))

/**
 * There may be nothing to average. Callers that need a number, such as the trend, rely on `daysOf`
 * to leave out days without measures.
 */
const averageOf = (some: readonly Measures[], part: keyof typeof standards) => average(some.map(measures => measures[part]))

/**
 * Expects a wiping that has started, because `started` is read without a check. Measures and
 * verdicts may still be missing: the row then has gaps instead of being dropped.
 */
function analysisRow(world: World, wiping: Wiping) {
  const measures = measuresOf(world, wiping)
  // Each side can lack a verdict. Without one from `self` there is no completion time, and a side
  // with no remark or an empty one adds nothing to `comments`.
  const [self, handover] = (['self', 'handover'] as const).map(side => scoresOf(world, wiping, side).verdict)
  return {
    taskId: wiping.id,
    date: dayOfWork(world, wiping.started!),
    machineNum: machineRow(wiping).machineNo,
    startTime: writeTime(stoppedAt(world, wiping)),
    teamLeaderStartTime: writeTime(wiping.started!),
    completeTime: self && writeTime(self.at),
    frontWipeCarTime: writeSeconds(measures?.front),
    joinTime: writeSeconds(measures?.join),
    wipeCarTime: writeSeconds(measures?.total),
    joinTimeBreakCount: measures?.breaks,
    comments: [self, handover].flatMap(verdict => verdict?.remark || []),
  }
}

/** The measured wipings of each day in a month, latest day first. */
function daysOf(call: SignedInCall) {
  // Wipings that are still under way are left out.
  const { world, query } = call
  const done = spinningWorkshopsIn(world, requestedFactory(call))
    .flatMap(workshop => wipingsStartedIn(world, workshop, query.yearMonth!))
    .filter(wiping => isDone(wiping, world.now()))
  // Groups by `dayOfWork`, the same day that `analysisRow` reports. Days on which no wiping has
  // measures are removed, so `all` holds at least one entry and its averages exist. The dates are
  // sorted as text.
  return groupBy(done, ({ started }) => dayOfWork(world, started!))
    .map(([date, wipings]) => ({ date, all: measuresOfAll(world, wipings) }))
    .filter(({ all }) => all.length)
    .sort((one, other) => other.date.localeCompare(one.date))
}

/** Status of a wiping in the plan: 0 late, 1 waiting, 2 under way, 3 done. */
const planStatus = (world: World, wiping: Wiping) => isLate(world, wiping) ? 0 : statusOf(wiping, world.now()) + 1

export default endpoints({
  /** The machines whose wiping is planned on each day of a month, for the requested process or for the user's workshop. */
  'GET mesmultidata/worktable/{jobType}/wiping/plan': call => {
    const { world, user, query } = call
    // The first and the last entry serve as the bounds of the plan below, so the days have to be
    // in order.
    const days = daysOfMonth(query.yearMonth)
    // With a process named, all workshops of the requested mill are searched and then narrowed by
    // process. Without one, the user's own workshops are taken with everything planned in them.
    const workshops = query.workProcedureId ? workshopsIn(world, requestedFactory(call)) : workshopsOf(world, user)
    // Fetches the whole month at once. The days then pick their wipings from this list.
    const all = workshops.flatMap(workshop => wipingsPlanned(world, workshop, days[0]!, days.at(-1)))
      .filter(wiping => !query.workProcedureId || processOf(wiping).id === query.workProcedureId)
    // Starting from the days keeps the result in calendar order. Days without a planned wiping are
    // removed at the end.
    return days
      .map(date => ({
        date,
        machines: all
          .filter(({ planned }) => planned === date)
          .map(wiping => {
            // Number and name come from the row for the whole wiping, but `machineCode` below is
            // that of its first machine.
            const { machineNo, machineName } = machineRow(wiping)
            return {
              machineNum: machineNo,
              machineName,
              machineCode: wiping.machines[0].machineCode,
              taskId: wiping.id,
              status: planStatus(world, wiping),
            }
          }),
      }))
      .filter(({ machines }) => machines.length)
  },

  'GET mesmultidata/worktable/{jobType}/wiping/details': call => {
    const { world } = call
    // Frames without measures stay in this list. With ten started and eight measured, the total is
    // 10 and `details` has ten rows, while the timeouts are counted among eight.
    const started = startedWipingsFor(call, spinningWorkshopsIn(world, requestedFactory(call))).filter(wiping => isFrame(wiping))
    const all = measuresOfAll(world, started)
    // A duration equal to its standard is still in time. One wiping can count under several parts,
    // so the counts must not be added up.
    const count = (part: keyof typeof standards) => all.filter(measures => measures[part] > standards[part]).length
    return {
      totalWipeCarCount: started.length,
      frontWipeCarTimeoutCount: count('front'),
      joinTimeoutCount: count('join'),
      wipeCarTimeoutCount: count('total'),
      joinTimeHaveBreakCount: all.filter(({ breaks }) => breaks).length,
      frontWipeCarTime: writeSeconds(standards.front),
      joinTime: writeSeconds(standards.join),
      wipeCarTime: writeSeconds(standards.total),
      details: started.map(wiping => analysisRow(world, wiping)),
    }
  },

  /** The average duration of the wipings in each mill, and the number of those that took too long. */
  'GET mesmultidata/worktable/{jobType}/wiping/analysis': call => requestedFactories(call).map(factory => {
    // A mill without measured wipings still gets its row, with a timeout count of 0.
    const all = measuredFor(call, factory)
    return {
      factoryCode: factory.factoryCode,
      factoryName: factory.factoryName,
      wipeCarTimeoutCount: all.filter(({ total }) => total > standards.total).length,
      wipeCarAvgTime: writeSeconds(averageOf(all, 'total')),
    }
  }),

  'GET mesmultidata/wipe/{jobType}/shiftAverageWipeTime': call =>
    writeSeconds(averageOf(measuredFor(call, requestedFactory(call)), 'total')),

  'GET mesmultidata/wipe/{jobType}/monthAverageWipeTime': call => daysOf(call).map(({ date, all }) => ({
    date,
    wipeCarCount: all.length,
    averageTime: writeSeconds(averageOf(all, 'total')),
    headAverageTime: writeSeconds(averageOf(all, 'join')),
    joinTimeBreakCount: tenths(average(all.map(({ breaks }) => breaks))!),
  })),

  'GET mesmultidata/wipe/{jobType}/wipeJoinTimeTrend': call => daysOf(call).map(({ date, all }) =>
    ({ date, wipeTime: Math.round(averageOf(all, 'total')! / 60), joinTime: Math.round(averageOf(all, 'join')! / 60) })),
})
