import {
  alsoNamed, apiGet, apiPost, contentOf, flag, idAsSent, listOf, listOrEmpty, momentOf, number, orElse, path, record,
  seriesOf, text, textOrEmpty, time, useSystemStore, type Id, type Read,
} from '@/core'
import { getCurrentShift, withOpenWork, useShiftStore, type ShiftParams, type ShiftScheduleEntry } from '@/kit'
import { now } from '@/platform'
import { readChanger, readRovingChange, readTrackNo, stateOf, toMinute, type RovingChange } from './model'

const url = (name: string) => `admin/mesChangeyarnTask/${name}`

async function getChangesOfShift(shift: ShiftParams): Promise<RovingChange[]> {
  const changes = await apiGet({ url: url('getList'), params: shift }, listOf(readRovingChange)) ?? []
  const toldAt = now().getTime()
  return changes.map(change => ({ ...change, toldAt }))
}

/** Returns the roving changes of a shift, open ones first. For the running shift, those of the previous one come first. */
export const getRovingChanges = (shift: ShiftParams): Promise<RovingChange[]> =>
  withOpenWork(shift, getChangesOfShift(shift), getChangesOfShift, {
    isOpen: change => stateOf(change) !== 'completed',
    keyOf: ({ taskId, machineNo, remainingDateTime }) => taskId || `${machineNo} ${remainingDateTime}`,
    order: (one, other) => Number(!!other.earlierShift) - Number(!!one.earlierShift),
    shifts: 1,
  })

const readRovingChangeDetail = record({
  changeyarnTask: readRovingChange,
  changeyarnTaskJoinList: listOf(record({ jobNumber: text, userName: text, joinTime: time })),
})
export type RovingChangeDetail = Read<typeof readRovingChangeDetail>

export async function getRovingChange(taskId: Id): Promise<RovingChangeDetail | undefined> {
  const detail = await apiGet(path`admin/mesChangeyarnTask/${taskId}`, readRovingChangeDetail)
  if (!detail?.changeyarnTask) return detail
  return { ...detail, changeyarnTask: { ...detail.changeyarnTask, taskId: String(taskId), toldAt: now().getTime() } }
}

export const startChange = ({ taskId, trackNo }: { taskId: string, trackNo: string }) =>
  apiPost({ url: url('join'), params: { taskId, trackNo } })
export const joinChange = (taskId: string) => apiPost({ url: url('join'), params: { taskId } })

/** Whether the user has joined the roving change. Some back ends send only the names of those who have. */
export async function isMember(taskId: string) {
  const own = useSystemStore().sessionInfo
  return (await getRovingChange(taskId))?.changeyarnTaskJoinList?.some(({ jobNumber, userName }) =>
    jobNumber ? jobNumber === own?.syncJobNumber : !!userName && userName === own?.name)
}

interface WrittenChange {
  machineNo: string
  machineCode?: string
  trackNo: string
  /** In the format "2025-06-18 14:20:00". */
  joinStartTime: string
}

/** Records a roving change that the system hadn't announced. */
export const recordChange = (change: WrittenChange) => apiPost({ url: url('saveData'), data: change })

const shiftAt = (time: Date) => getCurrentShift(useShiftStore().monthlyShiftSchedule, time)

const toParams = ({ planStartTime, planStartTimeX, planEndTimeX }: ShiftScheduleEntry): ShiftParams =>
  ({ planStartTime, planStartTimeX, planEndTimeX })

/** Whether two times are in the same minute. Users enter only minutes. */
const isSameTime = (one: string | undefined, other: string) => toMinute(one) === toMinute(other)

export async function isRecorded(written: WrittenChange) {
  const shift = shiftAt(momentOf(written.joinStartTime))!
  const own = await getChangesOf({ ...toParams(shift), jobNumber: useSystemStore().sessionInfo!.syncJobNumber })
  return own.some(({ machineNo, startTime }) => machineNo === written.machineNo && isSameTime(startTime, written.joinStartTime))
}

/** Returns a change of the same frame that began less than an hour before or after this one. It is probably the same. */
export async function findRecorded(written: WrittenChange) {
  const start = momentOf(written.joinStartTime).getTime()
  const hour = 3_600_000
  // Near a change of shift, the other record may belong to the other shift.
  const shifts = new Set([start - hour, start, start + hour].flatMap(time => shiftAt(new Date(time)) ?? []))
  const changes = await Promise.all([...shifts].map(shift => getChangesOfShift(toParams(shift))))
  return changes.flat().find(({ machineNo, joinStartTime }) =>
    machineNo === written.machineNo && !!joinStartTime && Math.abs(momentOf(joinStartTime).getTime() - start) < hour)
}

type CorrectedChange = WrittenChange & { taskId: Id }

export const correctChange = (change: CorrectedChange) =>
  apiPost({ url: url('updateTask'), data: { ...change, joinStartTime: `${toMinute(change.joinStartTime)}:00` } })

export async function isCorrected({ taskId, trackNo, joinStartTime }: CorrectedChange) {
  const change = (await getRovingChange(taskId))?.changeyarnTask ?? {}
  if (change.trackNo && change.trackNo !== trackNo) return false
  if (change.joinStartTime && !isSameTime(change.joinStartTime, joinStartTime)) return false
  if (!change.trackNo || !change.joinStartTime) throw new Error('The back end sends a roving change without its track or start')
  return true
}

const ownMill = () => ({ factoryCode: useSystemStore().sessionInfo?.factoryCode })

/** Returns the workers with their number of roving changes, the most successful first. */
export const getChangers = (shift: ShiftParams) => apiGet({ url: url('rank'), params: { ...shift, ...ownMill() } }, listOf(readChanger))

/** A roving change that a worker took part in. */
const readOwnChange = record({
  taskId: orElse(idAsSent, ''),
  machineNo: textOrEmpty,
  machineCode: textOrEmpty,
  trackNo: readTrackNo,
  startTime: alsoNamed(time, 'joinStartTime'),
  joinStartTime: alsoNamed(time, 'startTime'),
  finishTime: time,
})
export type OwnChange = Read<typeof readOwnChange>

/** Returns the roving changes of a worker in a shift. */
export const getChangesOf = (asked: ShiftParams & { jobNumber: string }) =>
  apiGet({ url: url('rank/detail'), params: { ...asked, ...ownMill() } }, listOrEmpty(readOwnChange))

// The hours that a spinning frame ran between its roving changes.
const readFrameIntervals = record({
  machineNo: text,
  /** In hours, newest first, with gaps where the back end knows none. `flag` marks intervals that were too short. */
  intervals: seriesOf(record({ value: number, flag })),
  hasBelow3Hours: flag,
  hasBetween3And5Hours: flag,
  hasBetween5And8Hours: flag,
})
export type FrameIntervals = Read<typeof readFrameIntervals>

const readIntervals = record({
  totalCount: number,
  below3HoursCount: number,
  between3And5HoursCount: number,
  between5And8HoursCount: number,
  below5HoursCount: number,
  detailList: listOf(readFrameIntervals),
})
export type Intervals = Read<typeof readIntervals>

/** Returns the intervals in a mill, by default in the user's own. */
export const getIntervals = async (mill: { factoryCode?: string }): Promise<Intervals> =>
  await apiGet({ url: url('interval'), params: { ...ownMill(), ...mill } }, contentOf(readIntervals)) ?? {}
