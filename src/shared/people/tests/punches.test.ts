/*
 * Checks how `punchesOf` turns attendance records into punches. Each case gives a record and one
 * short text per punch, so the length of the list also tells whether the person clocks in and out
 * once or twice.
 */
import { expect, it } from 'vitest'
import { punchesOf, type AttendanceRecord } from '../punches'

/**
 * Joins time, status and note, leaving out empty parts. The status is the end of its text key:
 * "staffInfo.late" gives "late". A punch without data becomes an empty text.
 */
const shown = (record: AttendanceRecord) =>
  punchesOf(record).map(({ time = '', status, note = '' }) => [time, status?.text.split('.')[1], note].filter(Boolean).join(' '))

it.each<[string, AttendanceRecord, string[]]>([
  [
    'a shift worker clocks in and out once',
    { shiftCodeName: '运转班', late: '迟到', officeTime: '2024-05-01T07:58:03.123', early: '0', quittingTime: '2024-05-01 20:01:00' },
    ['07:58:03 late', '20:01:00 normal'],
  ],
  [
    'a day worker clocks in and out twice',
    { shiftCodeName: '常白班', morningLate: 'Normal', morningOfficeTime: '7:58', afternoonEarly: '未打卡' },
    ['07:58:00 normal', '', '', 'missing'],
  ],
  ['an unknown state has no mark', { shiftCodeName: '运转班', late: '加班', officeTime: 'soon', early: null }, ['', '']],
  ['a leave applies to the whole shift', { shiftCodeName: '运转班', status: '请假', late: '旷工' }, ['leave', 'leave']],
  [
    'a remark is shown beside its punch',
    { shiftCodeName: '运转班', late: 'late', specialLate: '班车晚点', early: '0', specialEarly: '' },
    ['late 班车晚点', 'normal'],
  ],
])('%s', (_, record, punches) => {
  expect(shown(record)).toEqual(punches)
})
