/*
 * Simulates the broken ends of spinning frames and sums them up for a shift or the days of a
 * month. `shiftOn` draws how many ends break, `breaksOf` gives them spindles and times, and
 * `frameRow` counts them for one frame. Nothing is stored: the draws are repeated for each
 * request, so a frame and shift must get the same sequence from the same key. `countBreaks` takes
 * a shortcut for finished shifts, which the monthly totals use.
 */
import { HOUR, MINUTE, readTime, writeDay } from '../clock'
import { endpoints } from '../endpoints'
import type { Random } from '../random'
import type { World } from '../world'
import type { Machine } from './machines'
import { factoryAsked } from './people'
import { shiftAt, type Shift } from './shifts'
import { begunShifts, tenths, workingMachines } from './work'

/** An end that broke on a spinning frame. */
interface Break {
  /**
   * From 1 to `spindlesOfFrame`; the lower half is the left side.
   */
  spindle: number
  /**
   * In milliseconds, like `joined`.
   */
  at: number
  /** When somebody has pieced it up again. */
  joined: number
  /** It broke when the frame started again after a doffing, or when its roving was changed. */
  when?: 'start' | 'change'
}

/**
 * `frameRow` takes half of this, 600, as the border between left and right, and the endpoint
 * multiplies it by the frames to get all ends.
 */
export const spindlesOfFrame = 1200
const partitions = ['一区', '二区', '三区']
const framesOfPartition = 40
const framesOfTrack = 6
const daysBetweenWipings = 15

/** From so long on an end that nobody pieces up counts as an empty spindle, and from so many breaks on its spindle as a lagging one. */
const emptyAfter = 30 * MINUTE
const laggingFrom = 3

/** Ends that break together, or without a minute one by one all through the shift. */
interface Burst { ends: number; minute?: number; when?: Break['when'] }

/**
 * The first burst has no minute, so its ends spread over the 720 minutes of a shift; on a troubled
 * frame it is three times as large. Starts then follow every 200 minutes: from minute 150 they
 * come at 150, 350 and 550, from minute 100 also at 700.
 */
function burstsOn(chance: Random, isTroubled: boolean): Burst[] {
  const bursts: Burst[] = [{ ends: chance.whole(60, 130) * (isTroubled ? 3 : 1) }]
  for (let minute = chance.whole(0, 199); minute < 720; minute += 200) bursts.push({ minute, ends: chance.whole(0, 6), when: 'start' })
  if (chance.chance(0.25)) bursts.push({ minute: chance.whole(0, 719), ends: chance.whole(0, 14), when: 'change' })
  return bursts
}

/**
 * The order of the draws matters: first the trouble, then the bursts. `chance` is returned so that
 * `breaksOf` goes on in the same sequence. `countBreaks` can stop here, since the bursts already
 * tell the number of ends.
 */
function shiftOn(world: World, frame: Machine, shift: Shift) {
  const chance = world.random(`breaks ${frame.machineId} ${shift.number}`)
  const isTroubled = chance.chance(0.05)
  return { chance, isTroubled, bursts: burstsOn(chance, isTroubled) }
}

/** The ends that have broken on a frame in a shift until now. */
function breaksOf(world: World, frame: Machine, shift: Shift): Break[] {
  const { chance, isTroubled, bursts } = shiftOn(world, frame, shift)
  // A few weak spindles attract a fifth of the ordinary breaks. This lets some spindles break
  // often enough to count as lagging.
  const weak = Array.from({ length: chance.whole(2, 6) }, () => chance.whole(1, spindlesOfFrame))
  const patience = isTroubled ? 100 : 25
  return bursts.flatMap(({ ends, minute, when }) => Array.from({ length: ends }, (): Break => {
    const at = shift.start.getTime() + (minute ?? 720 * chance.next()) * MINUTE
    const spindle = !when && chance.chance(0.2) ? chance.pick(weak) : chance.whole(1, spindlesOfFrame)
    // Squaring the draw makes short waits more frequent: 0.5 gives 1 + 25 × 0.25 = 7.25 minutes.
    // An ordinary frame waits 26 minutes at most, less than `emptyAfter`, so empty spindles come
    // from troubled frames, where it can be 101. Ends still to come are dropped after all draws,
    // so the clock doesn't alter the sequence.
    return { spindle, at, joined: at + (1 + patience * chance.next() ** 2) * MINUTE, when }
  })).filter(({ at }) => at <= world.now().getTime())
}

export function countBreaks(world: World, frame: Machine, shift: Shift) {
  // A shift that still runs needs the times of its ends to leave out later ones. In a finished one
  // all have broken, so adding up the bursts gives the same number.
  if (shift.end > world.now()) return breaksOf(world, frame, shift).length
  return shiftOn(world, frame, shift).bursts.reduce((sum, { ends }) => sum + ends, 0)
}

function frameRow(world: World, frame: Machine, shift: Shift) {
  const breaks = breaksOf(world, frame, shift)
  // A finished shift is judged as of its end, a running one as of now. An end pieced up after that
  // moment still counts as open.
  const until = Math.min(world.now().getTime(), shift.end.getTime())
  const open = breaks.filter(({ joined }) => joined > until)
  const joined = breaks.filter(({ joined }) => joined <= until)
  const left = open.filter(({ spindle }) => spindle <= spindlesOfFrame / 2).length
  // Counts from 0. Frame 41 has place 40, so it stands in partition 40 / 40 + 1 = 2 and on track 6
  // + 1 = 7. The days since wiping grow by one every two shifts, start 4 further on for each next
  // frame, and return to 0 after 14.
  const place = Number(frame.machineNo) - 1
  const perSpindle = new Map<number, number>()
  for (const { spindle } of breaks) perSpindle.set(spindle, (perSpindle.get(spindle) ?? 0) + 1)
  return {
    row: {
      machineCode: frame.machineCode,
      machineNum: frame.machineNo,
      partitionId: String(Math.floor(place / framesOfPartition) + 1),
      leftBreakCount: left,
      rightBreakCount: open.length - left,
      totalBreakCount: open.length,
      breakCount: breaks.length,
      startBreakCount: breaks.filter(({ when }) => when === 'start').length,
      changeYarnBreakCount: breaks.filter(({ when }) => when === 'change').length,
      emptyDingCount: open.filter(({ at }) => until - at > emptyAfter).length,
      behindDingCount: [...perSpindle.values()].filter(count => count >= laggingFrom).length,
      weakTwistDingCount: world.random(`belts ${frame.machineId} ${shift.number}`).whole(0, 3),
      lastWipDay: (Math.floor(shift.number / 2) + place * 4) % daysBetweenWipings,
      trackNum: Math.floor(place / framesOfTrack) + 1,
    },
    joints: joined.length,
    jointTime: joined.reduce((sum, { at, joined }) => sum + joined - at, 0) / 1000,
  }
}

export default endpoints({
  'GET mesmultidata/worktable/{jobType}/break/stat': ({ world, user, query }) => {
    const shift = shiftAt(world, readTime(query.workStartTime))
    const frames = workingMachines(world, factoryAsked({ user, query }), 'WP_Spinning').map(frame => frameRow(world, frame, shift))
    const rows = frames.map(({ row }) => row)
    type Count = 'totalBreakCount' | 'breakCount' | 'startBreakCount' | 'changeYarnBreakCount' | 'emptyDingCount' | 'behindDingCount' | 'weakTwistDingCount'
    // Adds up one field over all frames, or over the rows passed as `some`, as the partitions do.
    const sum = (field: Count, some = rows) => some.reduce((total, row) => total + row[field], 0)
    const jointCount = frames.reduce((total, { joints }) => total + joints, 0)
    // The first seconds of a shift say nothing about an hour.
    const hours = Math.min(Math.max(world.now().getTime() - shift.start.getTime(), MINUTE), 12 * HOUR) / HOUR
    // The base of both rates. With 10 frames these are 12,000 ends; 600 breaks in 5 hours make 600
    // / 12 / 5 = 10 per thousand ends and hour. The leakage rate sets the ends still open against
    // the same number.
    const ends = frames.length * spindlesOfFrame

    return {
      totalBreakCount: sum('totalBreakCount'),
      breakCount: sum('breakCount'),
      startBreakCount: sum('startBreakCount'),
      totalChangeYarnBreakCount: sum('changeYarnBreakCount'),
      emptyDingCount: sum('emptyDingCount'),
      behindDingCount: sum('behindDingCount'),
      weakTwistDingCount: sum('weakTwistDingCount'),
      jointCount,
      avgJointTime: jointCount ? Math.round(frames.reduce((total, { jointTime }) => total + jointTime, 0) / jointCount) : null,
      thousandBrokenNum: tenths(sum('breakCount') / (ends / 1000) / hours),
      totalLeakageRate: tenths(100 - sum('totalBreakCount') / ends * 100),
      partitionBreakCountList: partitions.map((partition, place) => {
        const partitionId = String(place + 1)
        return { partitionId, partition, totalBreakCount: sum('totalBreakCount', rows.filter(row => row.partitionId === partitionId)) }
      }),
      backwardStatDetails: rows,
    }
  },

  'GET mesmultidata/worktable/{jobType}/break/detail': ({ world, user, query }) => {
    const frames = workingMachines(world, factoryAsked({ user, query }), 'WP_Spinning')
    const days = new Map<string, number>()
    for (const shift of begunShifts(world, query.yearMonth)) {
      // A shift belongs to the day on which it starts, even if it ends on the next. Shifts with
      // the same day add to one entry.
      const workDate = writeDay(shift.start)
      days.set(workDate, frames.reduce((sum, frame) => sum + countBreaks(world, frame, shift), days.get(workDate) ?? 0))
    }
    return [...days].map(([workDate, breakNum]) => ({ workDate, breakNum }))
  },
})
