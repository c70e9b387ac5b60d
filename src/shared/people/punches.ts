import { apiGet, byName, record, text, time } from '@/core'
import { asSent, type TextKey } from '@/texts'
import type { Tone } from '@/kit'

/** The fields for the status, time and note of each punch. Shift workers clock in and out once a day, day workers twice. */
const shiftFields = [['late', 'officeTime', 'specialLate'], ['early', 'quittingTime', 'specialEarly']] as const
const dayFields = [
  ['morningLate', 'morningOfficeTime', 'morningSpecialLate'], ['morningEarly', 'morningQuittingTime', 'morningSpecialEarly'],
  ['afternoonLate', 'afternoonOfficeTime', 'afternoonSpecialLate'], ['afternoonEarly', 'afternoonQuittingTime', 'afternoonSpecialEarly'],
] as const

/** The clock-in and clock-out times of a person on one day. */
export type AttendanceRecord = Partial<Record<
  'shiftCodeName' | 'planTime' | 'shiftCode' | 'status' | (typeof shiftFields | typeof dayFields)[number][number], string | null
>>

const readTimes = record({
  planTime: time, officeTime: time, quittingTime: time,
  morningOfficeTime: time, morningQuittingTime: time, afternoonOfficeTime: time, afternoonQuittingTime: time,
})

/** Reads the attendance of a person, with all its fields as texts. */
export const readAttendance = (sent: unknown) => byName(text)(readTimes(sent))

export const getAttendance = (params: { planTime: string, workCode: string }) =>
  apiGet({ url: 'mesmultidata/shiftgroupbyuserdateT8/getDetailByUser', params }, readAttendance)

export const worksInShifts = (record: AttendanceRecord | null) => record?.shiftCodeName === '运转班'

export interface Punch {
  label: TextKey
  /** A label that also names the half of the day. */
  ofHalf: TextKey
  /** The time of day: "07:58:03". */
  time?: string
  /** The time as it was sent, usually with its date. */
  at?: string | null
  status?: PunchStatus
  note?: string
}

/**
 * The punches of a record. Records in lists of a month don't tell whether the person works in shifts, so the caller
 * passes `inShifts`.
 */
export const punchesOf = (record: AttendanceRecord, inShifts = worksInShifts(record)): Punch[] =>
  (inShifts ? shiftFields : dayFields).map(([status, time, note], place) => ({
    label: place % 2 ? 'staffInfo.clockOut' : 'staffInfo.clockIn',
    ofHalf: (inShifts ? shiftLabels : halfLabels)[place]!,
    time: timeIn(record[time]),
    at: record[time],
    status: punchStatus(inShifts && punchStatus(record.status)?.name === 'leave' ? 'leave' : record[status]),
    note: record[note] || undefined,
  }))

const shiftLabels = ['workPunchTime', 'offWorkPunchTime'] as const
const halfLabels = [
  'checkin_module.morningOnDuty',
  'checkin_module.morningOffDuty',
  'checkin_module.afternoonOnDuty',
  'checkin_module.afternoonOffDuty',
] as const

/** The first clock-in time of a day. */
export const clockInOf = ({ officeTime, morningOfficeTime }: AttendanceRecord) => timeIn(officeTime || morningOfficeTime)

interface PunchStatus {
  /** The English name, which some back ends send. */
  name: 'normal' | 'late' | 'early' | 'reissue' | 'absent' | 'missing' | 'leave'
  /** The other names that back ends send. */
  words: string[]
  text: TextKey
  tone: Tone
}

const statuses: PunchStatus[] = asSent([
  { name: 'normal', words: ['0', '正常'], text: 'staffInfo.normal', tone: 'done' },
  { name: 'late', words: ['迟到'], text: 'staffInfo.late', tone: 'waiting' },
  { name: 'early', words: ['早退'], text: 'staffInfo.early', tone: 'waiting' },
  { name: 'reissue', words: ['补卡'], text: 'staffInfo.reissue', tone: 'waiting' },
  { name: 'absent', words: ['旷工'], text: 'staffInfo.absent', tone: 'alarm' },
  { name: 'missing', words: ['未打卡'], text: 'staffInfo.missing', tone: 'alarm' },
  { name: 'leave', words: ['请假'], text: 'checkin_module.leave', tone: 'waiting' },
])

/** Finds the status of a punch, or of a whole day, by one of its names. */
export function punchStatus(sent: string | null | undefined) {
  const word = sent?.toLowerCase() ?? ''
  return statuses.find(({ name, words }) => name === word || words.includes(word))
}

/** The time of day in a text such as "2024-05-01T07:58:03.123" or "7:58". */
function timeIn(text: string | null | undefined) {
  const [, hours, minutes, seconds = '00'] = /(\d{1,2}):(\d{2})(?::(\d{2}))?/.exec(text ?? '') ?? []
  return hours && `${hours.padStart(2, '0')}:${minutes}:${seconds}`
}
