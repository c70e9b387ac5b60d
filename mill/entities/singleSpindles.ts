/*
 * Makes up the spindle troubles of the working winders in one shift and reports them as a list,
 * worst first, or as totals by kind. Both endpoints go through troublesIn, which draws the
 * troubles of each winder and counts those that have happened by now.
 */
import { readTime } from '../clock'
import { endpoints, type SignedInCall } from '../endpoints'
import type { Machine } from './machines'
import { factoryAsked } from './people'
import { shiftAt } from './shifts'
import { workingMachines } from './work'

const spindlesOfWinder = 60
const kinds = ['红灯超时', '接头失败', '张力异常', '反复切纱']

/** A spindle of a winder where the same thing has gone wrong several times in a shift. */
interface Trouble { winder: Machine; spindle: number; kind: string; times: number }

function troublesIn(call: SignedInCall): Trouble[] {
  const { world, query } = call
  const shift = shiftAt(world, readTime(query.workStartTime))
  // The share of the shift that is over: three hours into twelve give 0.25, and only moments up to
  // 0.25 count. A past shift gives more than 1, one still to come a negative number.
  const passed = (world.now().getTime() - shift.start.getTime()) / (shift.end.getTime() - shift.start.getTime())
  return workingMachines(world, factoryAsked(call), 'WP_Winding').flatMap(winder => {
    // Keyed by winder and shift, so each pair has a draw of its own.
    const chance = world.random(`spindles ${winder.machineId} ${shift.number}`)
    return Array.from({ length: chance.whole(0, 3) }, () => {
      const spindle = chance.whole(1, spindlesOfWinder)
      const kind = chance.pick(kinds)
      const moments = Array.from({ length: chance.whole(2, 14) }, () => chance.next())
      return { winder, spindle, kind, times: moments.filter(moment => moment <= passed).length }
    })
  }).filter(({ times }) => times > 0)
}

export default endpoints({
  'GET mesmultidata/spindleException/current/list': call => troublesIn(call)
    .sort((one, other) => other.times - one.times)
    .map(({ winder, spindle, kind, times }) => ({ machineNo: winder.machineNo, spindleNo: spindle, exceptionType: kind, currentCount: times })),

  'GET mesmultidata/spindleException/summary': call => {
    // Starts from kinds, so a kind without troubles is still listed, with 0.
    const all = troublesIn(call)
    return kinds.map(exceptionType => ({
      exceptionType,
      totalCount: all.filter(({ kind }) => kind === exceptionType).reduce((sum, { times }) => sum + times, 0),
    }))
  },
})
