/*
 * Tests how replies about finished repairs become figures, lists, percentages and table cells,
 * without a server. The replaced `apiGet` ignores the request and hands `mill.reply` to the
 * caller's own reader, so each test that loads data first sets the reply and then checks the
 * parsed result. Many cases vary spelling, type or completeness of the fields, because the readers
 * have to accept all of these forms. The later tables call the pure helpers and the column
 * definitions directly.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { countFalseRepairs, readMaintenanceTask } from '@/features/repair'
import { getFinishedOfDay, getFinishedOfMonth, getMillTrends } from '../api'
import { dayLabel, percentFinished } from '../model/finished'
import { leaderColumns } from '../parts/columns'

/**
 * Vitest moves `vi.mock` above the imports, so the object that its factory uses is hoisted too.
 * The tests share it, and a reply stays until the next one replaces it.
 */
const mill = vi.hoisted(() => ({ reply: {} }))
vi.mock('@/core', async original => ({
  ...(await original<object>()),
  apiGet: async (_: unknown, read: (sent: unknown) => unknown) => read(mill.reply),
}))

it('a count that the back end doesn\'t send isn\'t shown as 0', async () => {
  // With no list of processes and no tasks, `counts` must be undefined, so that a page can tell
  // "unknown" from zero. The null `manualNum` does read 0, and the null task list becomes an empty
  // one.
  mill.reply = { totalNum: 12, manualNum: null, abnormalNum: 9, finishedRate: 75, manualTaskList: null, workProcedureList: [] }
  expect(await getFinishedOfDay({ dayTime: '2025-06-18' })).toMatchObject({
    figures: { total: 12, manual: 0, alarms: 9, rate: 75 },
    counts: undefined,
    manual: [],
    alarms: [],
  })
})

it('the tasks of a day are counted by process if the back end doesn\'t count them', async () => {
  // The process id arrives in two spellings, `workProcedureId` and `workProcedureID`, and both
  // must count.
  const [spinning, roving] = [{ taskId: 1, workProcedureId: 'spinning' }, { taskId: 2, workProcedureID: 'roving' }]
  // The spinning task is in both lists and counts in each, hence spinning 2 and roving 1.
  mill.reply = { manualNum: 2, abnormalNum: 1, workProcedureList: [], manualTaskList: [spinning, roving], abnormalTaskList: [spinning] }
  expect(await getFinishedOfDay({ dayTime: '2025-06-18' })).toMatchObject({ counts: { spinning: 2, roving: 1 }, hasAllCounts: false })
})

it('the finish rate of each day reads in percent', async () => {
  // 0.9918 is a share: times 100 it is 99.18, rounded to one decimal 99.2.
  mill.reply = { manualTaskList: [{ day: '2025-06-17', totalNum: 122, finishedTotal: 121, finishedRate: 0.9918 }] }
  expect((await getFinishedOfMonth({ yearMonth: '2025-06' })).manual).toMatchObject([{ finishedRate: 99.2 }])
})

// The last two forms carry no year, so it has to come from the request.
it.each(['2025-06-01', '2025-06', '202506', '6月', 6])('the month %j stands at its place in the yearly trend', async month => {
  mill.reply = [{ factoryName: '纺一厂', taskMonthVoList: [{ month, reportTotal: 3 }] }]
  expect(await getMillTrends({ year: '2025' })).toMatchObject([{ months: [{ at: '2025-06' }] }])
})

// A total of 0 must not win over the processes: 3 and the text "2" add up to 5. The second process
// names itself by `id`.
it.each([{}, { falseCompletionNum: 0 }])('false repairs are added up if the back end counts them only by process, beside %o', async total => {
  mill.reply = { ...total, workProcedureList: [{ workProcedureId: 'spinning', taskCount: 3 }, { id: 'roving', taskCount: '2' }] }
  expect(await countFalseRepairs({ yearMonth: '2025-06' })).toEqual({ total: 5, byProcess: { spinning: 3, roving: 2 } })
})

// A rate may be a share or a percentage, and the counts beside it decide. A rate of 1 means 100
// for 28 of 28, but 1 for 1 of 100; 0.4 stays 0.4 for 1 of 250. Without counts, 0.5 is taken as a
// share.
it.each([
  ['a percentage', 96.9, [2394, 2471], 96.9],
  ['a share', 0.29, [29, 100], 29],
  ['all, as a share', 1, [28, 28], 100],
  ['one in a hundred, as a percentage', 1, [1, 100], 1],
  ['less than that', 0.4, [1, 250], 0.4],
  ['none', 0, [0, 12], 0],
  ['a share without counts beside it', 0.5, [0, 0], 50],
  ['a long fraction', 66.666, [2, 3], 66.7],
])('the finish rate can be %s', (_, rate, [finished, total], percent) => {
  // `toBe` is exact, so rounding matters: 0.29 * 100 is 28.999999999999996 in floating point.
  expect(percentFinished(rate, finished!, total!)).toBe(percent)
})

it.each([
  ['2025-06-05', '5日'],
  ['2025-06-05 00:00:00', '5日'],
  [17, '17日'],
  ['7', '7日'],
  ['', '--'],
  ['soon', '--'],
])('the date %s reads %s', (date, label) => {
  expect(dayLabel(date)).toBe(label)
})

/**
 * Each record extends the one before and follows one repair: the mechanic works from 10:10 to
 * 10:30, the electrician grabs it at 10:40 and finishes at 11:00.
 */
const called = { mechanicName: '程刚', mechanicStatus: 2, mechanicGrabTime: '10:10', mechanicCompleteTime: '10:30', electricStatus: 0 }
const taken = { ...called, electricName: '金军', electricStatus: 1, electricGrabTime: '10:40' }
const mended = { ...taken, electricStatus: 9, electricCompleteTime: '11:00', completeTime: '11:00' }

it.each([
  ['that waits for an electrician names nobody', { ...called, taskStatus: 2 }, undefined, '  ', '维修中'],
  ['with an electrician names the electrician', { ...taken, taskStatus: 3 }, undefined, '金军 10:40 ', '维修中'],
  ['that is done names the worker who repaired the machine', { ...mended, taskStatus: 9 }, undefined, '金军 10:40 11:00', '维修好'],
  ['of the mechanics names the mechanic, but shows when the machine was repaired', { ...mended, taskStatus: 9 }, 'mechanic' as const,
    '程刚 10:10 11:00', '维修好'],
  ['of the mechanics names the electrician if the back end names nobody else',
    { electricName: '金军', electricGrabTime: '10:40', taskStatus: 3, mechanicStatus: 2, electricStatus: 1 }, 'mechanic' as const,
    '金军 10:40 ', '维修中'],
  ['that an electrician has given back doesn\'t name its former mechanic', { ...called, taskStatus: 2 }, 'electrician' as const, '  ', '维修中'],
  ['that an electrician has taken over shows when its mechanic finished', { ...taken, taskStatus: 3 }, 'mechanic' as const,
    '程刚 10:10 10:30', '维修中'],
  ['of the electricians shows when it was grabbed if the back end sends only the mechanics\' times', { mechanicGrabTime: '10:10' },
    'electrician' as const, ' 10:10 ', '维修中'],
])('a task %s', (_, work, trade, cells, state) => {
  // Stores used outside an app need an active Pinia, and a new one for each case carries no state
  // over.
  setActivePinia(createPinia())
  const task = readMaintenanceTask({ taskId: '1', ...work })!
  const col = leaderColumns({ trade })
  // Single spaces join the three cells, so three empty cells read as two spaces, and a task
  // without an end keeps a trailing space.
  expect([col.worker().value!, col.grabTime().value!, col.doneTime().value!].map(cell => cell(task)).join(' ')).toBe(cells)
  expect(col.state().badge!(task)).toMatchObject({ text: state })
})
