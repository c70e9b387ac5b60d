/*
 * Tells when spinning frames will be doffed next, which doffings a frame has had, and which ones
 * began too early. The requested mill gives the frames, and the doffings are then looked up frame
 * by frame. The two lists of doffings leave out those that start after the world's present time.
 */
import { earliestFirst, latestFirst, MINUTE, readSpan, writeTime } from '../clock'
import { endpoints } from '../endpoints'
import { tenths } from '../figures'
import { type Doffing, doffingsBetween, isOffStandard, nextDoffing } from '../world/floor/doffings'
import { framesOfRequestedFactory } from '../world/output/work'
import { requestedShiftOrDay } from '../world/shifts/shifts'
import { lastWiping } from '../world/wipings/machines'

/** Minutes that a spinning frame runs between two doffings. The frame stands still during a doffing. */
const minutesOfRun = 200

/**
 * A doffing still under way has only its start, and the figures are null until it ends. One of 4
 * minutes gives a duration of 4, an excess of 1 over the three minutes and a loss of 4 / 200 =
 * 0.02. One shorter than three minutes gives a negative excess.
 */
const doffingRow = ({ start, end }: Doffing, now: Date) => {
  const isOver = end <= now
  const minutes = (end.getTime() - start.getTime()) / MINUTE
  return {
    startTime: writeTime(start),
    endTime: isOver ? writeTime(end) : null,
    duration: isOver ? tenths(minutes) : null,
    overThreeMinute: isOver ? tenths(minutes - 3) : null,
    efficiencyLoss: isOver ? Math.round(minutes / minutesOfRun * 10_000) / 10_000 : null,
  }
}

export default endpoints({
  /** The spinning frames, sorted by the time of their next doffing. Empty for a shift that has ended. */
  'GET mesmultidata/worktable/{jobType}/noil/predict': call => {
    const { world } = call
    const shift = requestedShiftOrDay(call)
    const frames = shift.end > world.now() ? framesOfRequestedFactory(call) : []
    // Each frame is paired with its next doffing once, so that the sorting and noilTime use the
    // same start. noilTime is in seconds from now.
    return {
      realDetails: frames.map(frame => ({ frame, next: nextDoffing(world, frame) }))
        .sort(earliestFirst(({ next }) => next.start))
        .map(({ frame, next }) => ({
          machineName: frame.machineNo,
          noilTime: Math.round((next.start.getTime() - world.now().getTime()) / 1000),
          wpStatusName: lastWiping(world, frame, shift)?.slice(5),
        })),
    }
  },

  /** The doffings of one spinning frame in a span of time, latest first. */
  'GET mesmultidata/worktable/{jobType}/noil/predict/machine': call => {
    const { world, query } = call
    const [start, end] = readSpan(query.startTime, query.endTime)
    // A missing or unknown machineCode gives an empty list.
    return {
      machines: framesOfRequestedFactory(call)
        .filter(({ machineCode }) => machineCode === query.machineCode)
        .map(frame => ({
          machineCode: frame.machineCode,
          details: doffingsBetween(world, frame, { start, end })
            .filter(({ start }) => start <= world.now())
            .reverse()
            .map(doffing => doffingRow(doffing, world.now())),
        })),
    }
  },

  /** Doffings that began before the bobbins were full, newest first. */
  'GET mesmultidata/worktable/{jobType}/noil/exception': call => {
    const { world, query } = call
    const shift = requestedShiftOrDay(call)
    // Without a machineCode, all frames are searched. flatMap groups the doffings by frame, hence
    // the sort by time.
    return framesOfRequestedFactory(call).filter(({ machineCode }) => !query.machineCode || machineCode === query.machineCode)
      .flatMap(frame => doffingsBetween(world, frame, shift))
      .filter(doffing => isOffStandard(doffing) && doffing.start <= world.now())
      .sort(latestFirst(({ start }) => start))
      .map(({ frame, start, standard, length, isStartedByHand }) => ({
        machineNo: frame.machineNo,
        timeStr: writeTime(start),
        standardLenYarn: standard,
        currentLenYarn: length,
        doffModeName: isStartedByHand ? '手动落纱' : '自动落纱',
      }))
  },
})
