/*
 * Draws the broken ends of spinning frames as hourly counts for charts: for one frame in the
 * running shift, for the partitions of the floor, or for both sides of a frame over a day. The
 * endpoints pick frames and shifts, collect the breaks of these, and hand them to `byHour`, which
 * sorts them into hours. It counts from the start of the first shift, so shifts have to come in
 * order of time.
 */
import { HOUR, writeTime } from '../clock'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import type { World } from '../world'
import { isLeft, partitionOf, partitions } from './breaks'
import { breaksOf, type Break } from './floor/breaks'
import type { Machine } from './machines'
import { shiftAt, shiftsOfDay, type Shift } from './shifts'
import { begun, framesAsked } from './work'

const frameAsked = (call: SignedInCall) =>
  framesAsked(call).find(({ machineName }) => machineName === call.query.machineName) ?? refuse('未找到该机台')

/** The ends that have broken in each hour of some shifts, the first hour first. */
function byHour(world: World, shifts: readonly Shift[], breaks: readonly Break[]) {
  // The list of shifts must not be empty, as its first and last members give the bounds.
  const from = shifts[0]!.start.getTime()
  const until = Math.min(world.now().getTime(), shifts.at(-1)!.end.getTime())
  // An hour that has begun gets an entry too: 2 h 20 min after the start, 2.33 is rounded up to 3
  // entries. A break at 2 h 10 min has the quotient 2.17 and falls into `hour` 2, the third entry.
  // Hours without breaks stay in with 0.
  return Array.from({ length: Math.ceil((until - from) / HOUR) }, (_, hour) => ({
    brokenTime: writeTime(new Date(from + hour * HOUR)).slice(11, 16),
    brokenCount: breaks.filter(({ at }) => Math.floor((at - from) / HOUR) === hour).length,
  }))
}

/** 0 all, 1 the left side, 2 the right side of a frame */
const sides: Record<string, (one: Break) => boolean> = { 0: () => true, 1: isLeft, 2: one => !isLeft(one) }

const inShifts = (world: World, frames: readonly Machine[], shifts: readonly Shift[]) =>
  shifts.flatMap(shift => frames.flatMap(frame => breaksOf(world, frame, shift)))

export default endpoints({
  // The running shift

  'GET mesmultidata/worktable/{jobType}/machine/break/output/trend': call => {
    const shift = shiftAt(call.world)
    return byHour(
      call.world,
      [shift],
      breaksOf(call.world, frameAsked(call), shift).filter(sides[call.query.brokenType ?? 0] ?? refuse('断头类型无效')),
    )
  },

  'GET mesmultidata/worktable/{jobType}/machine/break/output/partitionTrend': call => {
    const shift = shiftAt(call.world)
    return partitions.map((partitionName, place) => {
      // The place of a name in `partitions` is also the number that `partitionOf` returns, so both
      // must keep the same order.
      const frames = framesAsked(call).filter(frame => partitionOf(frame) === place)
      return { partitionName, trendList: byHour(call.world, [shift], inShifts(call.world, frames, [shift])) }
    })
  },

  /** The two shifts of a day */
  'GET mesmultidata/worktable/{jobType}/machine/break/output/trendByDate': call => {
    // `byHour` needs the earlier shift first. If no shift of the day has begun, the list is empty
    // and `side` returns empty lists without calling it.
    const shifts = begun(call.world, shiftsOfDay(call.query.workDate ?? '')).reverse()
    const breaks = inShifts(call.world, [frameAsked(call)], shifts)
    const side = (isSide: (one: Break) => boolean) => shifts.length ? byHour(call.world, shifts, breaks.filter(isSide)) : []
    return { leftBrokenNum: side(sides[1]!), rightBrokenNum: side(sides[2]!) }
  },
})
