import { HOUR, writeTime } from '../clock'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import { hundredths, sum, tenths } from '../figures'
import type { World } from '../world'
import { type Break, breaksOf, countBreaks, hoursRun, knownUntil, perThousandHours, spindlesOfFrame } from '../world/floor/breaks'
import { doffingsBetween } from '../world/floor/doffings'
import { partitionOf, partitions } from '../world/floor/partitions'
import { abnormalOn, countAbnormal } from '../world/floor/spindles'
import type { Machine } from '../world/machines/machines'
import { begunAmong, begunShifts, framesOfRequestedFactory } from '../world/output/work'
import { trackOf } from '../world/rovingChanges/store'
import { type Shift, requestedShift, shiftAt, shiftOf, shiftsOfDay } from '../world/shifts/shifts'
import { daysSinceWiping } from '../world/wipings/machines'

const frameOfNumber = (call: SignedInCall) =>
  framesOfRequestedFactory(call).find(({ machineNo }) => machineNo === call.query.machineNum) ?? refuse('未找到该机台')

/** Maximum number of spindles listed for each shift. The page shows three shifts and has no room for more spindles. */
const maxListed = 10

/** Percentage of spindles without a broken end, on one or several spinning frames. */
const holdingRate = (open: number, frames = 1) => hundredths(100 - open / (frames * spindlesOfFrame) * 100)

function frameFigures(world: World, frame: Machine, shift: Shift) {
  const breaks = breaksOf(world, frame, shift)
  const openFrom = (all: readonly Break[]) => all.filter(({ joined }) => joined > knownUntil(world, shift))
  const isRunning = shift.end > world.now()
  // In the running shift, ends that broke in the previous shift and aren't joined yet count as well.
  const open = [...openFrom(breaks), ...isRunning ? openFrom(breaksOf(world, frame, shiftOf(world, shift.number - 1))) : []]
  const joined = breaks.filter(({ joined }) => joined <= knownUntil(world, shift))
  return {
    frame,
    breaks,
    open: open.length,
    left: open.filter(isLeft).length,
    joints: joined.length,
    seconds: sum(joined, ({ at, joined }) => joined - at) / 1000,
  }
}

const isLeft = ({ spindle }: { spindle: number }) => spindle <= spindlesOfFrame / 2

function frameRow(world: World, { frame, breaks, open, left }: ReturnType<typeof frameFigures>, shift: Shift) {
  const { empty, lagging, weakTwist } = countAbnormal(world, frame, shift, breaks)
  return {
    machineCode: frame.machineCode,
    machineNum: frame.machineNo,
    partitionId: String(partitionOf(frame) + 1),
    leftBreakCount: left,
    rightBreakCount: open - left,
    totalBreakCount: open,
    breakCount: breaks.length,
    startBreakCount: breaks.filter(({ doffing }) => doffing).length,
    changeYarnBreakCount: breaks.filter(({ isAtRovingChange }) => isAtRovingChange).length,
    emptyDingCount: empty,
    behindDingCount: lagging,
    weakTwistDingCount: weakTwist,
    lastWipDay: daysSinceWiping(world, frame, shift),
    trackNum: trackOf(frame),
  }
}

const frameOfName = (call: SignedInCall) =>
  framesOfRequestedFactory(call).find(({ machineName }) => machineName === call.query.machineName) ?? refuse('未找到该机台')

/** Counts the ends that broke in each hour of some shifts, earliest hour first. */
function byHour(world: World, shifts: readonly Shift[], breaks: readonly Break[]) {
  const from = shifts[0]!.start.getTime()
  const until = Math.min(world.now().getTime(), shifts.at(-1)!.end.getTime())
  return Array.from({ length: Math.ceil((until - from) / HOUR) }, (_, hour) => ({
    brokenTime: writeTime(new Date(from + hour * HOUR)).slice(11, 16),
    brokenCount: breaks.filter(({ at }) => Math.floor((at - from) / HOUR) === hour).length,
  }))
}

/**
 * Functions that tell whether an end broke on a side of the frame. Keyed by the number in requests: 0 both sides, 1
 * left, 2 right.
 */
const sides: Record<string, (one: Break) => boolean> = { 0: () => true, 1: isLeft, 2: one => !isLeft(one) }

const inShifts = (world: World, frames: readonly Machine[], shifts: readonly Shift[]) =>
  shifts.flatMap(shift => frames.flatMap(frame => breaksOf(world, frame, shift)))

export default endpoints({
  /** The abnormal spindles of one kind on one spinning frame in a shift. */
  'GET mesmultidata/worktable/{jobType}/backward/ding/rank': call =>
    [{ type: 0, backwardDingRanks: abnormalOn(call.world, call.query.type, frameOfNumber(call), requestedShift(call)) }],

  /** The abnormal spindles of one spinning frame in a shift and in each of the two shifts before it. */
  'GET mesmultidata/worktable/backward/ding/rank': call => [0, 1, 2].map(back => {
    const shift = shiftOf(call.world, requestedShift(call).number - back)
    return { type: back, backwardDingRanks: abnormalOn(call.world, call.query.type, frameOfNumber(call), shift).slice(0, maxListed) }
  }),

  'GET mesmultidata/worktable/{jobType}/break/stat': call => {
    const { world } = call
    const shift = requestedShift(call)
    const frames = framesOfRequestedFactory(call).map(frame => frameFigures(world, frame, shift))
    const rows = frames.map(figures => frameRow(world, figures, shift))
    type Count = 'totalBreakCount' | 'breakCount' | 'startBreakCount' | 'changeYarnBreakCount' | 'emptyDingCount' | 'behindDingCount' | 'weakTwistDingCount'
    const total = (field: Count, some = rows) => sum(some, row => row[field])
    const jointCount = sum(frames, ({ joints }) => joints)

    return {
      totalBreakCount: total('totalBreakCount'),
      breakCount: total('breakCount'),
      startBreakCount: total('startBreakCount'),
      totalChangeYarnBreakCount: total('changeYarnBreakCount'),
      emptyDingCount: total('emptyDingCount'),
      behindDingCount: total('behindDingCount'),
      weakTwistDingCount: total('weakTwistDingCount'),
      jointCount,
      avgJointTime: jointCount ? Math.round(sum(frames, ({ seconds }) => seconds) / jointCount) : null,
      thousandBrokenNum: perThousandHours(total('breakCount'), sum(frames, ({ frame }) => hoursRun(world, frame, shift))),
      totalLeakageRate: holdingRate(total('totalBreakCount'), frames.length),
      partitionBreakCountList: partitions.map((partition, place) => {
        const partitionId = String(place + 1)
        return { partitionId, partition, totalBreakCount: total('totalBreakCount', rows.filter(row => row.partitionId === partitionId)) }
      }),
      backwardStatDetails: rows,
    }
  },

  /** For each spinning frame: the number of broken ends that were joined, and the average time from a break to its joint. */
  'GET mesmultidata/worktable/{jobType}/day/break/stat': call => framesOfRequestedFactory(call).map(frame => {
    const { breaks, open, joints, seconds } = frameFigures(call.world, frame, requestedShift(call))
    return {
      machineNum: frame.machineNo,
      breakCount: breaks.length,
      jointCount: joints,
      avgJointTime: joints ? Math.round(seconds / joints) : null,
      breakRate: holdingRate(open),
    }
  }),

  'GET mesmultidata/worktable/{jobType}/day/break/thousandBroken': call => framesOfRequestedFactory(call).map(frame => {
    const shift = requestedShift(call)
    const [brokenNum, hours] = [countBreaks(call.world, frame, shift), hoursRun(call.world, frame, shift)]
    return { machineNum: frame.machineNo, brokenNum, thousandBrokenNum: perThousandHours(brokenNum, hours), runningHours: tenths(hours) }
  }),

  'GET mesmultidata/worktable/{jobType}/break/detail': call => {
    const frames = framesOfRequestedFactory(call)
    const days = new Map<string, number>()
    for (const shift of begunShifts(call.world, call.query.yearMonth)) {
      const workDate = shift.day
      days.set(workDate, (days.get(workDate) ?? 0) + sum(frames, frame => countBreaks(call.world, frame, shift)))
    }
    return [...days].map(([workDate, breakNum]) => ({ workDate, breakNum }))
  },

  /** The number of start breaks after each doffing: ends that broke when the frame started again. */
  'GET mesmultidata/worktable/{jobType}/noil/break': call => {
    const { world, query } = call
    return framesOfRequestedFactory(call).filter(({ machineNo }) => !query.machineNum || machineNo === query.machineNum).flatMap(frame =>
      doffingsBetween(world, frame, requestedShift(call)).filter(({ end }) => end <= world.now()).map(({ start, end, ends }) =>
        ({ machineNum: frame.machineNo, startTime: writeTime(start), endTime: writeTime(end), startBreakCount: ends })))
  },

  /** The spindles of one spinning frame that had start breaks, for each doffing of a shift. */
  'GET mesmultidata/worktable/{jobType}/start/break/detail': call => {
    const { world, query } = call
    const shift = requestedShift(call)
    const frame = framesOfRequestedFactory(call).find(({ machineNo }) => machineNo === query.machineNum)
    if (!frame) return null
    const atStarts = breaksOf(world, frame, shift).filter(({ doffing }) => doffing)
    const times = (spindle: number) => atStarts.filter(one => one.spindle === spindle).length
    const spindles = [...new Set(atStarts.map(({ spindle }) => spindle))]
    return {
      breakDetail: doffingsBetween(world, frame, shift).filter(({ end }) => end <= world.now()).map(({ start, end }) => ({
        startTime: writeTime(start),
        endTime: writeTime(end),
        breakDingNums: atStarts.filter(({ at }) => at === end.getTime()).map(({ spindle }) => spindle),
      })),
      threeTimesDingNums: spindles.filter(spindle => times(spindle) === 3),
      fourTimesDingNums: spindles.filter(spindle => times(spindle) > 3),
    }
  },

  // The number of broken ends on one spinning frame in each hour of the running shift.
  'GET mesmultidata/worktable/{jobType}/machine/break/output/trend': call => {
    const shift = shiftAt(call.world)
    return byHour(
      call.world,
      [shift],
      breaksOf(call.world, frameOfName(call), shift).filter(sides[call.query.brokenType ?? 0] ?? refuse('断头类型无效')),
    )
  },

  'GET mesmultidata/worktable/{jobType}/machine/break/output/partitionTrend': call => {
    const shift = shiftAt(call.world)
    return partitions.map((partitionName, place) => {
      const frames = framesOfRequestedFactory(call).filter(frame => partitionOf(frame) === place)
      return { partitionName, trendList: byHour(call.world, [shift], inShifts(call.world, frames, [shift])) }
    })
  },

  /** The number of broken ends on the two sides of one spinning frame, in each hour of a day. */
  'GET mesmultidata/worktable/{jobType}/machine/break/output/trendByDate': call => {
    const shifts = begunAmong(call.world, shiftsOfDay(call.query.workDate ?? '')).reverse()
    const breaks = inShifts(call.world, [frameOfName(call)], shifts)
    const side = (isSide: (one: Break) => boolean) => shifts.length ? byHour(call.world, shifts, breaks.filter(isSide)) : []
    return { leftBrokenNum: side(sides[1]!), rightBrokenNum: side(sides[2]!) }
  },
})
