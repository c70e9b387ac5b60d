import dayjs from 'dayjs'
import {
  apiGet, dateOnly, formatDateTime, listOf, listOrEmpty, number, oneOrMoreOf, orElse, record, text, textOrEmpty, time,
  type Read, type Reader,
} from '@/core'
import { withMill } from '@/kit'
import { now } from '@/platform'
import type { SpindleKind } from './spindleKind'

/** The end breaks of a shift, on one frame or on all frames. */
const readBreaks = record({
  /** Broken ends that aren't joined yet. */
  totalBreakCount: number,
  breakCount: number,
  /** Ends that broke as a frame started again after a doffing. */
  startBreakCount: number,
  emptyDingCount: number,
  behindDingCount: number,
  weakTwistDingCount: number,
})

const readFrameBreaks = record({
  ...readBreaks.fields,
  machineNum: textOrEmpty,
  partitionId: text,
  /** Broken ends that aren't joined yet, on each side of the frame. */
  leftBreakCount: number,
  rightBreakCount: number,
  /** The number of days since the frame was last wiped. */
  lastWipDay: number,
  /** Ends that broke at a roving change. `trackNum` is the track on which the rovings arrive. Some back ends write "3号轨道". */
  changeYarnBreakCount: number,
  trackNum: sent => number(/\d+/.exec(text(sent) ?? '')?.[0]),
})
export type FrameBreaks = Read<typeof readFrameBreaks>

/** An area of the spinning floor. */
const readPartition = record({
  partitionId: textOrEmpty,
  partition: textOrEmpty,
  totalBreakCount: number,
})
export type Partition = Read<typeof readPartition>

const readBreakStat = record({
  ...readBreaks.fields,
  totalChangeYarnBreakCount: number,
  jointCount: number,
  /** The average time to join an end, in seconds. */
  avgJointTime: number,
  /** End breaks per thousand spindle-hours. */
  thousandBrokenNum: number,
  /** The share of spindles whose end isn't broken, in per cent. */
  totalLeakageRate: number,
  partitionBreakCountList: listOf(readPartition),
  backwardStatDetails: listOf(readFrameBreaks),
})
export type BreakStat = Read<typeof readBreakStat>

type ShiftOfMill = { workStartTime: string, factoryCode?: string }
type ShiftOfFrame = ShiftOfMill & { machineNum: string }

const ask = <T>(name: string, params: Record<string, string | number | undefined>, read: Reader<T>) =>
  apiGet({ url: `mesmultidata/worktable/{jobType}/${name}`, params }, read)

export const getBreaks = (params: ShiftOfMill & { type?: number }) => ask('break/stat', params, readBreakStat)

/** Returns the end breaks of each mill, or the error of a mill that couldn't be loaded. Fails only if all mills fail. */
export async function getBreaksOfMills({ shift, mills }: { shift: string, mills: readonly string[] }) {
  const answers = await Promise.all(mills.map(async factoryCode => {
    try {
      return { factoryCode, breaks: await getBreaks({ workStartTime: shift, factoryCode }), error: undefined }
    } catch (error) {
      return { factoryCode, breaks: undefined, error }
    }
  }))
  if (answers.every(({ error }) => error)) throw answers[0]?.error
  return answers
}

/** The broken and the joined ends of a frame in a shift. */
const readFrameJoints = record({
  machineNum: textOrEmpty,
  breakCount: number,
  jointCount: number,
  /** The average time to join an end, in seconds. */
  avgJointTime: number,
  breakRate: number,
})
export type FrameJoints = Read<typeof readFrameJoints>

export const getJoints = (params: ShiftOfMill) => ask('day/break/stat', params, listOf(readFrameJoints))

const readFrameRate = record({ machineNum: textOrEmpty, brokenNum: number, thousandBrokenNum: number, runningHours: number })
export type FrameRate = Read<typeof readFrameRate>

export const getBreakRates = (params: ShiftOfMill) => ask('day/break/thousandBroken', params, listOf(readFrameRate))

const readDayBreaks = record({ workDate: orElse(dateOnly, ''), breakNum: number })
export type DayBreaks = Read<typeof readDayBreaks>

/** Returns the end breaks on each day of a month, newest day first. */
export const getDaysOfMonth = async (params: { yearMonth: string, factoryCode?: string }) =>
  (await ask('break/detail', withMill(params), listOf(readDayBreaks)))?.sort((one, other) => other.workDate.localeCompare(one.workDate))

/** A doffing, with the number of ends that broke as the frame started again. */
const readStartBreaks = record({ machineNum: textOrEmpty, startTime: orElse(time, ''), endTime: orElse(time, ''), startBreakCount: number })
export type StartBreaks = Read<typeof readStartBreaks>

export const getStartBreaks = (params: ShiftOfMill & { machineNum?: string }) => ask('noil/break', params, listOf(readStartBreaks))

/** The spindles are numbers, or codes with the side of the frame, such as "L13". */
const readStartSpindles = record({
  breakDetail: listOf(record({ startTime: orElse(time, ''), endTime: orElse(time, ''), breakDingNums: listOf(text) })),
  threeTimesDingNums: listOf(text),
  fourTimesDingNums: listOf(text),
})

export const getStartSpindles = (params: ShiftOfFrame) => ask('start/break/detail', withMill(params), readStartSpindles)

/** A spindle with a fault in a shift. */
const readAbnormalSpindle = record({
  backwardDingCode: textOrEmpty,
  startTime: time,
  endTime: time,
  /** In seconds. */
  duration: number,
  /** The number of end breaks, and the rank by this number. Only lagging spindles have them. */
  count: number,
  rank: number,
  /** The degree of twist. Only spindles with weak twist have this figure. */
  twistNum: number,
})
export type AbnormalSpindle = Read<typeof readAbnormalSpindle>

/**
 * The faulty spindles of a frame in one shift. `type` is 0 for the requested shift, 1 for the shift before, 2 for the
 * one before that.
 */
const readShiftSpindles = record({ type: number, backwardDingRanks: listOf(readAbnormalSpindle) })

export const getAbnormalSpindles = async (params: ShiftOfFrame & { type: SpindleKind }) =>
  (await ask('backward/ding/rank', withMill(params), oneOrMoreOf(readShiftSpindles)))?.[0]?.backwardDingRanks

export const getSpindleHistory = (params: { machineNum: string, workStartTime?: string, lastStartTime?: string, type: SpindleKind }) =>
  apiGet({ url: 'mesmultidata/worktable/backward/ding/rank', params }, listOf(readShiftSpindles))

const readFrame = record({ machineNum: textOrEmpty, machineName: textOrEmpty })

/** Returns the frames of a mill. With `type`, only the frames that have spindles with this fault. */
export const getFrames = (params: ShiftOfMill & { type?: SpindleKind }) => ask('shift/machines', withMill(params), listOf(readFrame))

// The end breaks of a frame or area, hour by hour

const readHourBreaks = record({ brokenTime: textOrEmpty, brokenCount: number })
type HourBreaks = Read<typeof readHourBreaks>

const minutesOfDay = 24 * 60

/** Returns the hours of a line with their minutes since midnight. Leaves out entries without a time. */
const clocksOf = (hours: readonly HourBreaks[] = []) => hours.flatMap(({ brokenTime, brokenCount = 0 }) => {
  const [, hour, minute] = /(\d\d?):(\d\d)/.exec(brokenTime) ?? []
  return hour ? { minute: Number(hour) * 60 + Number(minute), value: brokenCount } : []
})

/**
 * Returns the breaks of each hour as points of a chart, for each of its lines. The back end sends only the time of day,
 * so an hour that is earlier than the one before it belongs to the next day. A line can lack hours without breaks, even
 * the first one. Therefore the first hour of each line is tried as the start, and the shortest period counts. It begins
 * on `day`. Without `day`, it ends now.
 */
export function pointsOf(lines: readonly (readonly HourBreaks[] | undefined)[], day?: string) {
  const clocks = lines.map(clocksOf)
  const periods = clocks.flatMap(hours => hours.slice(0, 1)).map(({ minute: start }) => {
    const placed = clocks.map(hours => {
      let last = start
      return hours.map(({ minute, value }) => {
        last += (minute - last % minutesOfDay + minutesOfDay) % minutesOfDay
        return { minute: last, value }
      })
    })
    const end = Math.max(...placed.flat().map(({ minute }) => minute))
    return { placed, end, length: end - start }
  })
  const [period] = periods.sort((one, other) => one.length - other.length)
  if (!period) return lines.map(() => [])

  const firstDay = day ? dayjs(day.slice(0, 10)) : dayjs(now()).subtract(period.end, 'minute').startOf('day')
  return period.placed.map(hours => hours.map(({ minute, value }) =>
    ({ at: formatDateTime(firstDay.add(minute, 'minute').toDate(), 'yyyy-MM-dd HH:mm'), value })))
}

/** Loads the end breaks of a frame in the running shift, hour by hour: in total, on the left and on the right side. */
export const getFrameTrends = (machineName: string) =>
  Promise.all([0, 1, 2].map(brokenType => ask('machine/break/output/trend', { machineName, brokenType }, listOf(readHourBreaks))))

/** Returns the end breaks of each area. Some back ends send the hours only with the first area, for all of them. */
export async function getPartitionTrends() {
  const readTrend = record({ partitionName: text, trendList: listOrEmpty(readHourBreaks) })
  const partitions = await ask('machine/break/output/partitionTrend', { brokenType: 0 }, listOf(readTrend)) ?? []
  const times = partitions.map(({ trendList }) => trendList.flatMap(({ brokenTime }) => brokenTime || [])).find(hours => hours.length) ?? []
  return partitions.map(partition => ({
    ...partition,
    trendList: partition.trendList.map((hour, place) => ({ ...hour, brokenTime: hour.brokenTime || times[place] || '' })),
  }))
}

export const getDayTrend = (params: { machineName: string, workDate: string, factoryCode?: string }) =>
  ask('machine/break/output/trendByDate', params, record({ leftBrokenNum: listOf(readHourBreaks), rightBrokenNum: listOf(readHourBreaks) }))
