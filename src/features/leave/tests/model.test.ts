/*
 * Checks the rules for the days of a leave without a page: the first day allowed, how changes to
 * one end affect the other, which ends are wrong, and how fields of older requests are read. The
 * functions return new ranges, so the tests chain them in the order in which a user would correct
 * a form.
 */
import { describe, expect, it } from 'vitest'
import { agreesWith, readShift } from '@/kit'
import {
  findLastDayFault, getFirstLeaveDay, leaveTimes, rangeOf, readLeave, subjectOf, withFirstDay, withFirstPart, withLastDay,
  type LeaveRange,
} from '../model'

/**
 * The same numbers as the values in `dayParts`.
 */
const [whole, first, second] = [0, 1, 2]
const empty: LeaveRange = { leaveStartDate: '', leaveStartDateType: whole, leaveEndDate: '', leaveEndDateType: whole }
const partsOf = ({ leaveStartDateType, leaveEndDateType }: LeaveRange) => [leaveStartDateType, leaveEndDateType]

describe('the first day for which leave can be asked', () => {
  // The shift belongs to 18 June but ends at 10:00 on the 19th. At 02:00 it is still running and
  // gives the 18th; at 10:01 it is over and today counts.
  const night = {
    planStartTime: '2025-06-18 00:00:00', planStartTimeX: '2025-06-18 22:00:00', planEndTimeX: '2025-06-19 10:00:00',
    shiftType: 2, shiftCodeName: '晚班', timeSpan: '', shiftGroupCode: '甲',
  }
  // This shift also covers 02:00 of the next day, so only its type 1 makes the result differ from
  // that of the night shift.
  const day = { ...night, planStartTimeX: '2025-06-18 10:00:00', shiftType: 1 }

  it.each([
    ['the day of the running night shift', night, '2025-06-19T02:00', '2025-06-18'],
    ['today once the night shift has ended', night, '2025-06-19T10:01', '2025-06-19'],
    ['today for day workers, who have gone home', day, '2025-06-19T02:00', '2025-06-19'],
    ['today while the shifts are unknown', null, '2025-06-19T02:00', '2025-06-19'],
  ])('is %s', (_, shift, now, expected) => {
    // A date and time without a zone is read as local time, so the expected days hold in each time
    // zone. A null shift is passed on without being read.
    expect(getFirstLeaveDay(shift && readShift(shift)!, new Date(now))).toBe(expected)
  })
})

it('a half of a single day is the part of the whole leave, and ends with the single day', () => {
  const half = withFirstPart(withFirstDay(empty, '2025-06-24'), first)
  expect([half.leaveEndDate, partsOf(half)]).toEqual(['2025-06-24', [first, first]])
  const moved = withFirstDay(half, '2025-06-25')
  expect([moved.leaveEndDate, partsOf(moved)]).toEqual(['2025-06-25', [first, first]])
  // The half stays with the first day, while the new last day starts as a whole one: parts 1 and 1
  // become 1 and 0.
  const longer = withLastDay(half, '2025-06-26')
  expect(partsOf(longer)).toEqual([first, whole])
  expect(partsOf(withFirstPart(longer, second))).toEqual([second, whole])
})

it.each([
  ['the first half', [first, first], [first, first]],
  ['the second half', [second, second], [second, second]],
  ['the whole day, from its first to its second half', [first, second], [whole, whole]],
])('a leave of %s of a single day stays that when both days are corrected one after the other', (_, [start, end], parts) => {
  const day = { leaveStartDate: '2025-06-24', leaveStartDateType: start!, leaveEndDate: '2025-06-24', leaveEndDateType: end! }
  // In between, the leave covers two days. A first half goes from [1, 1] to [1, 0], and back to
  // [1, 1] when the first day follows, as the end takes the part of the start. [1, 2] becomes [0,
  // 0] in the first step and stays so.
  const corrected = withFirstDay(withLastDay(day, '2025-06-25'), '2025-06-25')
  expect([corrected.leaveStartDate, partsOf(corrected)]).toEqual(['2025-06-25', parts])
  // Moving only the first day takes the last one along, so the leave is a single day throughout
  // and its parts stay untouched, even [1, 2].
  expect(partsOf(withFirstDay(day, '2025-06-25'))).toEqual([start, end])
})

// The cases cover the present field names and two older sets. A part may be a number or a name, a
// time of 00:00 is dropped, and 10:00 stays because it stands in place of a part.
it.each([
  [{ leaveStartDate: '2025-06-24 00:00', leaveStartDateType: '1', leaveEndDate: '2025-06-25 00:00', leaveEndDateType: 'fullDay' }, '2025-06-24 上半班', '2025-06-25 全天'],
  [{ leaveStartTime: '2025-06-24 10:00:00', leaveEndTime: '2025-06-24 14:30:00' }, '2025-06-24 10:00', '2025-06-24 14:30'],
  [{ startTime: '2025-06-24', endTime: '2025-06-25 00:00:00' }, '2025-06-24', '2025-06-25'],
])('the start and the end of a leave are read from %o, and filled in again', (sent, start, end) => {
  const leave = readLeave({ ...sent, leaveReason: '家中有事', proofMaterials: '7' })!
  expect(leaveTimes(leave)).toEqual([`开始时间：${start}`, `结束时间：${end}`])
  expect(rangeOf(leave)).toMatchObject({ leaveStartDate: start.slice(0, 10), leaveEndDate: end.slice(0, 10) })
  expect([leave.remark, leave.proofMaterials]).toEqual(['家中有事', '7'])
})

it('a leave can\'t end before it begins, also on a single day', () => {
  const fault = (changes: Partial<LeaveRange>) => findLastDayFault({
    ...empty, leaveStartDate: '2025-06-24', leaveEndDate: '2025-06-24', ...changes,
  }, '2025-06-18')
  expect(fault({})).toBeUndefined()
  // One case ends a day earlier, the other goes from the second to the first half of the same day.
  for (const changes of [{ leaveEndDate: '2025-06-23' }, { leaveStartDateType: second, leaveEndDateType: first }])
    expect(fault(changes)).toBe('leave_module.endTimeMustAfterStartTime')
})

// The text "1" equals the number 1, and a name can't be compared with a number, so the equal days
// decide. Only another number rules the leave out.
it.each([['1', true], ['事假', true], [2, false]])('a list that writes the kind of a leave as %o has the leave of kind 1: %s', (listed, isFound) => {
  const subjectWith = (leaveType: unknown) => subjectOf(readLeave({ leaveType, leaveStartDate: '2025-06-24' })!)
  expect(agreesWith(subjectWith(1))(subjectWith(listed))).toBe(isFound)
})
