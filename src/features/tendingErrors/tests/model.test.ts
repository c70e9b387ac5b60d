/*
 * Checks how the model reads machines and reports whose fields vary, and what it derives from
 * them: tags, ids, merged lists, shift names and ownership. Raw records pass through `toMachines`
 * or `toErrorReport` first, except for `isOwn`, which takes a record as it was sent.
 */
import { createPinia, setActivePinia } from 'pinia'
import { describe, expect, it } from 'vitest'
import { completeId, isOwn, machineTag, mergeMachines, shiftName, shiftTitle, tellGivenUp, toErrorReport, toMachines } from '../model'
import { byNumber } from '../parts/manners'

// A tag is the number plus a mark from the process or the name: `WP_PreDraw` adds 预, and the B in
// 5号B抓棉机 adds B. Number `7 ` loses its space, and without a number field 31 comes from the name.
it.each([
  [{ machineNum: 12, processName: 'WP_PreDraw' }, '12预'],
  [{ machineNum: 12, machineName: '12号末并机' }, '12末'],
  [{ machineNum: 5, machineName: '5号B抓棉机', workProcedureName: '抓棉工序' }, '5B'],
  [{ machineNum: 5, machineName: '抓棉机', processName: 'WP_BP' }, '5'],
  [{ machineNum: '7 ', processName: 'WP_Spinning' }, '7'],
  [{ machineId: 'x', machineName: '31号细纱机' }, '31'],
])('the machine %o is called %s', (fields, tag) => {
  expect(machineTag(toMachines([fields])[0]!)).toBe(tag)
})

describe('a machine', () => {
  it('is read from all notations of its fields', () => {
    expect(toMachines([{ machineNum: 12, machineCode: 'S-012', applyProportion: '0.8' }])[0])
      .toMatchObject({ key: 'S-012', machineId: 'S-012', machineNo: '12', machineNum: '12', machineName: '12', proportion: 0.8 })
    // The entry with an empty name yields no machine, so one result is left.
    expect(toMachines([{ machineName: '' }, { machineNo: '3' }])).toMatchObject([{ key: '3' }])
    // 0, false and an empty text all mean that no shift is known, while 40514 becomes a text.
    expect(toMachines([0, false, '', 40514].map(shiftId => ({ machineNo: '3', shiftId }))).map(({ shiftId }) => shiftId))
      .toEqual([undefined, undefined, undefined, '40514'])
  })

  it.each([['A-12', 12], ['备用机', undefined]])('with only a number, %s, is sent as %s', (machineNum, sent) => {
    expect(byNumber.numberOf(toMachines([{ machineNum }])[0]!)).toBe(sent)
  })

  it('without an id gets it from another list', () => {
    const [sent] = toMachines([{ machineNum: 7, processName: 'WP_Spinning' }])
    const known = toMachines([{ machineId: 'a', machineNum: 7, processName: 'WP_Winding' }, { machineId: 'b', machineNum: 7, processName: '细纱' }])
    // Both known machines have number 7, so the process decides: `WP_Spinning` and 细纱 count as the
    // same one, which gives `b`. Before that, the number serves as the id.
    expect([sent, completeId(sent!, known)]).toMatchObject([{ machineId: '7' }, { machineId: 'b' }])
  })

  it('keeps its former entries in the report, even if another person tends it now', () => {
    const [one, two, three] = toMachines([{ machineNo: 1 }, { machineNo: 2, proportion: 0.5 }, { machineNo: 3 }])
    // Machine 2 is in both lists. The entry of the second list wins, with proportion 0.5 instead
    // of 1, and isn't repeated.
    expect(mergeMachines([one!, { ...two!, proportion: 1 }], [two!, three!])).toEqual([one, two, three])
  })
})

it.each([
  ['the code', { machineCode: 'S-1' }, false],
  ['the number and the process', { machineNum: 1, workProcedureName: '细纱工序' }, false],
  ['the number, in another process', { machineNum: 1, processName: 'WP_Winding' }, true],
  ['another code', { machineCode: 'S-2' }, true],
])('an assigned machine of which only %s is known counts as given up: %s', (_, assigned, isGivenUp) => {
  // A new Pinia for each case keeps store state from passing to the next one.
  setActivePinia(createPinia())
  const tended = toMachines([{ machineId: 'uuid', machineCode: 'S-1', machineNum: '1', processName: 'WP_Spinning' }, { machineId: 'other' }])
  // An empty text means that nothing was given up. The tended machine `other` isn't assigned and
  // must not matter.
  expect(tellGivenUp({ assigned: toMachines([assigned]), tended }) !== '').toBe(isGivenUp)
})

// Without a shift date, the start time supplies the day: 2026-03-07 22:00:00 gives 3月7日.
it.each([
  [{ shiftDate: '2026-12-05', shiftName: '早班' }, '12月5日 早', '12月5日早班'],
  [{ shiftStartTime: '2026-03-07 22:00:00', shiftName: '晚班' }, '3月7日 晚', '3月7日晚班'],
  [{ shiftName: '早班' }, '早', '早班'],
  [{}, '--', '--'],
])('the shift of %o has a name', (fields, title, name) => {
  const report = toErrorReport(fields, [])
  expect([shiftTitle(report), shiftName(report)]).toEqual([title, name])
})

it('a report names its shift by its start, however the back end writes this time', () => {
  const sent = { shiftStartTime: '2025-06-18T10:00:00', shiftDate: '2025-06-18T00:00:00' }
  expect(toErrorReport(sent, [])).toMatchObject({ shiftStartTime: '2025-06-18 10:00:00', shiftDate: '2025-06-18' })
})

// Ids match despite a leading space or a number in place of a text. The work code may also sit
// inside JSON, and a record that names nobody counts as the user's own.
describe('a report belongs to the user', () => {
  const user = { syncJobNumber: '100195', userId: '5195', username: 'xsdcg' }
  it.each([
    [{ createBy: ' 100195' }, true],
    [{ createBy: '100200' }, false],
    [{ createBy: '100200', applyUser: 5195 }, true],
    [{ formData: '{"root":[{"workCode":"100200"}]}' }, false],
    [{ root: '{"workCode":"100195"}' }, true],
    [{ id: 7 }, true],
  ])('%o: %s', (record, own) => {
    expect(isOwn(record, user)).toBe(own)
  })
})
