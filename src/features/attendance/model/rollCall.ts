/*
 * Splits the people of a roll call into missed, present and free, and derives the mill tabs from
 * the same people.
 */
import type { Entry, RowGroup } from '@/kit'
import { asSent, t } from '@/texts'
import type { AttendingPerson } from '../api'

const isPresent = ({ kqStatus }: AttendingPerson) => kqStatus === '正常'
const isFree = ({ kqStatus }: AttendingPerson) => kqStatus === '未排班'
/**
 * Missed is whatever the other two tests leave over, so an unknown or absent status lands here and
 * each person fits exactly one group.
 */
export const isMissed = (person: AttendingPerson) => !isPresent(person) && !isFree(person)

export const rollCallGroups = (): RowGroup<AttendingPerson>[] => [
  { title: t('attendance.missed'), holds: isMissed },
  { title: t('attendance.present'), holds: isPresent },
  { title: t('attendance.free'), holds: isFree },
]

/** The short name of a person's mill, for tabs: 一厂, 二厂. */
export function millOf({ deptCode, factory }: AttendingPerson) {
  const [name = ''] = /[一二三四五六七八九十]厂/.exec(factory ?? '') ?? []
  // An empty code also falls back to the name: 十厂 without a code has 十厂 as its value.
  return { value: deptCode || name, label: name }
}

const numerals = asSent('一二三四五六七八九十')

export function millsOf(people: readonly AttendingPerson[]): Entry[] {
  // Dropping people without a mill name also guarantees the sort below a first character.
  const mills = people.map(millOf).filter(({ label }) => label)
  const first = mills.filter(({ value }, place) => mills.findIndex(mill => mill.value === value) === place)
  return first.sort((one, other) => numerals.indexOf(one.label[0]!) - numerals.indexOf(other.label[0]!))
}
