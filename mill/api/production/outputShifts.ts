/*
 * Reports what a process did in a single shift: per machine with totals for the whole process, or
 * per person. Both handlers get the mill and process code from `ledProcess` and the shift from
 * `requestedShift`, and `runsIn` ties people to the machines they ran. WP_BP and WP_Spinning take
 * branches of their own, because speed, breaks and output are reported differently for them.
 * Nothing is stored here, so the figures are worked out on each request.
 */
import { writeSeconds } from '../../clock'
import { endpoints } from '../../endpoints'
import { hundredths, sum, tenths } from '../../figures'
import { groupBy } from '../../lists'
import type { World } from '../../world'
import { platesIn, tonsOf } from '../../world/cotton/plates'
import { doffingsBetween } from '../../world/floor/doffings'
import { type Machine, plateOf } from '../../world/machines/machines'
import { machineFiguresIn, runningRate } from '../../world/output/machineShifts'
import { kgOf, runsIn } from '../../world/output/operators'
import { ledProcess, refuseOutput, viewOf } from '../../world/output/scope'
import { workIn, workingMachines } from '../../world/output/work'
import { yarnAt } from '../../world/output/yarns'
import { type Shift, requestedShift } from '../../world/shifts/shifts'

/** Average duration of a frame's doffings in a shift, in minutes and seconds, such as "03:25". */
function meanDoffing(world: World, frame: Machine, shift: Shift) {
  // A doffing that is still under way would count with its full planned duration, so only those
  // that have ended enter the mean.
  const doffings = doffingsBetween(world, frame, shift).filter(({ end }) => end <= world.now())
  // Without a finished doffing the mean below would be 0 / 0.
  if (!doffings.length) return undefined
  // Doffings of 200 and 210 seconds sum to 410,000 ms, which gives a mean of 205 seconds.
  // `slice(3)` cuts the hours off "00:03:25" and leaves "03:25".
  return writeSeconds(sum(doffings, ({ start, end }) => end.getTime() - start.getTime()) / doffings.length / 1000)?.slice(3)
}

/** The output of one side of a bale plucker in a shift: the tons of cotton laid out for it, and how often it was loaded. */
function loadsOf(world: World, side: Machine, shift: Shift) {
  const plates = platesIn(world, [side], shift)
  // A cancelled plate adds no tons but still counts as a loading: three plates of which one is
  // cancelled give the tons of two and a count of 3.
  const tons = sum(plates.filter(({ isCancelled }) => !isCancelled), plate => tonsOf(plate))
  return { output: hundredths(tons), pluckerShiftCount: plates.length }
}

export default endpoints({
  'GET mesmultidata/output/{jobType}/day/detail': call => {
    const { world } = call
    const { factory, processes: all, code } = ledProcess(call)
    const shift = requestedShift(call)
    const machines = workingMachines(world, factory, code)
    const done = machineFiguresIn(world, machines, shift)
    const runs = runsIn(world, factory, code, shift)
    const work = workIn(world, factory, code, shift)
    // Somebody who runs several machines has a run for each, so the set counts that person once.
    // With 12 machines and 5 people, `avgStationNum` is 2.4.
    const people = new Set(runs.map(({ person }) => person)).size
    return {
      shiftOutput: work.kg,
      avgStationNum: people ? hundredths(machines.length / people) : null,
      power: work.kWh,
      avgSpeed: !machines.length
        ? null
        : code === 'WP_BP'
          ? runningRate(work)
          : Math.round(sum(done.all, ({ speed }) => speed) / machines.length),
      avgEfficiency: machines.length ? work.efficiency : null,
      processOutputs: all.map(process => ({ processName: process.code, output: workIn(world, factory, process.code, shift).kg })),
      details: machines.map(machine => {
        // `done` was built from the same `machines` list, which is why the lookup may assume an
        // entry.
        const { kg, efficiency, speed, breaks, stops, kgPerHour } = done.of(machine)!
        // The spread for WP_BP must stay last, since it replaces the `avgSpeed` and `output` set
        // before it. For other codes it spreads `false`, which adds nothing.
        return {
          machineNum: plateOf(machine),
          output: kg,
          avgEfficiency: efficiency,
          rank: done.place(other => other.kg > kg),
          operators: runs.filter(run => run.machine === machine).map(({ person }) => ({ name: person.name, workCode: person.workCode })),
          avgFallTime: code === 'WP_Spinning' ? meanDoffing(world, machine, shift) : undefined,
          avgSpeed: speed,
          // A spinning frame runs on when an end breaks. Other machines stop at each break, so their stops are
          // counted.
          breakCount: code === 'WP_Spinning' ? breaks : stops,
          stopCount: stops,
          hourlyOutput: tenths(kgPerHour),
          ...code === 'WP_BP' && { avgSpeed: runningRate({ efficiency }), ...loadsOf(world, machine, shift) },
        }
      }),
    }
  },

  'GET mesmultidata/output/{jobType}/day/employeeDetail': call => {
    const { world, user } = call
    if (viewOf(user) !== 'mill') refuseOutput()
    const { factory, code } = ledProcess(call)
    const shift = requestedShift(call)
    // Three runs of one person become one row with three machine numbers. A yarn that was on two
    // of those machines is named once.
    return groupBy(runsIn(world, factory, code, shift), ({ person }) => person).map(([person, own]) => ({
      employeeName: person.name,
      jobNum: person.workCode,
      output: kgOf(own),
      machineNos: own.map(({ machine }) => plateOf(machine)),
      productName: [...new Set(own.map(({ machine }) => yarnAt(world, machine, shift).name))].join('、'),
      shiftName: `${shift.group}班`,
    }))
  },
})
