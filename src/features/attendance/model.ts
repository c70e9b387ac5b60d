import { formatDateTime, type RoleCode } from '@/core'
import type { Entry, RowGroup, Tone } from '@/kit'
import { now } from '@/platform'
import { punchStatus, type AttendanceRecord } from '@/shared/people'
import { asSent, t, type TextKey } from '@/texts'
import type { AttendingPerson } from './api'

const countingDays: readonly (RoleCode | null)[] = ['SCZG_USER', 'YYCZ_USER', 'YQZ_USER', 'TJWY_USER']

/** Whether a leader sees the attendance of whole days. Other leaders see the attendance of single shifts. */
export const seesDays = (role: RoleCode | null) => countingDays.includes(role)

const isPresent = ({ kqStatus }: AttendingPerson) => kqStatus === '正常'
const isFree = ({ kqStatus }: AttendingPerson) => kqStatus === '未排班'
export const isMissed = (person: AttendingPerson) => !isPresent(person) && !isFree(person)

export const rollCallGroups = (): RowGroup<AttendingPerson>[] => [
  { title: t('attendance.missed'), holds: isMissed },
  { title: t('attendance.present'), holds: isPresent },
  { title: t('attendance.free'), holds: isFree },
]

/** The short name of a person's mill, for tabs: 一厂, 二厂. */
export function millOf({ deptCode, factory }: AttendingPerson) {
  const [name = ''] = /[一二三四五六七八九十]厂/.exec(factory ?? '') ?? []
  return { value: deptCode || name, label: name }
}

const numerals = asSent('一二三四五六七八九十')

export function millsOf(people: readonly AttendingPerson[]): Entry[] {
  const mills = people.map(millOf).filter(({ label }) => label)
  const first = mills.filter(({ value }, place) => mills.findIndex(mill => mill.value === value) === place)
  return first.sort((one, other) => numerals.indexOf(one.label[0]!) - numerals.indexOf(other.label[0]!))
}

interface AttendanceState { sent?: string, title: TextKey, text?: TextKey, tone?: Tone }

const states: Partial<Record<string, AttendanceState>> = asSent({
  late: { sent: '迟到', title: 'home_module.shiftLate', text: 'leader_module.statusLate', tone: 'waiting' },
  early: { sent: '早退', title: 'home_module.shiftEarly', text: 'leader_module.statusEarly', tone: 'waiting' },
  absent: { sent: '旷工', title: 'home_module.shiftAbsent', text: 'leader_module.statusAbsent', tone: 'alarm' },
  leave: { sent: '请假', title: 'home_module.shiftLeave', text: 'leader_module.statusLeave', tone: 'waiting' },
})

export const stateOf = (status = ''): AttendanceState => states[status] ?? { title: 'leader_module.staffAttendanceTitle' }

/** Splits a result such as "迟到-早退" (late, left early). */
export const resultsOf = ({ status }: AttendanceRecord) => (status ?? '').split('-').map(punchStatus)

/** Whether a person is on leave for the day, and isn't also absent for a part of it. */
export function isOnLeave(person: AttendanceRecord) {
  const results = resultsOf(person).map(result => result?.name)
  return results.includes('leave') && !results.includes('absent')
}

/** Whether the user can still correct a late, early or missing punch: on the same day and the next. */
export function isCorrectable(day: AttendanceRecord) {
  const yesterday = now()
  yesterday.setDate(yesterday.getDate() - 1)
  return !!day.planTime
    && day.planTime.slice(0, 10) >= formatDateTime(yesterday, 'yyyy-MM-dd')
    && resultsOf(day).some(result => result && ['late', 'early', 'absent'].includes(result.name))
}
