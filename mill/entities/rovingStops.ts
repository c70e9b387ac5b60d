/*
 * Counts the stops of each working roving frame in a single shift, split by cause. The shift is
 * the one that holds the asked start time, and the frames come from the factory that the call asks
 * for.
 */
import { readTime } from '../clock'
import { endpoints } from '../endpoints'
import { stopsOf } from './machineShifts'
import { factoryAsked } from './people'
import { shiftAt } from './shifts'
import { workingMachines } from './work'

export default endpoints({
  /** How often each roving frame has stopped in a shift, by cause. */
  'GET mesmultidata/worktable/{jobType}/roving/break': ({ world, user, query }) => {
    // Any moment within the shift will do, not just its beginning.
    const shift = shiftAt(world, readTime(query.shiftStartTime))
    return workingMachines(world, factoryAsked({ user, query }), 'WP_Roving').map(frame => ({
      machineNo: frame.machineNo,
      brokenYarnStopCount: stopsOf(world, frame, shift),
      brokenBarStop: stopsOf(world, frame, shift, 'sliver'),
      protectiveStop: stopsOf(world, frame, shift, 'protection'),
      faultStop: stopsOf(world, frame, shift, 'fault'),
    }))
  },
})
