import { apiGet, apiPost, path } from '@/core'
import { daysOfMonth, type Page, type PageNumber, type ShiftScheduleEntry } from '@/kit'
import type { Inspection, Level, Plan } from './model'

/** How many rooms were looked at, and how often with which result. */
export interface Statistics {
  roomCount?: number | null
  items?: readonly { resultLevel?: string | number | null, count?: number | null }[] | null
}

const inspect = (name: string) => `hostel/hostelInspectApp/${name}`

/** A month of one room, or without one of all rooms in which the user has lived. */
interface Month { yearMonth: string, roomCode?: string }

const monthOf = ({ yearMonth, roomCode }: Month) => ({ searchMonth: yearMonth, buildingCode: roomCode })

export async function getInspections(month: Month) {
  const reply = await apiGet<{ records?: Inspection[] | null } | null>({
    url: inspect(month.roomCode ? 'roomInspectedRecord' : 'employeeInspectedRecord'),
    params: monthOf(month),
  })
  return reply?.records ?? []
}
export const countInspections = (month: Month) =>
  apiGet<Statistics | null>({ url: inspect(month.roomCode ? 'statistics' : 'employeeStatistics'), params: monthOf(month) })

export const getInspection = (id: string) => apiGet<Inspection | null>(path`hostel/hostelInspectApp/details/${id}`)

export interface Answer { id: string, feedbackContent: string, feedbackMaterial: string }

export const answerInspection = (data: Answer) => apiPost({ url: inspect('feedback'), data })

export const isAnswered = async ({ id, feedbackMaterial }: Answer) => (await getInspection(id))?.feedbackMaterial === feedbackMaterial

/** Some days of a place; without one of all parks. */
interface Asked { yearMonth: string, parkId?: string, buildingLocation?: string, buildingId?: string, buildingCode?: string }

function placeOf({ yearMonth, ...place }: Asked) {
  const [startTime, endTime] = daysOfMonth(yearMonth)
  return { startTime, endTime, ...place }
}

export const findInspections = (page: PageNumber, asked: Asked) =>
  apiGet<Page<Inspection>>({ url: 'hostel/hostelInspect/page', params: { ...page, ...placeOf(asked) } })

export const countInspectionsAt = (asked: Asked) => apiGet<Statistics | null>({ url: inspect('statistics'), params: placeOf(asked) })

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
  /** "YYYY-MM-DD HH:mm:ss" */
  inspectTime: string
  inspectUserWorkName: string
}

export const sendInspection = (data: NewInspection) => apiPost({ url: 'hostel/hostelInspectApp', data })

export async function findEqualInspections({ buildingCode, inspectOpinion, score, inspectTime }: NewInspection) {
  const { records } = await findInspections({ current: 1, size: 20 }, { yearMonth: inspectTime.slice(0, 7), buildingCode })
  return records.filter(one => one.inspectOpinion === inspectOpinion && Number(one.score) === score).map(({ id }) => id)
}

// Plans

interface PlansAsked { planStartDate: string, planEndDate: string, parkId: string, inspectType?: string, buildingLocation?: string }

type Plans = readonly Plan[] | { records?: readonly Plan[] | null, page?: { records?: readonly Plan[] | null } | null } | null

/** By their first days. */
export async function getPlans(params: PlansAsked) {
  const reply = await apiGet<Plans>({ url: 'hostel/hostelInspectPlan/list', params: { ...params } })
  const plans = reply && 'length' in reply ? reply : reply?.records ?? reply?.page?.records ?? []
  const startOf = ({ planStartDate, planDate }: Plan) => planStartDate ?? planDate ?? ''
  return [...new Map(plans.map(plan => [plan.id, plan])).values()].sort((a, b) => startOf(a).localeCompare(startOf(b)))
}

export const getPlan = (id: string) => apiGet<Plan | null>(path`hostel/hostelInspectPlan/${id}`)

// Who lives in a room

interface Resident { workName?: string | null, workCode?: string | null, factoryCode?: string | null }

export const getResidents = async (roomCode: string) =>
  await apiGet<Resident[] | null>({ url: 'hostel/hostelCheckIn/getCheckInByRoomCode', params: { roomCode } }) ?? []

export const getMeter = (roomCode: string) =>
  apiGet<{ balance?: number | string | null } | null>({
    url: 'thirdparty/hydropowerMeterLiveReading/meterLiveReading',
    params: { roomCode },
  })

export const getShifts = async (params: { yearMonth: string, factoryCode?: string, workCode: string }) =>
  await apiGet<ShiftScheduleEntry[] | null>({ url: 'mesmultidata/ZelShiftSchedule/month/user/list', params }) ?? []
