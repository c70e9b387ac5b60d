import { apiGet, type ApiEnvelope } from '@/core'
import type { AttendanceRecord } from '@/shared/people'

const attendance = (name: string) => `mesmultidata/shiftgroupbyuserdateT8/${name}`

type Text = string | null

interface Records<Row> { shiftGroupByUserDateEntityList?: Row[] | null }

// The people of a leader.

type PersonReply = AttendanceRecord
  & Partial<Record<'workCode' | 'lastName' | 'avatar' | 'jobTitleName' | 'processName' | 'deptCode' | 'factory' | 'kqStatus', Text>>

const readPerson = ({ workCode, lastName, jobTitleName, ...record }: PersonReply) => ({
  ...record,
  workCode,
  name: lastName,
  jobTypeName: jobTitleName,
})

/** A person with the attendance of one day. */
export type AttendingPerson = ReturnType<typeof readPerson>

async function getPeople(name: string, asked: { planTime: string, attendanceStatus?: string }) {
  const params = { ...asked, excludeStatus: true, sortFields: 'status' }
  const reply = await apiGet<Records<PersonReply> | null>({ url: attendance(name), params })
  return (reply?.shiftGroupByUserDateEntityList ?? []).map(readPerson)
}

export const getRollCall = (planTime: string) => getPeople('getCallAttendance', { planTime })
export const getPeopleOfState = (asked: { planTime: string, attendanceStatus?: string }) => getPeople('getShiftAttendanceDetails', asked)

// The user's own attendance.

export async function getOwnPunches(shift: { planTime: string, shiftCodeName: string }) {
  const reply = await apiGet<AttendanceRecord | AttendanceRecord[] | null>({ url: attendance('detail'), params: shift })
  return !reply || Array.isArray(reply) ? {} : reply
}

type Counter = 'attendance' | 'late' | 'early' | 'missingCard' | 'leave'

interface MonthReply extends Records<AttendanceRecord> { shiftGroupByUserDateStatisticsVo?: Partial<Record<Counter, number | null>> | null }

/** The days of a month, or those behind one of its counters, 1 to 5. Null without a schedule in that month. */
export async function getOwnMonth({ yearMonth, status }: { yearMonth: string, status?: number }) {
  const { data: reply } = await apiGet<{ data: Partial<ApiEnvelope<MonthReply | null>> | null }>({
    url: attendance('details'),
    params: { planTime: `${yearMonth}-01`, status },
    parse: 2, // A missing schedule isn't an error.
  })
  const hasNoSchedule = reply?.code === 1 && reply.msg === '无排班'
  if (!reply?.ok && !hasNoSchedule) throw new Error(reply?.msg ?? '')
  const { shiftGroupByUserDateEntityList: days, shiftGroupByUserDateStatisticsVo: counts } = reply.data ?? {}
  return { days: days ?? [], counts: counts ?? {}, hasNoSchedule }
}
