/*
 * Tables of cases for three functions of the care model: the state of an order, whether a worker
 * has joined it, and the text for its planned days.
 */
import { expect, it } from 'vitest'
import { careState, isIn, planned, type CareOrder } from '../model'

// The same order can differ by reader: with two workers joined and display status 1, it is open to
// its own workers but running for others.
it.each<[Partial<CareOrder>, string | undefined, string | undefined]>([
  [{ displayStatus: 1, started: false, joinCount: 0 }, 'closed', 'waiting'],
  [{ displayStatus: 1, started: true, joinCount: 0 }, 'open', 'waiting'],
  [{ displayStatus: 1, started: true, joinCount: 2 }, 'open', 'running'],
  [{ displayStatus: 2, started: true, joinCount: 1 }, 'running', 'running'],
  [{ displayStatus: 3, started: true, joinCount: 1 }, 'done', 'done'],
  [{ started: true, joinCount: 1 }, undefined, undefined],
])('the order %o is %s for its workers, %s for others', (order, own, others) => {
  expect([careState(order as CareOrder, true), careState(order as CareOrder)]).toEqual([own, others])
})

// A missing work number leaves the answer unknown, unless 100007 is found elsewhere in the list.
// An empty list means no, a missing list unknown.
it.each([
  [['100006', '100007'], true],
  [['100007', undefined], true],
  [['100006'], false],
  [[], false],
  [['100006', undefined], undefined],
  [undefined, undefined],
])('whether 100007 has joined an order with the work numbers %j: %s', (numbers, expected) => {
  expect(isIn({ taskId: '1', joinList: numbers?.map(jobNumber => ({ jobNumber })) }, '100007')).toBe(expected)
})

// An end in the same month drops its month, and equal days appear once.
it.each([
  ['2025-06-18', '2025-06-18', '06-18'],
  ['2025-06-18', '2025-06-20', '06-18–20'],
  ['2025-06-30', '2025-07-01', '06-30–07-01'],
  ['2025-06-18', undefined, '2025-06-18'],
  ['六月上旬', '六月中旬', '六月上旬–六月中旬'],
  ['本周', '本周', '本周'],
  [undefined, undefined, ''],
])('the days from %s to %s read %s', (planStartDate, planEndDate, text) => {
  expect(planned({ planStartDate, planEndDate })).toBe(text)
})
