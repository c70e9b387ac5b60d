/*
 * Tests the rules that turn the raw fields of a repair task into what a user sees and may do:
 * labels, badges, row colours, tap targets, undo time and ranks. Most tables pair a few task
 * fields with a viewer built from a role, and the functions under test combine both. A recurring
 * rule is that the states of the two trades, mechanics and electricians, outweigh the state of the
 * whole task. Cases that depend on the present moment build their times with `ago`, while the undo
 * tests pass in a fixed time.
 */
import { describe, expect, it } from 'vitest'
import type { RoleCode } from '@/core'
import {
  findProcess, holderOf, isRated, isWithinUndoWindow, mendedTime, offersFor, ownerRemark, ownLabel, ownLabelOfMonth, placesIn,
  presentStatus, readMaintenanceTask, recheckBadge, rollerLabel, rowTarget, sortByNeed, statusLabel, stopTone, timeInMonth, tradeSide,
  viewerOf,
  type MaintenanceTask,
} from '../model'
import { taskColumns } from '../parts/columns'

/**
 * All viewers made from this session have the same name, so a task with 王强 as its worker is the
 * user's own whatever the role.
 */
const session = (...roles: RoleCode[]) =>
  ({ name: '王强', roleList: roles.map(roleCode => ({ roleCode, roleName: '', systemId: 1 })) })

const mechanic = viewerOf(session('XSWXG_USER'))
const electrician = viewerOf(session('DQWXG_USER'))
const foreman = viewerOf(session('XSGDZ_USER'))
const director = viewerOf(session('XSZZ_USER'), { knowsDirectors: true })

const task = (fields: Partial<MaintenanceTask>): MaintenanceTask => ({ taskId: '1', ...fields })
/**
 * Gives a local time without a zone, as in the task fields. `toISOString` writes UTC, so the
 * offset is taken off first: at UTC+8 it is -480 minutes, which adds eight hours. Cutting after 19
 * characters drops the milliseconds, so the result can lie up to a second further back than asked.
 */
const ago = (minutes: number, ms = 0) => {
  const time = new Date(Date.now() - minutes * 60_000 - ms)
  return new Date(time.getTime() - time.getTimezoneOffset() * 60_000).toISOString().slice(0, 19)
}

// The order of the roles decides, not their mere presence: the same two roles give opposite
// results when swapped. A role that repairs nothing is skipped, so in the third case the second
// role counts.
it.each<[RoleCode[], boolean]>([
  [['XSWXG_USER', 'DQWXG_USER'], false],
  [['DQWXG_USER', 'XSWXG_USER'], true],
  [['XSZZ_USER', 'ELEFOREMAN_USER'], true],
  [[], false],
])('the first of the roles %s that repairs machines makes the user an electrician: %s', (roles, expected) => {
  expect(viewerOf(session(...roles)).electric).toBe(expected)
})

// Both conditions are needed: the page must ask for directors, and the role must come first.
// Without a session the viewer still exists, with an empty name and no director's view.
it('a director is recognised by the first role, on pages that treat directors differently', () => {
  expect(director.director).toBe(true)
  expect(viewerOf(session('XSZZ_USER')).director).toBe(false)
  expect(viewerOf(session('XSGDZ_USER', 'XSZZ_USER'), { knowsDirectors: true }).director).toBe(false)
  expect(viewerOf(null, { knowsDirectors: true })).toMatchObject({ name: '', director: false })
})

describe('the state of a task in a list', () => {
  // The text and the permission to grab are separate: an electrician reads 抢单 for a task that
  // waits for a mechanic, yet can't grab it. Where the trade's own state is left out, the label
  // follows from the state of the whole task, so 2 offers the task to electricians and 3 reads as
  // in repair.
  it.each([
    ['waits for the mechanic', mechanic, { mechanicStatus: 0 }, '抢单', true],
    ['is left out for a new task', mechanic, { taskStatus: 0 }, '抢单', true],
    ['is left out for a task that the electricians get', electrician, { taskStatus: 2, mechanicStatus: 2 }, '抢单', true],
    ['is left out, since the task waits for the other trade', electrician, { taskStatus: 0, mechanicStatus: 0 }, '抢单', undefined],
    ['is left out during the repair', electrician, { taskStatus: 3 }, '维修中', undefined],
    ['is unknown', mechanic, { mechanicStatus: 7 }, '抢单', undefined],
    ['is in repair', mechanic, { mechanicStatus: 1, electricStatus: 0 }, '维修中', undefined],
    ['waits for the electrician', electrician, { mechanicStatus: 1, electricStatus: 0 }, '抢单', true],
    ['went to the electricians first', mechanic, { mechanicStatus: 2 }, '转电气', undefined],
    ['went to them after the own part', mechanic, { mechanicStatus: 2, mechanicCompleteTime: ago(5) }, '完成-转电气', undefined],
    ['went to them and is done', mechanic, { mechanicStatus: 2, completeTime: ago(5) }, '完成-转电气', undefined],
    ['went back to the mechanics', electrician, { electricStatus: 2, electricCompleteTime: ago(5) }, '完成-转机修', undefined],
    ['is done', mechanic, { mechanicStatus: 9 }, '维修好', undefined],
    ['is left out after the repair', mechanic, { taskStatus: 9 }, '维修好', undefined],
    ['is that of the whole task for a director', director, { taskStatus: 2, mechanicStatus: 2 }, '维修中', undefined],
    ['offers a director nothing to grab', director, { taskStatus: 0, mechanicStatus: 0 }, '待接单', undefined],
  ])('%s', (_, viewer, fields, text, grab) => {
    expect(statusLabel(task(fields), viewer)).toMatchObject({ text })
    // The match above ignores extra fields, so a wrongly offered grab would only be noticed here.
    expect(statusLabel(task(fields), viewer).grab).toBe(grab)
  })

  it.each([
    ['after the repair', { taskStatus: 9, mechanicStatus: 9 }, '是'],
    ['with the electricians', { taskStatus: 3, mechanicStatus: 2 }, '否'],
    ['that waits', { taskStatus: 0, mechanicStatus: 0 }, '抢单'],
  ])('tells of an alarm %s whether the machine runs again', (_, fields, text) => {
    expect(taskColumns(mechanic).alarmStatus().badge!(task(fields))).toEqual([expect.objectContaining({ text })])
  })
})

it.each([
  ['stands still', { isStop: 0 }, 'alarm'],
  ['runs', { isStop: 1 }, false],
  ['is repaired', { isStop: 0, taskStatus: 9 }, false],
])('the row of an alarm is marked only while the machine waits for a repair: it %s', (_, fields, tone) => {
  // Both columns must agree on the colour. With `isStop` 0 the machine stands still and the row is
  // marked, but a `taskStatus` of 9 removes the mark even though `isStop` remains 0.
  const { alarmStatus, recovered } = taskColumns(mechanic)
  expect([alarmStatus(), recovered()].map(column => column.tone!(task(fields)))).toEqual([tone, tone])
})

it('a trade that the back end counts as 3 is repairing the task', () => {
  // The state comes once as text and once as a number. Reading must bring both to the same meaning
  // as 1, or a worker couldn't complete the task in hand.
  const [ofMechanic, ofElectrician] = [{ taskId: 1, mechanicName: '王强', mechanicStatus: '3' }, { taskId: 1, electricName: '王强', electricStatus: 3 }]
  expect(offersFor(readMaintenanceTask(ofMechanic)!, mechanic)).toContain('complete')
  expect(offersFor(readMaintenanceTask(ofElectrician)!, electrician)).toContain('complete')
  expect(ownLabel(readMaintenanceTask(ofMechanic)!, mechanic).text).toBe('维修中')
})

// The result goes from 0, waiting for a mechanic, to 3, being with an electrician. If the states
// are missing, the latest known step decides: a mechanic's grab time alone gives 1, a transfer to
// the electricians gives 2, and an electrician's grab time gives 3. Where the fields leave open
// whether the work is done, the result is undefined rather than a guess.
it.each([
  ['waits for a mechanic', { mechanicStatus: 0 }, 0],
  ['is with a mechanic', { mechanicStatus: 1 }, 1],
  ['waits for an electrician', { mechanicStatus: 2, electricStatus: 0 }, 2],
  ['is with an electrician', { mechanicStatus: 2, electricStatus: 1 }, 3],
  ['went back to its worker, although the back end still counts it as done', { taskStatus: 9, mechanicStatus: 1 }, 1],
  ['without any state is with the mechanic who grabbed it', { mechanicGrabTime: '10:10' }, 1],
  ['without any state waits for an electrician', { mechanicName: '王强', mechanicCompleteTime: '10:30', transferElectricTime: '10:30' }, 2],
  ['without any state is with the electrician who grabbed it', { mechanicCompleteTime: '10:30', electricGrabTime: '10:40' }, 3],
  ['may be done, since the back end tells nothing about the electricians', { mechanicStatus: 2, mechanicCompleteTime: '10:30' }, undefined],
])('the trades tell that a task %s', (_, sent, status) => {
  expect(presentStatus(readMaintenanceTask(sent)!)).toBe(status)
})

// A rejected task still has `taskStatus` 9, but its mechanic has it again with state 1, so it must
// read 否. In the other direction, `isRecovered` outweighs a task that is still in state 3.
it.each([
  ['with an electrician', { taskStatus: 3 }, '否'],
  ['that the foreman has rejected', { taskStatus: 9, mechanicStatus: 1 }, '否'],
  ['that the back end counts as recovered', { taskStatus: 3, isRecovered: true }, '是'],
])('leaders read of an alarm %s whether the machine runs again', (_, fields, text) => {
  expect(taskColumns(mechanic).recovered().badge!(task(fields))).toEqual([expect.objectContaining({ text })])
})

// The two lists differ only in the last case: once the electrician has finished, the month shows
// 完成, while the shift still shows that the mechanic passed the task on.
it.each([
  ['is in repair', { taskStatus: 1, mechanicStatus: 1 }, '维修中', '维修中'],
  ['was given away', { taskStatus: 0, mechanicStatus: 0 }, '转其他机修', '转其他机修'],
  ['waits for the electrician first', { taskStatus: 2, mechanicStatus: 2 }, '转电气', '转电气'],
  ['an electrician has taken over', { taskStatus: 3, mechanicStatus: 2, mechanicCompleteTime: ago(5) }, '完成-转电气', '完成-转电气'],
  ['an electrician has finished', { taskStatus: 9, mechanicStatus: 2, mechanicCompleteTime: ago(5) }, '完成-转电气', '完成'],
])('an own task that %s has the right text', (_, fields, ofShift, ofMonth) => {
  expect([ownLabel(task(fields), mechanic).text, ownLabelOfMonth(task(fields), mechanic).text]).toEqual([ofShift, ofMonth])
})

it('a task under repair reads so in the list of a month, also if the back end leaves out the state of the whole task', () => {
  expect(ownLabelOfMonth(task({ mechanicStatus: 1 }), mechanic).text).toBe('维修中')
})

// The input is deliberately out of order. Work in hand comes first, with that of an earlier shift
// at the top, then waiting tasks with standing machines before running ones, then a colleague's
// work, and last what the user has passed on or finished. The two waiting tasks with standing
// machines differ only in their ids, so they show that equal tasks aren't swapped.
it('on a home card the tasks that need the worker come first, and equal ones keep their order', () => {
  const tasks = [
    { taskId: 'done', taskStatus: 9, mechanicStatus: 9, mechanicName: '王强', mechanicCompleteTime: ago(5) },
    { taskId: 'with a colleague', taskStatus: 1, mechanicStatus: 1, mechanicName: '李梅', isStop: 0 },
    { taskId: 'waits, runs', taskStatus: 0, mechanicStatus: 0, isStop: 1 },
    { taskId: 'waits, stands still', taskStatus: 0, mechanicStatus: 0, isStop: 0 },
    { taskId: 'handed to the electricians', taskStatus: 2, mechanicStatus: 2, mechanicName: '王强', isStop: 0 },
    { taskId: 'waits, stands still, older', taskStatus: 0, mechanicStatus: 0, isStop: 0 },
    { taskId: 'in hand', taskStatus: 1, mechanicStatus: 1, mechanicName: '王强', isStop: 1 },
    { taskId: 'in hand since yesterday', taskStatus: 1, mechanicStatus: 1, mechanicName: '王强', earlierShift: '06-17 早' },
  ]
  expect(sortByNeed(tasks, mechanic).map(({ taskId }) => taskId)).toEqual([
    'in hand since yesterday', 'in hand', 'waits, stands still', 'waits, stands still, older', 'waits, runs', 'with a colleague',
    'handed to the electricians', 'done',
  ])
})

// The name is compared with the user's, but only once somebody has taken the task: with state 0
// there is no mark even if a name is present.
it.each([
  ['王强', 1, '本人'],
  ['李梅', 9, '他人'],
  ['李梅', 0, undefined],
  ['', 1, undefined],
])('a task of "%s" with state %i is marked as %s', (mechanicName, mechanicStatus, text) => {
  expect(ownerRemark(task({ mechanicName, mechanicStatus }), mechanic)?.text).toBe(text)
})

// Two empty names are equal, so a plain comparison would give every nameless task to a user
// without a name.
it('a task without a worker\'s name isn\'t marked as the user\'s own', () => {
  const nobody = viewerOf({ name: '', roleList: [] })
  expect(ownerRemark(task({ mechanicName: '', mechanicStatus: 1 }), nobody)).toBeUndefined()
  expect(rowTarget(task({ mechanicName: '', mechanicStatus: 1 }), nobody)).toBe('other')
})

// The recheck counts only for a finished task: with `taskStatus` 3 a recheck state of 0 shows
// nothing, and with 9 it reads 待复核.
it.each([
  [9, 1, '没修好'],
  [9, 0, '待复核'],
  [3, 0, undefined],
  [9, undefined, undefined],
])('state %s with the recheck %s shows %s', (taskStatus, recheckStatus, text) => {
  expect(recheckBadge(task({ taskStatus, recheckStatus }))?.text).toBe(text)
})

describe('the completion of a task can be undone', () => {
  // Months count from zero here, so 5 is June.
  const now = new Date(2025, 5, 18, 14, 20)
  // The limit is one hour, inclusive: from 13:20:00 to 14:20:00 is exactly 60 minutes and still
  // allowed, one millisecond more isn't. A completion may lie up to two seconds in the future,
  // which tolerates clocks that differ slightly, but three seconds are refused. An empty or
  // unreadable time never allows the undo.
  it.each([
    ['2025-06-18 13:20:00', 0, true],
    ['2025-06-18T13:20:00', 0, true],
    ['2025-06-18 13:20:00', 1, false],
    ['2025-06-18 14:20:02', 0, true],
    ['2025-06-18 14:20:03', 0, false],
    ['', 0, false],
    ['soon', 0, false],
  ])('after "%s" and %i ms: %s', (mechanicCompleteTime, later, may) => {
    const side = tradeSide(task({ mechanicStatus: 9, mechanicCompleteTime }), mechanic)
    expect(isWithinUndoWindow(side, new Date(now.getTime() + later))).toBe(may)
  })

  // The time of the whole task is 20 minutes old in both checks. Only the state of the trade
  // differs, and 1 rules out the undo.
  it('by the time of the whole task if the trade has none, and never while in repair', () => {
    const doneNow = { completeTime: '2025-06-18 14:00:00' }
    expect(isWithinUndoWindow(tradeSide(task({ electricStatus: 9, ...doneNow }), electrician), now)).toBe(true)
    expect(isWithinUndoWindow(tradeSide(task({ electricStatus: 1, ...doneNow }), electrician), now)).toBe(false)
  })
})

describe('a tap on a row', () => {
  const done = { taskStatus: 9, mechanicStatus: 9, recheckStatus: 0 }
  const own = { mechanicName: '王强' }
  // The times of 59 and 61 minutes leave a minute on either side of the limit, because these cases
  // run against the real clock. For a foreman, a task of his own that can still be undone comes
  // before the recheck; after the hour the same task opens the recheck, unless that is already
  // done.
  it.each([
    ['opens the work in hand', mechanic, { ...own, mechanicStatus: 1 }, 'own'],
    ['opens a task that was just completed', mechanic, { ...own, ...done, mechanicCompleteTime: ago(59) }, 'own'],
    ['but not after an hour', mechanic, { ...own, ...done, mechanicCompleteTime: ago(61) }, 'other'],
    ['opens other people\'s work from outside', mechanic, { mechanicName: '李梅', mechanicStatus: 1 }, 'other'],
    ['opens the recheck for a foreman', foreman, { ...done, mechanicName: '李梅', mechanicCompleteTime: ago(5) }, 'recheck'],
    ['but not if the foreman has just completed the task', foreman, { ...own, ...done, mechanicCompleteTime: ago(5) }, 'own'],
    ['until the hour is over', foreman, { ...own, ...done, mechanicCompleteTime: ago(61) }, 'recheck'],
    ['but only once', foreman, { ...done, recheckStatus: 9 }, 'other'],
    ['never opens work for a director', director, { ...own, taskStatus: 1, mechanicStatus: 1 }, 'other'],
  ])('%s', (_, viewer, fields, target) => {
    expect(rowTarget(task(fields), viewer)).toBe(target)
  })

  // The foreman is both the worker and the one who may recheck. Without the option the recheck
  // wins, so a page that is about the user's own work has to ask for the other order.
  it('opens own work before a recheck if the page wants it so', () => {
    const both = task({ ...own, taskStatus: 9, mechanicStatus: 1, recheckStatus: 0 })
    expect([rowTarget(both, foreman), rowTarget(both, foreman, { ownFirst: true })]).toEqual(['recheck', 'own'])
  })
})

// A time of the whole task comes before that of a trade, so 10:31 wins over 10:30. If both trades
// worked, the one that finished counts, here the electrician at 11:00. While a trade waits or
// works again the result is empty, even if old completion times or a `taskStatus` of 9 remain.
it.each([
  ['done by its mechanic', { mechanicStatus: 9, mechanicCompleteTime: '10:30' }, '10:30'],
  ['done by both trades', { mechanicStatus: 2, mechanicCompleteTime: '10:30', electricStatus: 9, electricCompleteTime: '11:00' }, '11:00'],
  ['done at a time of its own', { mechanicStatus: 9, mechanicCompleteTime: '10:30', completeTime: '10:31' }, '10:31'],
  ['done at a time with another name', { mechanicStatus: 9, finishTime: '10:31' }, '10:31'],
  ['without any state', { mechanicCompleteTime: '10:30' }, '10:30'],
  ['that waits for an electrician', { mechanicStatus: 2, mechanicCompleteTime: '10:30' }, ''],
  ['that a mechanic has again', { mechanicStatus: 1, mechanicCompleteTime: '10:30', completeTime: '10:31' }, ''],
  ['that a mechanic has again, but that still counts as done', { taskStatus: 9, mechanicStatus: 1, completeTime: '10:31' }, ''],
])('the time of the repair of a task %s follows from its trades', (_, sent, time) => {
  expect(mendedTime(readMaintenanceTask(sent)!)).toBe(time)
})

// A trade with state 2 has passed the task on, so the one with 9 finished it. Without states the
// later completion decides: 12:00 against 11:00 gives the mechanic.
it.each([
  ['the electrician, whom the mechanic called', { mechanicStatus: 2, electricStatus: 9 }, '李梅'],
  ['the mechanic, whom the electrician called', { mechanicStatus: 9, electricStatus: 2 }, '王强'],
  ['the mechanic, if the back end sends no states and no electrician', { electricName: undefined }, '王强'],
  ['the later of two without a state', { mechanicCompleteTime: '2025-06-18 12:00:00', electricCompleteTime: '2025-06-18 11:00:00' }, '王强'],
])('a repair is finished by %s', (_, fields, name) => {
  // The fields of the case are spread last, so that an undefined value can take away a default
  // name.
  expect(holderOf(task({ taskStatus: 9, mechanicName: '王强', electricName: '李梅', ...fields }))?.name).toBe(name)
})

it.each([
  ['waits', { taskStatus: 0 }, 'alarm'],
  ['is done', { taskStatus: 9 }, 'waiting'],
  ['was rejected', { taskStatus: 9, mechanicStatus: 1 }, 'alarm'],
  ['waits, but the machine runs', { taskStatus: 0, isStop: 1 }, undefined],
])('the machine of a task that %s is marked as standing still only until it is repaired', (_, fields, tone) => {
  expect(stopTone(task({ isStop: 0, ...fields }))).toBe(tone)
})

// Zero is a valid rating state, so a check for a truthy value would wrongly treat the task as
// unrated.
it.each([[0, true], [undefined, false], [9, true]])('a task with the rating %s counts as rated: %s', (evaluateStatus, rated) => {
  expect(isRated(task({ taskStatus: 9, evaluateStatus }))).toBe(rated)
})

// The month is shown only if it differs from that of the page, so a July time keeps its month in
// June. Seconds are dropped.
it.each([
  ['2025-06-13 10:56:39', '13日 10:56'],
  ['2025-07-01 05:55:32', '07-01 05:55'],
  [null, '--'],
])('the time %s reads %s in June', (time, text) => {
  expect(timeInMonth(time, '2025-06')).toBe(text)
})

// Equal ranks share a place and leave no gap: 1, 1, 2. Workers with zero or missing figures come
// after the last real rank, here 3, instead of getting the 0 that was sent.
it('people without any tasks share the last rank', () => {
  const workers = [[5, 1], [5, 1], [2, 2], [0, 0], [undefined, undefined]].map(([grabTotal, rankNo]) => ({ grabTotal, rankNo }))
  expect(placesIn(workers)).toEqual([1, 1, 2, 3, 3])
})

// The mechanic's state 0 outweighs a finished whole task, but state 2 doesn't: it reads 维修中 alone
// and 维修好 together with `taskStatus` 9. A task without any state counts as waiting.
it.each<[object, string]>([
  [{ mechanicStatus: 0, taskStatus: 9 }, '接单'],
  [{ taskStatus: 9 }, '维修好'],
  [{ mechanicStatus: 9 }, '维修好'],
  [{ mechanicStatus: 2 }, '维修中'],
  [{ mechanicStatus: 2, taskStatus: 9 }, '维修好'],
  [{}, '接单'],
])('in the roller workshop the task %o reads %s', (fields, text) => {
  expect(rollerLabel(task(fields)).text).toBe(text)
})

// The process may stand anywhere in the name, before or after the number. Some machines belong to
// a group whose name doesn't occur in theirs, such as 除尘打包机 to 辅机设备.
it.each([['1号A清花机', '清花'], ['12号梳棉机', '梳棉'], ['清花1号B', '清花'], ['2号除尘打包机', '辅机设备'], [undefined, undefined]])(
  'the name of the machine %s tells the process %s', (machineName, process) => expect(findProcess(machineName)).toBe(process),
)
