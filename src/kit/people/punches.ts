import { apiGet } from '@/core'
import type { TextKey } from '@/texts'
import type { Tone } from '../components/tone'

/** Where a record says how somebody came, or went, and when: shift workers clock in once, day workers for each half of the day. */
const ofShift = [['late', 'officeTime'], ['early', 'quittingTime']] as const
const ofDay = [
  ['morningLate', 'morningOfficeTime'], ['morningEarly', 'morningQuittingTime'],
  ['afternoonLate', 'afternoonOfficeTime'], ['afternoonEarly', 'afternoonQuittingTime'],
] as const

/** When somebody came and went on a day. */
export type AttendanceRecord = Partial<Record<
  'shiftCodeName' | 'planTime' | 'shiftCode' | (typeof ofShift | typeof ofDay)[number][number], string | null
>>

export const getAttendance = (params: { planTime: string, workCode: string }) =>
  apiGet<AttendanceRecord | null>({ url: 'mesmultidata/shiftgroupbyuserdateT8/getDetailByUser', params })

export const worksInShifts = (record: AttendanceRecord | null) => record?.shiftCodeName === '运转班'

export interface Punch {
  label: TextKey
  /** "07:58:03" */
  time?: string
  status?: { text: TextKey, tone: Tone }
}

export const punchesOf = (record: AttendanceRecord): Punch[] =>
  (worksInShifts(record) ? ofShift : ofDay).map(([status, time], place) => ({
    label: place % 2 ? 'staffInfo.clockOut' : 'staffInfo.clockIn',
    time: timeIn(record[time]),
    status: statuses.find(({ words }) => words.includes(record[status]?.trim().toLowerCase() ?? '')),
  }))

const statuses: { words: string[], text: TextKey, tone: Tone }[] = [
  { words: ['0', '正常', 'normal'], text: 'staffInfo.normal', tone: 'done' },
  { words: ['迟到', 'late'], text: 'staffInfo.late', tone: 'waiting' },
  { words: ['早退', 'early'], text: 'staffInfo.early', tone: 'waiting' },
  { words: ['补卡', 'reissue'], text: 'staffInfo.reissue', tone: 'waiting' },
  { words: ['旷工', 'absent'], text: 'staffInfo.absent', tone: 'alarm' },
  { words: ['未打卡', 'missing'], text: 'staffInfo.missing', tone: 'alarm' },
]

/** The time of day in a text such as "2024-05-01T07:58:03.123" or "7:58". */
function timeIn(text: string | null | undefined) {
  const [, hours, minutes, seconds = '00'] = /(\d{1,2}):(\d{2})(?::(\d{2}))?/.exec(text ?? '') ?? []
  return hours && `${hours.padStart(2, '0')}:${minutes}:${seconds}`
}
