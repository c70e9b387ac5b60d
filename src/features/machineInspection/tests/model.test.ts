/*
 * Checks how the model reads what back ends send in differing forms, and how it orders the
 * inspections of a round.
 */
import { expect, it } from 'vitest'
import { inOrderOfRound, processOf, readChecklist, readInspection, type Inspection } from '../model'

/**
 * Builds one inspection per process in a deliberately mixed order. The id is the whole name, so
 * `rows('WP_X 1')` gives that row the status '1' and the others '0'.
 */
const rows = (...started: string[]) =>
  ['WP_Roving 2', 'WP_TailYarn 1', 'WP_Combing 10', 'WP_Combing 9', 'WP_PreDraw 3', 'WP_X 1'].map((name): Inspection => {
    const [processName, machineNo] = name.split(' ')
    return { id: name, processName, machineNo, status: started.includes(name) ? '1' : '0' }
  })
const names = (list: readonly Inspection[]) => list.map(({ id }) => id)

it.each([
  [true, true], [3, true], ['1', true], ['异常', true],
  [false, false], [0, false], ['0', false], ['', false], [null, false], [undefined, false],
])('an inspection with the mark %j is abnormal: %s', (isException, isAbnormal) =>
  expect(readInspection({ id: '1', isException })?.isException).toBe(isAbnormal))

// The process may arrive as a code or a name, and in either of two fields.
it.each([{ processName: 'WP_Roving', process: '粗纱' }, { process: 'WP_Roving' }, { process: '粗纱' }])('an inspection with %o belongs to 粗纱', sent =>
  expect(processOf(readInspection(sent)!)).toBe('粗纱'))

it.each([['WP_PreDraw', '预并'], ['WP_TailYarn', '尾纱']])('a checklist with the process %s names it %s', (processName, name) =>
  expect(processOf({ id: '1', processName })).toBe(name))

it('an item whose repair has the id 0 counts as not reported', () => {
  const reports = readChecklist({ itemList: [0, '0', null, 17].map(repairReportId => ({ repairReportId })) })?.itemList
  expect(reports?.map(({ repairReportId }) => !!repairReportId)).toEqual([false, false, false, true])
})

it('a round of several processes follows the way of the cotton until its first machine has begun', () => {
  const codes = ['WP_PreDraw', 'WP_Roving']
  // Machines of a process are sorted by number, so 9 comes before 10, which a comparison as text
  // would reverse. The unknown process WP_X goes last.
  expect(names(inOrderOfRound(rows(), codes))).toEqual([
    'WP_PreDraw 3',
    'WP_Combing 9',
    'WP_Combing 10',
    'WP_Roving 2',
    'WP_TailYarn 1',
    'WP_X 1',
  ])
  // Once a machine has begun, the list keeps the order in which it came. The same holds if no row
  // belongs to the given processes.
  expect(names(inOrderOfRound(rows('WP_X 1'), codes))).toEqual(names(rows()))
  expect(names(inOrderOfRound(rows(), ['WP_Winding']))).toEqual(names(rows()))
})

it('an unfinished inspection of the day before comes first and leaves the others in the order of the round', () => {
  const unfinished: Inspection = { id: 'unfinished', processName: 'WP_Roving', status: '1', earlierShift: '06-17' }
  const codes = ['WP_Roving']
  // The unfinished inspection has the status '1' but mustn't count as the beginning of today's
  // round, or the sorting would stop.
  expect(names(inOrderOfRound([unfinished, ...rows()], codes))).toEqual(['unfinished', ...names(inOrderOfRound(rows(), codes))])
})
