import { anyListOf, apiGet, formatDateTime, listOf, number, oneOrMoreOf, record, text, textOrEmpty, type Read, type Reader } from '@/core'
import type { SpindleKind } from './spindleKind'

/** What has broken in a shift, on one frame or on all. */
const readBreaks = record({
  /** Ends that wait to be pieced up. */
  totalBreakCount: number,
  breakCount: number,
  /** At the start after a doffing. */
  startBreakCount: number,
  emptyDingCount: number,
  behindDingCount: number,
  weakTwistDingCount: number,
})

const readFrameBreaks = record({
  ...readBreaks.fields,
  machineNum: textOrEmpty,
  partitionId: text,
  /** The waiting ends by side. */
  leftBreakCount: number,
  rightBreakCount: number,
  /** Days since the frame was last wiped. */
  lastWipDay: number,
  /** At a change of the roving, and the track that brings it. */
  changeYarnBreakCount: number,
  trackNum: number,
})
export type FrameBreaks = Read<typeof readFrameBreaks>

/** A part of the floor. */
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
  /** Seconds */
  avgJointTime: number,
  /** Breaks per thousand spindle-hours. */
  thousandBrokenNum: number,
  /** The share of ends that hold, in percent. */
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

/** How the broken ends of a frame were pieced up. */
const readFrameJoints = record({
  machineNum: textOrEmpty,
  breakCount: number,
  jointCount: number,
  /** Seconds */
  avgJointTime: number,
  breakRate: number,
})
export type FrameJoints = Read<typeof readFrameJoints>

export const getJoints = (params: ShiftOfMill) => ask('day/break/stat', params, anyListOf(readFrameJoints))

const readFrameRate = record({ machineNum: textOrEmpty, brokenNum: number, thousandBrokenNum: number, runningHours: number })
export type FrameRate = Read<typeof readFrameRate>

export const getBreakRates = (params: ShiftOfMill) => ask('day/break/thousandBroken', params, listOf(readFrameRate))

const readDayBreaks = record({ workDate: textOrEmpty, breakNum: number })
export type DayBreaks = Read<typeof readDayBreaks>

/** The newest day first. */
export const getDaysOfMonth = async (params: { yearMonth: string, factoryCode?: string }) =>
  (await ask('break/detail', params, anyListOf(readDayBreaks)))?.sort((one, other) => other.workDate.localeCompare(one.workDate))

/** A doffing, and the ends that broke as the frame started again. */
const readStartBreaks = record({ machineNum: textOrEmpty, startTime: textOrEmpty, endTime: textOrEmpty, startBreakCount: number })
export type StartBreaks = Read<typeof readStartBreaks>

export const getStartBreaks = (params: ShiftOfMill & { machineNum?: string }) => ask('noil/break', params, anyListOf(readStartBreaks))

const readStartSpindles = record({
  breakDetail: listOf(record({ startTime: textOrEmpty, endTime: textOrEmpty, breakDingNums: listOf(number) })),
  threeTimesDingNums: listOf(number),
  fourTimesDingNums: listOf(number),
})

export const getStartSpindles = (params: ShiftOfFrame) => ask('start/break/detail', params, readStartSpindles)

/** A spindle that went wrong in a shift. */
const readAbnormalSpindle = record({
  backwardDingCode: textOrEmpty,
  startTime: text,
  endTime: text,
  /** Seconds */
  duration: number,
  /** Of a lagging one: how often it has broken, and its place among them. */
  count: number,
  rank: number,
  /** Of a weakly twisted one. */
  twistNum: number,
})
export type AbnormalSpindle = Read<typeof readAbnormalSpindle>

/** Those of one shift: 0 the shift asked for, 1 the one before it, 2 the one before that. */
const readShiftSpindles = record({ type: number, backwardDingRanks: listOf(readAbnormalSpindle) })

export const getAbnormalSpindles = async (params: ShiftOfFrame & { type: SpindleKind }) =>
  (await ask('backward/ding/rank', params, oneOrMoreOf(readShiftSpindles)))?.[0]?.backwardDingRanks

export const getSpindleHistory = (params: { machineNum: string, workStartTime?: string, lastStartTime?: string, type: SpindleKind }) =>
  apiGet({ url: 'mesmultidata/worktable/backward/ding/rank', params }, listOf(readShiftSpindles))

const readFrame = record({ machineNum: textOrEmpty, machineName: textOrEmpty })

/** With a kind of spindles only the frames that have such. */
export const getFrames = (params: ShiftOfMill & { type?: SpindleKind }) => ask('shift/machines', params, anyListOf(readFrame))

// Broken ends by the hour

const readHourBreaks = record({ brokenTime: textOrEmpty, brokenCount: number })
type HourBreaks = Read<typeof readHourBreaks>

/** The hours of a day or shift that began at `start`: those of an earlier time of day belong to the next day. */
export function pointsOf(hours: readonly HourBreaks[] | null | undefined, start: string) {
  const day = start.slice(0, 10)
  const noon = new Date(`${day}T12:00`)
  const nextDay = formatDateTime(new Date(noon.setDate(noon.getDate() + 1)), 'yyyy-MM-dd')
  return (hours ?? []).map(({ brokenTime, brokenCount = 0 }) => {
    const time = brokenTime.slice(0, 5)
    return { at: `${time < start.slice(11, 16) ? nextDay : day} ${time}`, value: brokenCount }
  })
}

/** The running shift of a frame: all of it, its left and its right side. */
export const getFrameTrends = (machineName: string) =>
  Promise.all([0, 1, 2].map(brokenType => ask('machine/break/output/trend', { machineName, brokenType }, listOf(readHourBreaks))))

export const getPartitionTrends = () =>
  ask('machine/break/output/partitionTrend', { brokenType: 0 }, listOf(record({ partitionName: text, trendList: listOf(readHourBreaks) })))

export const getDayTrend = (params: { machineName: string, workDate: string, factoryCode?: string }) =>
  ask('machine/break/output/trendByDate', params, record({ leftBrokenNum: listOf(readHourBreaks), rightBrokenNum: listOf(readHourBreaks) }))
