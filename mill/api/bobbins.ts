/*
 * Answers two worktable requests: the output of the tail-yarn machines and the stock of the roving
 * stores. Nothing is counted or stored here; the figures are calculated for each request from the
 * work of the machines in a shift. Hours worked are the basis of the tube counts, and kilograms
 * produced shift the stock.
 */
import { HOUR } from '../clock'
import { endpoints } from '../endpoints'
import { sum } from '../figures'
import type { World } from '../world'
import type { Machine } from '../world/machines/machines'
import { begunAmong, workingMachines, workOf } from '../world/output/work'
import { requestedFactory } from '../world/people/people'
import { requestedShift, type Shift, shiftsOfDay } from '../world/shifts/shifts'

/** Number of tubes that a tail-yarn machine cleans in an hour. */
const tubesPerHour = 900

/**
 * Hours run so far, weighted by efficiency. Time stops at the end of the shift, and a shift that
 * hasn't begun gives 0 instead of a negative number. Four hours into a shift at 90 % efficiency,
 * the result is 3.6, which makes 3240 tubes and a work time of "03:36".
 */
const hoursOf = (world: World, machine: Machine, shift: Shift) => {
  const passed = Math.min(world.now().getTime(), shift.end.getTime()) - shift.start.getTime()
  return Math.max(0, passed) / HOUR * workOf(world, machine, shift).efficiency / 100
}

const tubesOf = (world: World, machine: Machine, shift: Shift) => Math.round(hoursOf(world, machine, shift) * tubesPerHour)

/** Writes a number of hours as "11:05". */
const writeHours = (hours: number) =>
  [Math.floor(hours), Math.floor(hours % 1 * 60)].map(part => String(part).padStart(2, '0')).join(':')

/** Number of roving frames that share one store of bobbins. */
const framesOfStore = 6

export default endpoints({
  'GET mesmultidata/worktable/{jobType}/tailyarn/output': ({ world, user, query }) => {
    const shift = requestedShift({ world, query })
    const machines = workingMachines(world, requestedFactory({ user, query }), 'WP_TailYarn')
    const day = begunAmong(world, shiftsOfDay(shift.day))
    const count = (some: readonly Machine[], shifts: readonly Shift[]) =>
      sum(some, machine => sum(shifts, one => tubesOf(world, machine, one)))
    // `slice` cuts off fractions, so an odd number still splits without loss or overlap: of five
    // machines, two are left and three right.
    const [left, right] = [machines.slice(0, machines.length / 2), machines.slice(machines.length / 2)]
    return {
      leftTitle: '左侧尾纱机',
      rightTitle: '右侧尾纱机',
      leftShiftTubeCount: count(left, [shift]),
      rightShiftTubeCount: count(right, [shift]),
      leftDayTubeCount: count(left, day),
      rightDayTubeCount: count(right, day),
      details: machines.map(machine => ({
        machineNo: machine.machineNo,
        tubeCount: tubesOf(world, machine, shift),
        workTime: writeHours(hoursOf(world, machine, shift)),
        runningEfficiency: workOf(world, machine, shift).efficiency,
      })),
    }
  },

  'GET mesmultidata/worktable/{jobType}/roving/stock': ({ world, user, query }) => {
    const shift = requestedShift({ world, query })
    const frames = workingMachines(world, requestedFactory({ user, query }), 'WP_Roving')
    // The last store may serve fewer frames: 20 frames make four stores, the last with two.
    // Without frames the list is empty, and `frames[0]` is never read.
    return Array.from({ length: Math.ceil(frames.length / framesOfStore) }, (_, place) => {
      const kg = frames
        .slice(place * framesOfStore, (place + 1) * framesOfStore)
        .reduce((sum, frame) => sum + workOf(world, frame, shift).kg, 0)
      // Roving frames fill bobbins about as fast as spinning frames empty them, so the stock only varies a little at
      // random.
      const chance = world.random(`roving stock ${frames[0]!.machineId} ${place} ${shift.number}`)
      // The remainders limit what production adds to the random base. For full bobbins it is 6 at
      // 540 kg and 0 again at 630 kg.
      return {
        location: `${place + 1}号粗纱库`,
        fullYarnStock: chance.whole(20, 34) + Math.floor(kg / 90) % 7,
        tailYarnStock: chance.whole(4, 10) + Math.floor(kg / 210) % 4,
        emptyBobbinStock: chance.whole(900, 1500) + Math.floor(kg / 3) % 240,
      }
    })
  },
})
