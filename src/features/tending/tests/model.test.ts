/*
 * Checks the functions of the model with plain data, without a page. The grouping cases write
 * every group as its process followed by its machine numbers, so a single string covers the order
 * of the groups, their merging and the order of the machines in them.
 */
import { expect, it } from 'vitest'
import { groupMachines, machineKind, runState, wipingState, tendedShift, type ProcessMachines } from '../model'

/**
 * Makes one entry of a reply: `group('WP_Card', 3, 1)` has the machines '3' and '1'. Without
 * numbers the list is empty, not missing.
 */
const group = (processName: string | undefined, ...numbers: number[]): ProcessMachines => ({
  processName,
  machineDetails: numbers.map(machineNum => ({ machineNum: String(machineNum) })),
})

// In the last case the missing and the empty name fall into one group, whose empty name leaves the
// space at the start of ' 1 2'. The entry `{}` adds nothing.
it.each<[string, ProcessMachines[], string]>([
  [
    'follow the way of the cotton, with unknown ones last',
    [group('WP_X', 1), group('WP_Auxiliary', 2), group('WP_Roving', 3), group('WP_Spinning', 4), group('WP_Card', 5)],
    'WP_Card 5, WP_Spinning 4, WP_Roving 3, WP_Auxiliary 2, WP_X 1',
  ],
  ['of the same process are merged', [group('WP_Card', 3, 1), group('WP_Lap', 9), group('WP_Card', 2)], 'WP_Card 3 1 2, WP_Lap 9'],
  ['give way to bale pluckers', [group('WP_Spinning', 1), group('WP_BP', 2)], 'WP_BP 2'],
  ['stay if no bale plucker is tended', [group('WP_BP'), group('WP_Spinning', 1)], 'WP_Spinning 1'],
  ['without machines are left out', [group('WP_Card'), { processName: 'WP_Lap' }, { processName: 'WP_Lap', machineDetails: [] }], ''],
  ['can lack a name', [group(undefined, 1), group('', 2), {}], ' 1 2'],
])('process groups %s', (_, reply, shown) => {
  expect(
    groupMachines(reply)
      .map(({ process, machines }) => [process, ...machines.map(({ machineNum }) => machineNum)].join(' '))
      .join(', '),
  ).toBe(shown)
})

it('a machine is named by its process', () => {
  expect(['WP_Spinning', 'WP_X', ''].map(machineKind)).toEqual(['细纱机', 'WP_X', '未知工序'])
})

// Two nulls count as the same name, so the last case has no empty brackets.
it.each([
  ['甲', '早班', '甲(早班)'],
  ['常白', '常白', '常白'],
  [null, '白班', '(白班)'],
  [null, null, ''],
])('the shift with group %s and name %s reads "%s"', (shiftGroupCode, shiftCode, text) => {
  expect(tendedShift({ shiftGroupCode, shiftCode })).toBe(text)
})

// 'done' becomes NaN, which fails every comparison and ends in the last branch, like 9. A blank
// has to be caught before the conversion, since `Number(' ')` is 0 and would read as wiping in
// progress.
it.each([
  [0, '正在揩车'], ['3', '3日前揩车'], [8, '今日待揩车'], [9, '揩车完成'], ['done', '揩车完成'], [' ', undefined], [null, undefined],
])('a machine with the wiping state %j reads: %s', (status, text) => {
  expect(wipingState(status)?.text).toBe(text)
})

// '4' matches because states are compared as strings; 5 and undefined match none.
it('a running machine is recognised by number and by word', () => {
  expect([1, '告警', 'Stop', '4', 5, undefined].map(status => runState(status)?.text)).toEqual(['离线', '告警', '停止', '运行', undefined, undefined])
})
