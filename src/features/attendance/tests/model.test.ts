/*
 * Checks the rules of attendance that need no page: mill tabs, the leader among candidates, leave,
 * and the days open to correction. The last of these depends on today's date, so the clock is
 * faked for the whole file.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import type { AttendingPerson } from '../api'
import { isCorrectable, isOnLeave, millOf, millsOf } from '../model'
import { readCandidates, type SubTeam } from '../subTeams'

const person = (factory: string, deptCode?: string) =>
  ({ name: '', workCode: '', jobTypeName: '', factory, deptCode }) satisfies AttendingPerson

it('the mills of a roll call are listed in order and without repeats, also without a code', () => {
  // 试验室 names no mill but shares the code 01, and 十厂 has no code, so its name must serve as the
  // value.
  const people = [person('纺三厂', '03'), person('纺一厂', '01'), person('十厂'), person('纺三厂', '03'), person('试验室', '01')]
  expect(millsOf(people)).toEqual([{ value: '01', label: '一厂' }, { value: '03', label: '三厂' }, { value: '十厂', label: '十厂' }])
  // 试验室 gets no tab of its own, yet its code puts it under 一厂, which makes two people there.
  expect(people.filter(one => millOf(one).value === '01')).toHaveLength(2)
})

const team = (leader: Partial<SubTeam>): SubTeam => ({ shiftTeamId: '1', subTeamLeader: '王强', ...leader })
/**
 * The same data comes under different field names, and one id is a number. The last record has no
 * id at all.
 */
const people = [{ employeeId: 7, name: '王强', jobNumber: 'A7' }, { id: '8', employeeName: '李敏', workCode: 'A8' }, { name: '无号' }]

it.each([
  ['a flag rather than the older data of the sub-team', { subTeamLeaderId: '7' }, [people[0]!, { ...people[1]!, isSelected: true }], ['李敏']],
  ['the id rather than the name', { subTeamLeaderId: '8' }, people, ['李敏']],
  ['the name if there is no id', {}, people, ['王强']],
])('the leader of a sub-team is recognised by %s', (_, leader, records, names) => {
  const candidates = readCandidates(records, team(leader))
  expect(candidates.filter(({ isLeader }) => isLeader).map(({ name }) => name)).toEqual(names)
  // The record without an id is dropped, so three records leave two candidates; the first case
  // passes only two.
  expect(candidates).toHaveLength(2)
})

it.each([
  ['请假', true], ['迟到-请假', true], ['leave', true], ['请假-旷工', false], ['旷工', false], [undefined, false],
])('a person with the result "%s" is on leave: %s', (status, onLeave) => expect(isOnLeave({ status })).toBe(onLeave))

// Month 5 is June. At ten past midnight, a date taken in UTC would still be the 17th in zones well
// east of Greenwich, so the cases below also depend on local dates.
beforeAll(() => { vi.useFakeTimers({ now: new Date(2025, 5, 18, 0, 10) }) })
afterAll(() => { vi.useRealTimers() })

// With today the 18th, the 17th is the oldest day allowed, with or without a time behind it. Leave
// alone is nothing to correct, and a missing day never qualifies.
it.each([
  ['2025-06-18', '迟到', true],
  ['2025-06-17 00:00:00', '迟到-早退', true],
  ['2025-06-17', 'absent', true],
  ['2025-06-16', '旷工', false],
  ['2025-06-18', '正常-请假', false],
  [null, '旷工', false],
])('the day %s with the status %s can be corrected: %s', (planTime, status, can) => {
  expect(isCorrectable({ planTime, status })).toBe(can)
})
