import { endpoints, type SignedInCall } from '../../endpoints'
import { groupBy } from '../../lists'
import { plateOf } from '../../world/machines/machines'
import { kgOf, rankedWith, type Run, runsOf } from '../../world/output/operators'
import { begunMonths, begunShifts } from '../../world/output/work'
import { avatarOf } from '../../world/people/people'
import { requestedShift } from '../../world/shifts/shifts'

/** The response field that lists the monthly outputs of a process, keyed by the code of the process. */
const years: Record<string, string> = {
  WP_Winding: 'windingOutputs',
  WP_Spinning: 'spinningOutputs',
  WP_Roving: 'rovingOutputs',
  WP_EndDraw: 'endDrawOutputs',
  WP_Combing: 'combingOutputs',
  WP_Lap: 'lapOutputs',
  WP_PreDraw: 'preDrawOutputs',
  WP_Card: 'cardOutputs',
  WP_Package: 'packageOutputs',
}

const processOf = ({ machine }: Run) => machine.process.code

/** The user's output on each machine, in all shifts of a month, newest shift first. */
const ownRuns = ({ world, user }: SignedInCall, yearMonth: string | undefined) =>
  begunShifts(world, yearMonth).flatMap(shift => runsOf(world, user, shift))

export default endpoints({
  'GET mesmultidata/output/month/get': call => groupBy(ownRuns(call, call.query.yearMonth), processOf).map(([type, runs]) => {
    const shifts = groupBy(runs, ({ shift }) => shift)
    return {
      type,
      output: kgOf(runs),
      avgStationNum: runs.length / shifts.length,
      details: shifts.map(([shift, own]) => ({
        workDate: shift.day,
        shift: shift.name,
        dayOutput: kgOf(own),
        stationNum: own.length,
        machineDetails: own.map(run => ({ processName: type, machineNum: plateOf(run.machine), output: run.kg })),
      })),
    }
  }),

  'GET mesmultidata/output/month/list': call => {
    const months = begunMonths(call.world, call.query.year).flatMap(yearMonth =>
      groupBy(ownRuns(call, yearMonth), processOf).map(([code, runs]) => ({ code, yearMonth, output: kgOf(runs) })))
    return Object.fromEntries(Object.entries(years).map(([process, field]) =>
      [field, months.filter(({ code }) => code === process).map(({ yearMonth, output }) => ({ yearMonth, output }))]))
  },

  /** The ten people with the user's post and mill who produced most in a shift or a month. */
  'GET mesmultidata/output/rank/list': ({ world, user, query }) =>
    rankedWith(world, user, query.yearMonth ? begunShifts(world, query.yearMonth) : [requestedShift({ world, query })])
      .slice(0, 10)
      .map(({ rank, person, value }) => ({ rank, avatar: avatarOf(person), jobName: person.name, output: value })),
})
