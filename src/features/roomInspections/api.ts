import { amount, apiGet, apiPost, listOf, listOrEmpty, NO_VALUE, number, pageOf, path, record, text, type Read } from '@/core'
import { agreesWith, daysOfMonth, keysOf, type PageNumber } from '@/kit'
import { isDone, readInspection, readPlan, readResidentShift, type Level, type Plan, type PlanRoom } from './model'

/** The number of inspected rooms, in total and for each result. */
const readStatistics = record({
  roomCount: number,
  items: listOf(record({ resultLevel: text, count: number })),
})
export type Statistics = Read<typeof readStatistics>

const inspectionUrl = (name: string) => `hostel/hostelInspectApp/${name}`

/** Selects the inspections of a room in a month. Without a room, those of all rooms in which the user has lived. */
interface Month { yearMonth: string, roomCode?: string }

const monthOf = ({ yearMonth, roomCode }: Month) => ({ searchMonth: yearMonth, buildingCode: roomCode })

export async function getInspections(month: Month) {
  const { records } = await apiGet({
    url: inspectionUrl(month.roomCode ? 'roomInspectedRecord' : 'employeeInspectedRecord'),
    params: monthOf(month),
  }, pageOf(readInspection))
  return records
}
export const countInspections = (month: Month) =>
  apiGet({ url: inspectionUrl(month.roomCode ? 'statistics' : 'employeeStatistics'), params: monthOf(month) }, readStatistics)

export const getInspection = (id: string) => apiGet(path`hostel/hostelInspectApp/details/${id}`, readInspection)

export interface Answer { id: string, feedbackContent: string, feedbackMaterial: string }

export const answerInspection = (data: Answer) => apiPost({ url: inspectionUrl('feedback'), data })

export const isAnswered = async ({ id, feedbackMaterial }: Answer) => (await getInspection(id))?.feedbackMaterial === feedbackMaterial

/** Selects the inspections of a month in a park, location or building. Without a place, those of all parks. */
interface Asked { yearMonth: string, parkId?: string, buildingLocation?: string, buildingId?: string, buildingCode?: string }

function placeOf({ yearMonth, ...place }: Asked) {
  const [startTime, endTime] = daysOfMonth(yearMonth)
  return { startTime, endTime, ...place }
}

export const findInspections = (page: PageNumber, asked: Asked) =>
  apiGet({ url: 'hostel/hostelInspect/page', params: { ...page, ...placeOf(asked) } }, pageOf(readInspection))

export const countInspectionsAt = (asked: Asked) => apiGet({ url: inspectionUrl('statistics'), params: placeOf(asked) }, readStatistics)

export interface NewInspection {
  parkId: string
  inspectType: string
  buildingLocation: string
  buildingId: string
  buildingCode: string
  buildingName: string
  inspectPlanId?: string
  inspectPlanDetailId?: string
  items: { opinion: string, files: string | null }[]
  inspectOpinion: string
  score: number
  resultLevel: Level
  /** In the format "YYYY-MM-DD HH:mm:ss". */
  inspectTime: string
  inspectUserWorkName: string
}

export const sendInspection = (data: NewInspection) => apiPost({ url: 'hostel/hostelInspectApp', data })

export async function findEqualInspections({ buildingCode, inspectOpinion, score, inspectTime }: NewInspection) {
  const { records } = await findInspections({ current: 1, size: 20 }, { yearMonth: inspectTime.slice(0, 7), buildingCode })
  return keysOf(records.filter(agreesWith({ inspectOpinion, score })))
}

interface PlansAsked { planStartDate: string, planEndDate: string, parkId?: string, inspectType?: string, buildingLocation?: string }

/** Returns the inspection plans, ordered by their first days. */
export async function getPlans(params: PlansAsked) {
  const plans = await apiGet({ url: 'hostel/hostelInspectPlan/list', params: { ...params } }, listOf(readPlan)) ?? []
  const startOf = ({ planStartDate = '' }: Plan) => planStartDate
  const isFirst = ({ id }: Plan, place: number) => !id || plans.findIndex(plan => plan.id === id) === place
  return plans.filter(isFirst).sort((a, b) => startOf(a).localeCompare(startOf(b)))
}

export const getPlan = (id: string) => apiGet(path`hostel/hostelInspectPlan/${id}`, readPlan)

/**
 * Returns the name of the person who has inspected a room of a plan. Undefined if nobody has yet. The room is found by
 * its id in the plan, or by its code if the user has chosen the room.
 */
export async function getInspector(planId: string, { id, roomCode }: Partial<PlanRoom>): Promise<string | undefined> {
  const room = (await getPlan(planId))?.detailList?.find(room => id ? room.id === id : room.roomCode === roomCode)
  if (!room || !isDone(room)) return undefined
  const inspection = room.inspectId ? await getInspection(room.inspectId) : undefined
  return inspection?.inspectUserWorkName || NO_VALUE
}

const readResident = record({
  workName: text,
  workCode: text,
  factoryCode: text,
})

export const getResidents = (roomCode: string) =>
  apiGet({ url: 'hostel/hostelCheckIn/getCheckInByRoomCode', params: { roomCode } }, listOrEmpty(readResident))

export const getMeter = (roomCode: string) =>
  apiGet({ url: 'thirdparty/hydropowerMeterLiveReading/meterLiveReading', params: { roomCode } }, record({ balance: amount }))

export const getShifts = (params: { yearMonth: string, factoryCode?: string, workCode: string }) =>
  apiGet({ url: 'mesmultidata/ZelShiftSchedule/month/user/list', params }, listOrEmpty(readResidentShift))
