import { apiGet, formatDateTime } from '@/core'
import type { SpindleKind } from './spindleKind'

/** What has broken in a shift, on one frame or on all. */
interface Breaks {
  /** Ends that wait to be pieced up. */
  totalBreakCount?: number
  breakCount?: number
  /** At the start after a doffing. */
  startBreakCount?: number
  emptyDingCount?: number
  behindDingCount?: number
  weakTwistDingCount?: number
}

export interface FrameBreaks extends Breaks {
  machineNum: string
  partitionId?: string
  /** The waiting ends by side. */
  leftBreakCount?: number
  rightBreakCount?: number
  /** Days since the frame was last wiped. */
  lastWipDay?: number
  /** At a change of the roving, and the track that brings it. */
  changeYarnBreakCount?: number
  trackNum?: number
}

/** A part of the floor. */
export interface Partition {
  partitionId: string
  partition: string
  totalBreakCount?: number
}

export interface BreakStat extends Breaks {
  totalChangeYarnBreakCount?: number
  jointCount?: number
  /** Seconds */
  avgJointTime?: number | null
  /** Breaks per thousand spindle-hours. */
  thousandBrokenNum?: number
  /** The share of ends that hold, in percent. */
  totalLeakageRate?: number
  partitionBreakCountList?: Partition[] | null
  backwardStatDetails?: FrameBreaks[]
}

type ShiftOfMill = { workStartTime: string, factoryCode?: string }
type ShiftOfFrame = ShiftOfMill & { machineNum: string }

const ask = <T>(name: string, params: Record<string, string | number | undefined>) =>
  apiGet<T>({ url: `mesmultidata/worktable/{jobType}/${name}`, params })

type Details<Row> = Row[] | { details?: Row[] | null } | null
const listOf = <Row>(reply: Details<Row>) => Array.isArray(reply) ? reply : reply?.details ?? []

export const getBreaks = (params: ShiftOfMill & { type?: number }) => ask<BreakStat>('break/stat', params)

/** How the broken ends of a frame were pieced up. */
export interface FrameJoints {
  machineNum: string
  breakCount?: number
  jointCount?: number
  /** Seconds */
  avgJointTime?: number | null
  breakRate?: number
}

export const getJoints = async (params: ShiftOfMill) => listOf(await ask<Details<FrameJoints>>('day/break/stat', params))

export interface FrameRate { machineNum: string, brokenNum?: number, thousandBrokenNum?: number, runningHours?: number }

export const getBreakRates = (params: ShiftOfMill) => ask<FrameRate[]>('day/break/thousandBroken', params)

export interface DayBreaks { workDate: string, breakNum?: number }

/** The newest day first. */
export const getDaysOfMonth = async (params: { yearMonth: string, factoryCode?: string }) =>
  listOf(await ask<Details<DayBreaks>>('break/detail', params)).sort((one, other) => other.workDate.localeCompare(one.workDate))

/** A doffing, and the ends that broke as the frame started again. */
export interface StartBreaks { machineNum: string, startTime: string, endTime: string, startBreakCount?: number }

export const getStartBreaks = async (params: ShiftOfMill & { machineNum?: string }) =>
  listOf(await ask<Details<StartBreaks>>('noil/break', params))

interface StartSpindles {
  breakDetail?: { startTime: string, endTime: string, breakDingNums?: number[] | null }[] | null
  threeTimesDingNums?: number[] | null
  fourTimesDingNums?: number[] | null
}

export const getStartSpindles = (params: ShiftOfFrame) => ask<StartSpindles | null>('start/break/detail', params)

/** A spindle that went wrong in a shift. */
export interface AbnormalSpindle {
  backwardDingCode: string | number
  startTime?: string
  endTime?: string
  /** Seconds */
  duration?: number | string | null
  /** Of a lagging one: how often it has broken, and its place among them. */
  count?: number
  rank?: number
  /** Of a weakly twisted one. */
  twistNum?: number
}

/** Those of one shift: 0 the shift asked for, 1 the one before it, 2 the one before that. */
interface ShiftSpindles { type: number, backwardDingRanks?: AbnormalSpindle[] | null }

export async function getAbnormalSpindles(params: ShiftOfFrame & { type: SpindleKind }) {
  const reply = await ask<ShiftSpindles[] | ShiftSpindles | null>('backward/ding/rank', params)
  return [reply].flat()[0]?.backwardDingRanks ?? []
}

export const getSpindleHistory = (params: { machineNum: string, workStartTime?: string, lastStartTime?: string, type: SpindleKind }) =>
  apiGet<ShiftSpindles[]>({ url: 'mesmultidata/worktable/backward/ding/rank', params })

interface Frame { machineNum: string, machineName: string }

/** With a kind of spindles only the frames that have such. */
export async function getFrames(params: ShiftOfMill & { type?: SpindleKind }) {
  const reply = await ask<Frame[] | { machines?: Frame[] | null } | null>('shift/machines', params)
  return Array.isArray(reply) ? reply : reply?.machines ?? []
}

// Broken ends by the hour

interface HourBreaks { brokenTime: string, brokenCount?: number }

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
  Promise.all([0, 1, 2].map(brokenType => ask<HourBreaks[] | null>('machine/break/output/trend', { machineName, brokenType })))

export const getPartitionTrends = () =>
  ask<{ partitionName?: string, trendList?: HourBreaks[] | null }[]>('machine/break/output/partitionTrend', { brokenType: 0 })

export const getDayTrend = (params: { machineName: string, workDate: string, factoryCode?: string }) =>
  ask<{ leftBrokenNum?: HourBreaks[] | null, rightBrokenNum?: HourBreaks[] | null } | null>('machine/break/output/trendByDate', params)
