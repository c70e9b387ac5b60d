import { apiGet, flag, listOf, number, record, text, type Reader } from '@/core'
import { readAttendance, type AttendanceRecord } from '@/shared/people'

const attendance = (name: string) => `mesmultidata/shiftgroupbyuserdateT8/${name}`

// The attendance of the people whom a leader leads

type PersonReply = AttendanceRecord
  & Partial<Record<'workCode' | 'lastName' | 'avatar' | 'jobTitleName' | 'processName' | 'deptCode' | 'factory' | 'kqStatus', string>>
const readPeople: Reader<{ shiftGroupByUserDateEntityList?: PersonReply[] } | undefined> =
  record({ shiftGroupByUserDateEntityList: listOf(readAttendance) })

const toPerson = ({ workCode, lastName, jobTitleName, ...record }: PersonReply) => ({
  ...record,
  workCode,
  name: lastName,
  jobTypeName: jobTitleName,
})

export type AttendingPerson = ReturnType<typeof toPerson>

async function getPeople(name: string, asked: { planTime: string, attendanceStatus?: string }) {
  const params = { ...asked, excludeStatus: true, sortFields: 'status' }
  const reply = await apiGet({ url: attendance(name), params }, readPeople)
  return (reply?.shiftGroupByUserDateEntityList ?? []).map(toPerson)
}

export const getRollCall = (planTime: string) => getPeople('getCallAttendance', { planTime })
export const getPeopleOfState = (asked: { planTime: string, attendanceStatus?: string }) => getPeople('getShiftAttendanceDetails', asked)

// The user's own attendance

export const getOwnPunches = async (shift: { planTime: string, shiftCodeName: string }): Promise<AttendanceRecord> =>
  await apiGet({ url: attendance('detail'), params: shift }, readAttendance) ?? {}

const readMonth = record({
  shiftGroupByUserDateEntityList: listOf(readAttendance),
  shiftGroupByUserDateStatisticsVo: record({ attendance: number, late: number, early: number, missingCard: number, leave: number }),
})
const readMonthEnvelope = record({ data: record({ ok: flag, code: number, msg: text, data: readMonth }) })

/**
 * Returns the user's attendance in a month, day by day. `status`, from 1 to 5, selects the days behind one of the
 * month's counters, such as the late arrivals.
 */
export async function getOwnMonth({ yearMonth, status }: { yearMonth: string, status?: number }) {
  const { data: reply } = await apiGet({
    url: attendance('details'),
    params: { planTime: `${yearMonth}-01`, status },
    parse: 2, // Returns the whole reply, since a month without a schedule arrives as an error.
  }, readMonthEnvelope) ?? {}
  const hasNoSchedule = reply?.code === 1 && reply.msg === '无排班'
  if (!reply?.ok && !hasNoSchedule) throw new Error(reply?.msg ?? '')
  const { shiftGroupByUserDateEntityList: days, shiftGroupByUserDateStatisticsVo: counts } = reply.data ?? {}
  return { days: days ?? [], counts: counts ?? {}, hasNoSchedule }
}
