import { spindleTroubles } from '../data/quality'
import { endpoints, type SignedInCall } from '../endpoints'
import { sum } from '../figures'
import { workingMachines } from '../world/output/work'
import { requestedFactory } from '../world/people/people'
import { type Trouble, troublesOn } from '../world/quality/spindles'
import { requestedShift, shiftOf } from '../world/shifts/shifts'

/** The faults of single spindles on all winding machines, in the requested shift or `back` shifts earlier. */
function troublesIn(call: SignedInCall, back = 0) {
  const { number } = requestedShift(call)
  return workingMachines(call.world, requestedFactory(call), 'WP_Winding').flatMap(winder =>
    troublesOn(call.world, winder, shiftOf(call.world, number - back)),
  )
}

const rowOf = ({ winder, spindle, kind, times }: Trouble) => ({
  machineNo: winder.machineNo,
  spindleNo: spindle,
  exceptionType: kind,
  currentCount: times,
})

export default endpoints({
  'GET mesmultidata/spindleException/current/list': call => troublesIn(call).sort((one, other) => other.times - one.times).map(rowOf),

  /** The faulty spindles of a shift. Each row also tells how often the spindle had the same fault in the two shifts before. */
  'GET mesmultidata/spindleException/recent/list': call => {
    const [last, lastButOne] = [troublesIn(call, 1), troublesIn(call, 2)]
    return troublesIn(call).map(trouble => {
      const timesIn = (others: Trouble[]) =>
        others.find(({ winder, spindle, kind }) => winder === trouble.winder && spindle === trouble.spindle && kind === trouble.kind)?.times
        ?? 0
      return { ...rowOf(trouble), prevCount: timesIn(last), prevPrevCount: timesIn(lastButOne) }
    })
  },

  'GET mesmultidata/spindleException/summary': call => {
    const all = troublesIn(call)
    return spindleTroubles.map(exceptionType => ({
      exceptionType,
      totalCount: sum(all.filter(({ kind }) => kind === exceptionType), ({ times }) => times),
    }))
  },
})
