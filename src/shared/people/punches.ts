import { apiGet } from '@/core'
import { asSent, type TextKey } from '@/texts'
import type { Tone } from '@/kit/components/tone'

/**
 * Where a record says how somebody came, or went, when, and what else there is to say of it: shift workers clock in
 * once, day workers for each half of the day.
 */
const ofShift = [['late', 'officeTime', 'specialLate'], ['early', 'quittingTime', 'specialEarly']] as const
const ofDay = [
  ['morningLate', 'morningOfficeTime', 'morningSpecialLate'], ['morningEarly', 'morningQuittingTime', 'morningSpecialEarly'],
  ['afternoonLate', 'afternoonOfficeTime', 'afternoonSpecialLate'], ['afternoonEarly', 'afternoonQuittingTime', 'afternoonSpecialEarly'],
] as const

/** When somebody came and went on a day. */
export type AttendanceRecord = Partial<Record<
  'shiftCodeName' | 'planTime' | 'shiftCode' | 'status' | (typeof ofShift | typeof ofDay)[number][number], string | null
>>

export const getAttendance = (params: { planTime: string, workCode: string }) =>
  apiGet<AttendanceRecord | null>({ url: 'mesmultidata/shiftgroupbyuserdateT8/getDetailByUser', params })

export const worksInShifts = (record: AttendanceRecord | null) => record?.shiftCodeName === '运转班'

export interface Punch {
  label: TextKey
  /** Tells the halves of a day apart. */
  ofHalf: TextKey
  /** "07:58:03" */
  time?: string
  /** The same with its day, where that is known. */
  at?: string | null
  status?: { text: TextKey, tone: Tone }
  note?: string
}

/** Lists of a month tell themselves whose they are. */
export const punchesOf = (record: AttendanceRecord, inShifts = worksInShifts(record)): Punch[] =>
  (inShifts ? ofShift : ofDay).map(([status, time, note], place) => ({
    label: place % 2 ? 'staffInfo.clockOut' : 'staffInfo.clockIn',
    ofHalf: (inShifts ? shiftLabels : halfLabels)[place]!,
    time: timeIn(record[time]),
    at: record[time],
    status: inShifts && punchStatus(record.status) === onLeave ? onLeave : punchStatus(record[status]),
    note: record[note]?.trim() || undefined,
  }))

const shiftLabels = ['workPunchTime', 'offWorkPunchTime'] as const
const halfLabels = [
  'checkin_module.morningOnDuty',
  'checkin_module.morningOffDuty',
  'checkin_module.afternoonOnDuty',
  'checkin_module.afternoonOffDuty',
] as const

/** When somebody came on a day, whether he works in shifts or not. */
export const clockInOf = ({ officeTime, morningOfficeTime }: AttendanceRecord) => timeIn(officeTime || morningOfficeTime)

/** Of a punch, or of a whole day: the words come in either language. */
export const punchStatus = (word: string | null | undefined) =>
  statuses.find(({ words }) => words.includes(word?.trim().toLowerCase() ?? ''))

const onLeave = { words: asSent(['请假', 'leave']), text: 'checkin_module.leave' as TextKey, tone: 'action' as Tone }

const statuses: { words: string[], text: TextKey, tone: Tone }[] = asSent([
  { words: ['0', '正常', 'normal'], text: 'staffInfo.normal', tone: 'done' },
  { words: ['迟到', 'late'], text: 'staffInfo.late', tone: 'waiting' },
  { words: ['早退', 'early'], text: 'staffInfo.early', tone: 'waiting' },
  { words: ['补卡', 'reissue'], text: 'staffInfo.reissue', tone: 'waiting' },
  { words: ['旷工', 'absent'], text: 'staffInfo.absent', tone: 'alarm' },
  { words: ['未打卡', 'missing'], text: 'staffInfo.missing', tone: 'waiting' },
  onLeave,
])

/** The time of day in a text such as "2024-05-01T07:58:03.123" or "7:58". */
function timeIn(text: string | null | undefined) {
  const [, hours, minutes, seconds = '00'] = /(\d{1,2}):(\d{2})(?::(\d{2}))?/.exec(text ?? '') ?? []
  return hours && `${hours.padStart(2, '0')}:${minutes}:${seconds}`
}
