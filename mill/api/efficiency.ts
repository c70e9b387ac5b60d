import { writeTime } from '../clock'
import { endpoints, type SignedInCall } from '../endpoints'
import { average, tenths } from '../figures'
import type { Machine } from '../world/machines/machines'
import { byDay } from '../world/output/days'
import { speedOf } from '../world/output/machineShifts'
import { begunShifts, framesOfRequestedFactory, workOf } from '../world/output/work'
import { requestedFactory } from '../world/people/people'
import { requestedShift, requestedShiftOrDay, type Shift } from '../world/shifts/shifts'

/** The speed of a frame's spindles in turns per minute, and the percentage of the shift in which the frame ran. */
interface Run { machineNo: string, speed: number, efficiency: number }

/**
 * The groups into which frames are sorted by speed or by efficiency: the lower limit of each group, keyed by its name
 * in the response.
 */
const bands = {
  speed: { 180: 0, 185: 18_000, 190: 18_500, 195: 19_000, 200: 19_500 },
  efficiency: { 92: 0, 93: 93, 94: 94, 95: 95, 96: 96 },
}

const runOf = ({ world }: SignedInCall, frame: Machine, shift: Shift): Run =>
  ({ machineNo: frame.machineNo, speed: speedOf(world, frame, shift), efficiency: workOf(world, frame, shift).efficiency })

const requestedRuns = (call: SignedInCall) => {
  const shift = requestedShift(call)
  return framesOfRequestedFactory(call).map(frame => runOf(call, frame, shift))
}

/**
 * Counts the spinning frames in each group of `bands`, and lists the five frames with the lowest and the five with
 * the highest value.
 */
function inBands(call: SignedInCall, figure: keyof typeof bands) {
  const { factoryName } = requestedFactory(call)
  const slowestFirst = requestedRuns(call).sort((one, other) => one[figure] - other[figure]).map(run => ({ ...run, factoryName }))
  const all = Object.entries(bands[figure])
  return {
    speedStat: Object.fromEntries(all.map(([band, from], place) => {
      const machineList = slowestFirst.filter(run => run[figure] >= from && run[figure] < (all[place + 1]?.[1] ?? Infinity))
      return [band, { count: machineList.length, machineList }]
    })),
    topSlowList: slowestFirst.slice(0, 5),
    topFastList: slowestFirst.slice(-5).reverse(),
  }
}

export default endpoints({
  /** The spinning frames of a mill, with their output in a shift. */
  'GET mesmultidata/worktable/{jobType}/shiftScheduleList': call => {
    const shift = requestedShiftOrDay(call)
    return framesOfRequestedFactory(call).map(frame => ({
      machineCode: frame.machineCode,
      machineNo: frame.machineNo,
      machineName: frame.machineName,
      planStartTimeX: writeTime(shift.start),
      planEndTimeX: writeTime(shift.end),
      prdValue: workOf(call.world, frame, shift).kg,
    }))
  },

  'GET mesmultidata/output/{jobType}/speed': call => inBands(call, 'speed'),
  'GET mesmultidata/output/{jobType}/efficiency': call => inBands(call, 'efficiency'),
  'GET mesmultidata/output/{jobType}/efficiency/detail': requestedRuns,

  /** The speed and the efficiency of the chosen spinning frames on each day of a month, oldest day first. */
  'GET mesmultidata/output/{jobType}/efficiency/detailAnalysis': call => {
    const chosenCodes = call.query.machineCodes?.split(',') ?? []
    const frames = framesOfRequestedFactory(call).filter(({ machineCode }) => chosenCodes.includes(machineCode))
    const days = byDay(begunShifts(call.world, call.query.workStartTime?.slice(0, 7))).reverse()
    return Object.fromEntries(
      days.map(([day, shifts]) => [
        day,
        frames.map(frame => {
          const runs = shifts.map(shift => runOf(call, frame, shift))
          return {
            machineNo: frame.machineNo,
            speed: Math.round(average(runs.map(run => run.speed))!),
            efficiency: tenths(average(runs.map(run => run.efficiency))!),
          }
        }),
      ]),
    )
  },
})
