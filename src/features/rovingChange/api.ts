import { apiGet, apiPost, momentOf, path, rowsOf, useSystemStore, type Rows } from '@/core'
import { getCurrentShift, openFromEarlier, useShiftStore, type ShiftParams } from '@/kit'
import { now } from '@/platform'
import type { Participant } from '@/shared/orders'
import { stateOf, type RovingChange } from './model'

const url = (name: string) => `admin/mesChangeyarnTask/${name}`

async function getChangesOfShift(shift: ShiftParams): Promise<RovingChange[]> {
  const changes = rowsOf(await apiGet<Rows<RovingChange>>({ url: url('getList'), params: shift }))
  const toldAt = now().getTime()
  return changes.map(change => ({ ...change, toldAt }))
}

/** The roving changes of a shift. The running shift begins with open changes of the previous one. */
export async function getRovingChanges(shift: ShiftParams): Promise<RovingChange[]> {
  const [own, earlier] = await Promise.all([
    getChangesOfShift(shift),
    openFromEarlier(shift, getChangesOfShift, change => stateOf(change) !== 'completed'),
  ])
  const known = new Set(own.map(({ taskId }) => taskId))
  return [...earlier.filter(({ taskId }) => !known.has(taskId)), ...own]
}

export interface RovingChangeDetail {
  changeyarnTask?: RovingChange | null
  changeyarnTaskJoinList?: Participant[] | null
}

export async function getRovingChange(taskId: string): Promise<RovingChangeDetail | null> {
  const detail = await apiGet<RovingChangeDetail | null>(path`admin/mesChangeyarnTask/${taskId}`)
  return detail && { ...detail, changeyarnTask: detail.changeyarnTask && { ...detail.changeyarnTask, toldAt: now().getTime() } }
}

// Starting, joining and completing changes.

export const startChange = ({ taskId, trackNo }: { taskId: string, trackNo: string }) =>
  apiPost({ url: url('join'), params: { taskId, trackNo } })
export const joinChange = (taskId: string) => apiPost({ url: url('join'), params: { taskId } })

/** Whether the user has joined the change. */
export async function isMember(taskId: string) {
  const own = useSystemStore().sessionInfo?.syncJobNumber
  return (await getRovingChange(taskId))?.changeyarnTaskJoinList?.some(({ jobNumber }) => jobNumber === own)
}

interface WrittenChange {
  machineNo: string
  machineCode?: string
  trackNo: string
  /** "2025-06-18 14:20:00". */
  joinStartTime: string
}

/** Records a change that wasn't predicted. */
export const recordChange = (change: WrittenChange) => apiPost({ url: url('saveData'), data: change })

export async function isRecorded({ machineNo, joinStartTime }: WrittenChange) {
  const { sessionInfo } = useSystemStore()
  const shift = getCurrentShift(useShiftStore().monthlyShiftSchedule, momentOf(joinStartTime))!
  const { planStartTime, planStartTimeX, planEndTimeX } = shift
  const own = await getChangesOf({
    planStartTime,
    planStartTimeX,
    planEndTimeX,
    factoryCode: sessionInfo!.factoryCode,
    jobNumber: sessionInfo!.syncJobNumber,
  })
  return own.some(change => change.machineNo === machineNo && change.startTime === joinStartTime)
}

type CorrectedChange = WrittenChange & { taskId: string }

export const correctChange = (change: CorrectedChange) => apiPost({ url: url('updateTask'), data: change })

export async function isCorrected({ taskId, trackNo, joinStartTime }: CorrectedChange) {
  const change = (await getRovingChange(taskId))?.changeyarnTask
  return change?.joinStartTime === joinStartTime && String(change.trackNo) === trackNo
}

// Changes by worker.

type ShiftOfMill = ShiftParams & { factoryCode?: string }

export interface Changer { rank?: number | null, jobNumber?: string | null, userName?: string | null, count?: number | null }

/** Workers with the same number of changes share a rank. */
export async function getChangers(shift: ShiftOfMill) {
  const changers = await apiGet<Changer[] | null>({ url: url('rank'), params: shift }) ?? []
  const countOf = ({ count }: Changer) => count ?? 0
  return changers.map(changer => ({ ...changer, rank: 1 + changers.filter(other => countOf(other) > countOf(changer)).length }))
}

/** A change that a worker took part in. */
export interface OwnChange {
  taskId: string
  machineNo: string
  machineCode?: string
  trackNo?: number | string
  startTime?: string | null
  joinStartTime?: string | null
  finishTime?: string | null
}

export const getChangesOf = (asked: ShiftOfMill & { jobNumber: string }) => apiGet<OwnChange[]>({ url: url('rank/detail'), params: asked })

// Running time of frames between two changes.

export interface FrameIntervals {
  machineNo?: string
  /** In hours, newest first. `flag` marks intervals that were too short. */
  intervals?: { value?: number | string | null, flag?: boolean }[] | null
  hasBelow3Hours?: boolean
  hasBetween3And5Hours?: boolean
  hasBetween5And8Hours?: boolean
}

export interface Intervals {
  totalCount?: number
  below3HoursCount?: number
  between3And5HoursCount?: number
  between5And8HoursCount?: number
  below5HoursCount?: number
  detailList?: FrameIntervals[] | null
}

export async function getIntervals(params: { factoryCode?: string }): Promise<Intervals> {
  const reply = await apiGet<Intervals & { data?: Intervals } | null>({ url: url('interval'), params })
  return reply?.data ?? reply ?? {}
}
