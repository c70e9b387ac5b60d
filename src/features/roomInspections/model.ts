import { alsoNamed, dateOnly, fileIds, listOf, number, record, text, textOrEmpty, time, type Read } from '@/core'
import type { Highlight } from '@/kit'
import { t } from '@/texts'

/** A defect in a room that its residents have to correct. */
const readPoint = record({
  opinion: text,
  remark: text,
  files: fileIds,
})
export type Point = Read<typeof readPoint>

/** The findings of a room inspection, and the residents' answer. */
export const readInspection = record({
  id: textOrEmpty,
  inspectTime: time,
  buildingCode: text,
  /** The name of the room */
  buildingName: text,
  buildingLocationName: text,
  score: number,
  resultLevel: text,
  inspectOpinion: text,
  inspectUserWorkName: text,
  feedbackUserWorkCode: text,
  feedbackContent: text,
  feedbackMaterial: text,
  items: listOf(readPoint),
})
export type Inspection = Read<typeof readInspection>

/** The name of the inspected room with its location, since several locations have a building with the same number. */
export const roomOf = ({ buildingLocationName, buildingName }: Inspection) => `${buildingLocationName ?? ''}${buildingName ?? ''}`

export type Level = '1' | '2' | '3'
export const levels: readonly Level[] = ['1', '2', '3']

/** The result for a score: "1" excellent, "2" passed, "3" failed. */
export const levelOf = (score: number): Level => score >= 80 ? '1' : score >= 60 ? '2' : '3'

export interface Verdict { text: string, tone: Highlight }

/** The name and colour of a result, for back ends that send no names. */
export function verdictOf(level: Inspection['resultLevel']): Verdict | undefined {
  switch (level) {
    case '1': return { text: t('main_module.excellent'), tone: 'done' }
    case '2': return { text: t('main_module.qualified'), tone: 'accent' }
    case '3': return { text: t('main_module.unqualified'), tone: 'alarm' }
    default: return undefined
  }
}

/** Removes everything but digits from a typed score and limits it to 100: "7a5" becomes "75". */
export function cleanScore(typed: string) {
  const digits = typed.replace(/\D/g, '')
  return digits && String(Math.min(100, Number(digits)))
}

const readPlanRoom = record({
  id: alsoNamed(textOrEmpty, 'inspectPlanDetailId'),
  inspectId: text,
  status: number,
  buildingLocationCode: alsoNamed(text, 'buildingLocation'),
  buildingLocationName: text,
  buildingId: alsoNamed(text, 'buildingNo', 'roomId'),
  buildingName: alsoNamed(text, 'buildingNoName'),
  roomCode: text,
  roomName: text,
})
export type PlanRoom = Read<typeof readPlanRoom>

/** The name of a room with its building: "1号楼301". */
export const nameOf = ({ buildingName, roomName, roomCode }: PlanRoom) => `${buildingName ?? ''}${roomName || roomCode || ''}`

/** A plan to inspect several rooms within a few days. */
export const readPlan = record({
  id: textOrEmpty,
  title: text,
  planStartDate: alsoNamed(dateOnly, 'planDate'),
  planEndDate: alsoNamed(dateOnly, 'planDate'),
  inspectType: text,
  parkId: text,
  totalCount: alsoNamed(number, 'totalRooms'),
  completedCount: alsoNamed(number, 'checkedRooms'),
  inspectUsers: listOf(record({ workName: text })),
  status: number,
  statusName: text,
  detailList: listOf(readPlanRoom),
})
export type Plan = Read<typeof readPlan>

export const isDone = ({ status }: PlanRoom) => status === 1

/** A place as the lists of all places name it. */
interface Named { value: string, label: string }

/** Finds a chosen room in a plan. The plan may have other codes for its rooms, so it is also found by its names. */
export function findPlanned(rooms: readonly PlanRoom[], { location, building, room }: { location?: Named, building?: Named, room: Named }) {
  const isAt = (one: PlanRoom) =>
    one.buildingLocationCode === location?.value || one.buildingLocationName === location?.label
  const isIn = (one: PlanRoom) =>
    one.buildingId === building?.value || (one.buildingName === building?.label && isAt(one))
  return rooms.find(({ roomCode }) => roomCode === room.value)
    ?? rooms.find(one => one.roomName === room.label && !!building && isIn(one))
}

/** The progress of an inspection plan: `done` of `all` rooms, and their share in percent. */
export function progressOf({ completedCount = 0, totalCount = 0 }: Plan) {
  const [done, all] = [Math.max(0, completedCount), Math.max(0, totalCount)]
  return { done, all, percent: all ? Math.min(100, Math.round(done / all * 100)) : 0 }
}

/** The codes of a room and of its park, location and building, as far as they are known. */
export type Place = Partial<Record<'park' | 'location' | 'building' | 'room' | 'roomName', string | null>>

/** A shift of a resident. Some replies have only `planStartTime` and `planEndTime`, others the fields with "X". */
export const readResidentShift = record({
  planStartTimeX: alsoNamed(time, 'planStartTime'),
  planStartTime: time,
  planEndTimeX: alsoNamed(time, 'planEndTime'),
  shiftCodeName: text,
  shiftGroupCode: text,
})
type ResidentShift = Read<typeof readResidentShift>

/** The day of a shift. Undefined if the back end sent only the hours. */
export const dayOf = ({ planStartTimeX, planStartTime }: ResidentShift) =>
  [planStartTimeX, planStartTime].map(time => /^\d{4}-\d\d-\d\d/.exec(time ?? '')?.[0]).find(Boolean)

/** The hours of a shift: "10:00 - 22:00". Undefined if the back end sent only one of them, or only the day. */
export function hoursOf({ planStartTimeX, planEndTimeX }: ResidentShift) {
  const hours = [planStartTimeX, planEndTimeX].map(time => /\d\d:\d\d(?=(:\d\d)?$)/.exec(time ?? '')?.[0])
  return hours.every(Boolean) ? hours.join(' - ') : undefined
}
