import { describe, expect, it } from 'vitest'
import { readShift } from '@/kit'
import { findLastDayFault, getFirstLeaveDay, withFirstDay, withFirstPart, withLastDay, type LeaveRange } from '../model'

const [whole, first, second] = [0, 1, 2]
const empty: LeaveRange = { leaveStartDate: '', leaveStartDateType: whole, leaveEndDate: '', leaveEndDateType: whole }
const partsOf = ({ leaveStartDateType, leaveEndDateType }: LeaveRange) => [leaveStartDateType, leaveEndDateType]

describe('the first day for which leave can be asked', () => {
  const night = {
    planStartTime: '2025-06-18 00:00:00', planStartTimeX: '2025-06-18 22:00:00', planEndTimeX: '2025-06-19 10:00:00',
    shiftType: 2, shiftCodeName: '晚班', timeSpan: '', shiftGroupCode: '甲',
  }
  const day = { ...night, planStartTimeX: '2025-06-18 10:00:00', shiftType: 1 }

  it.each([
    ['the day of the running night shift', night, '2025-06-19T02:00', '2025-06-18'],
    ['today once the night shift has ended', night, '2025-06-19T10:01', '2025-06-19'],
    ['today for day workers, who have gone home', day, '2025-06-19T02:00', '2025-06-19'],
    ['today while the shifts are unknown', null, '2025-06-19T02:00', '2025-06-19'],
  ])('is %s', (_, shift, now, expected) => {
    expect(getFirstLeaveDay(shift && readShift(shift)!, new Date(now))).toBe(expected)
  })
})

it('a half of a single day is the part of the whole leave, and ends with the single day', () => {
  const half = withFirstPart(withFirstDay(empty, '2025-06-24'), first)
  expect([half.leaveEndDate, partsOf(half)]).toEqual(['2025-06-24', [first, first]])
  const moved = withFirstDay(half, '2025-06-25')
  expect([moved.leaveEndDate, partsOf(moved)]).toEqual(['2025-06-25', [first, first]])
  const longer = withLastDay(half, '2025-06-26')
  expect(partsOf(longer)).toEqual([first, whole])
  expect(partsOf(withFirstPart(longer, second))).toEqual([second, whole])
})

it('a leave can\'t end before it begins, also on a single day', () => {
  const fault = (changes: Partial<LeaveRange>) => findLastDayFault({
    ...empty, leaveStartDate: '2025-06-24', leaveEndDate: '2025-06-24', ...changes,
  }, '2025-06-18')
  expect(fault({})).toBeUndefined()
  for (const changes of [{ leaveEndDate: '2025-06-23' }, { leaveStartDateType: second, leaveEndDateType: first }])
    expect(fault(changes)).toBe('leave_module.endTimeMustAfterStartTime')
})
