/*
 * Tables of literal inputs and expected outputs pin down the rules of the wiping model without
 * opening a page or a world. The cases cover how deductions add up and pass, which typed points
 * are valid, what a wiping shows in each view, how its status follows from its times, and where a
 * tap leads. They sit on the borders of these rules, so a changed limit fails at one named row.
 */
import { describe, expect, it } from 'vitest'
import { formatDuration } from '@/core'
import { averageTime } from '../api'
import { dayOfWiping, deductionOf, faultOf, handOverTarget, isPassed, readWipingTask, stateOf, type CheckItem, type View, type WipingTask } from '../model'
import { planLabel } from '../parts/plan'
import { linesOf } from '../parts/words'

const item = (pointsDeducted: CheckItem['pointsDeducted'], standardScore = 50): CheckItem => ({
  checkItem: '',
  standardScore,
  pointsDeducted,
})

// Ten points still pass and 10.5 fail. The total must be rounded, since 0.1 + 0.2 is
// 0.30000000000000004 in floating point and toEqual wants 0.3. One item without points leaves the
// verdict undefined though the others already add up to 5, and no points at all give null, not 0.
it.each<[CheckItem['pointsDeducted'][], number | null, boolean | undefined]>([
  [[10, 0], 10, true],
  [[10.5, 0], 10.5, false],
  [[0.1, 0.2], 0.3, true],
  [[5, null], 5, undefined],
  [[null, null], null, undefined],
  [[], null, undefined],
])('the deductions %j add up to %s', (points, total, passed) => {
  const items = points.map(one => item(one))
  expect([deductionOf(items), isPassed(items)]).toEqual([total, passed])
})

// The limit itself is valid, one decimal place is the most, and a point needs digits on both
// sides.
it.each<[string, boolean]>([
  ['0', true],
  ['2.5', true],
  ['15', true],
  ['15.5', false],
  ['16', false],
  ['2.55', false],
  ['-1', false],
  ['.5', false],
  ['5.', false],
  [' ', false],
])('a deduction of "%s" from 15 points is valid: %s', (typed, right) => expect(faultOf(typed, 15) === undefined).toBe(right))

// Seconds are cut off, not rounded, and a text that is already in words comes through as it is.
it.each([
  ['02:30', '2小时30分钟'],
  ['02:30:59', '2小时30分钟'],
  ['2', '2小时'],
  ['1小时5分', '1小时5分'],
])('the average duration "%s" reads %s', (sent, shown) => expect(formatDuration(averageTime(sent), 'hours')).toBe(shown))

describe('a wiping', () => {
  const task = (more: Partial<WipingTask>): WipingTask => ({ id: '1', joinCount: 0, ...more })
  const late = { daysFromToday: -1 }
  // Status 7 stands for a number the model doesn't know: the crew then sees the text of status 0,
  // and the lead sees nothing.
  it.each<[View, Partial<WipingTask>, string]>([
    ['crew', { status: 0, isTeamLeader: true, ...late }, '开始! 延迟'],
    ['crew', { status: 0, ...late }, '组长点开始'],
    ['crew', { status: 1, joinCount: 3 }, '加入! 3人 揩车中'],
    ['crew', { status: 1, isJoined: true }, '已加入 揩车中'],
    ['crew', { status: 1, isTeamLeader: true, isJoined: true, ...late }, '已开始 延迟 揩车中'],
    ['crew', { status: 2, joinCount: 1, ...late }, '完成 1人'],
    ['crew', { status: 7 }, '组长点开始'],
    ['lead', { status: 0 }, '开始!'],
    ['told', { status: 0, ...late }, '组长点开始'],
    ['read', { status: 0, ...late }, '未开始 延迟'],
    ['read', { status: 1, joinCount: 2 }, '揩车中 2人'],
    ['lead', { status: 7, joinCount: 2, ...late }, ''],
    ['watched', { status: 1, joinCount: 2 }, '已开始 2人 揩车中'],
    ['past', { status: 1, joinCount: 2, ...late }, '揩车中'],
    ['past', { status: 2 }, '已完成'],
    ['own', { status: 2, joinCount: 2 }, '完成'],
  ])('in the view "%s" with %j shows: %s', (view, more, text) => {
    // An exclamation mark stands for a part that has an act, so the table tells buttons from plain
    // words.
    expect(stateOf(task(more), view).map(({ text, act }) => act ? `${text}!` : text).join(' ')).toBe(text)
  })
})

// A status that was sent wins over the times, even if it is 0. Without one, or with null, a start
// gives 1 and an end gives 2.
it.each([
  [{ planStartDate: '2025-06-18', status: null }, 0],
  [{ teamLeaderStartTime: '2025-06-18 10:20:00' }, 1],
  [{ startTime: '2025-06-18 10:20:00', endTime: '2025-06-18 12:40:00' }, 2],
  [{ leaderStartTime: '2025-06-18 10:20:00', leaderEndTime: '2025-06-18 12:40:00' }, 2],
  [{ teamLeaderStartTime: '2025-06-18 10:20:00', status: 0 }, 0],
])('the wiping %o has the status %s', (sent, status) => expect(readWipingTask(sent)?.status).toBe(status))

// "--" counts as no result. With no scoring given, both results must be there before the result
// opens.
it.each([
  ['ownWork', undefined, undefined, 'score'], ['ownWork', '不合格', undefined, 'result'],
  ['handOver', '--', undefined, 'tooEarly'], ['handOver', '合格', '--', 'score'], ['handOver', '合格', '不合格', 'result'],
  [undefined, '合格', undefined, 'detail'], [undefined, '合格', '合格', 'result'],
] as const)('for the scoring "%s" with the results "%s" and "%s", a tap opens %s', (scoring, selfResult, handoverResult, target) => {
  expect(handOverTarget(scoring, { wipingTaskId: '1', selfResult, handoverResult })).toBe(target)
})

// The day changes at 09:30, so 09:29:59 on the 18th belongs to the 17th. An empty start falls back
// to the hand-over.
it.each([
  ['2025-06-18 02:00:00', '2025-06-18 11:00:00', '2025-06-17'],
  ['2025-06-18 09:29:59', '2025-06-18 11:00:00', '2025-06-17'],
  ['2025-06-18 09:30:00', '2025-06-18 11:00:00', '2025-06-18'],
  ['', '2025-06-18 11:00:00', '2025-06-18'],
  [undefined, undefined, undefined],
])('a wiping started at %s and handed over at %s is found on the day %s', (teamLeaderStartTime, handoverTime, day) => {
  expect(dayOfWiping({ wipingTaskId: '1', teamLeaderStartTime, handoverTime })).toBe(day)
})

it('machines that share their number are listed by name', () => {
  expect([
    planLabel({ machineNum: '3', machineName: '3号A' }, 'WP_BL'),
    planLabel({ machineNum: '1', machineName: '1号' }, 'WP_BL'),
    planLabel({ machineNum: '2', machineName: '尾纱2号机' }, 'WP_Roving'),
    planLabel({ machineNum: '12', machineName: '12号细纱机' }, 'WP_Spinning'),
  ]).toEqual(['3A', '1', '尾纱2机', '12'])
  // Both rows carry the same name: 2_A loses its underscore, while the bare 2 gives way to the
  // whole name.
  const groupMachineList = [
    { machineName: '2号A清花机', machineNo: '2_A' },
    { machineName: '2号A清花机', machineNo: '2' },
  ]
  expect(linesOf({ groupMachineList })).toBe('2A、2号A清花机')
})
