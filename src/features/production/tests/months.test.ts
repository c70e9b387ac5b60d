/*
 * Checks how replies about months are read: which process they belong to, how many machines ran,
 * when they are refused, and how a missing output is shown. Only `apiGet` is replaced, so the
 * readers and the rest of the core run as usual.
 */
import { expect, it, vi } from 'vitest'
import { getProcessOutputs, ownMonths } from '../api'
import { useProcessTiles } from '../parts/useProcessTiles'

/**
 * `vi.mock` is moved above the imports, so the object that its factory uses must be hoisted too.
 * Tests change `content` and keep the object.
 */
const reply = vi.hoisted(() => ({ content: {} }))
vi.mock('@/core', async importActual => ({
  ...await importActual<object>(),
  // Ignores the request but still runs the reader, so an invalid reply fails as it would in the
  // app.
  apiGet: async (_: object, read: (reply: object) => unknown) => read(reply.content),
}))

const shift = (stationNum: number, processName?: string) =>
  ({ workDate: '2025-06-16', shift: '早班', stationNum, machineDetails: processName ? [{ processName, machineNum: '7' }] : [] })

it.each([
  ['its code', 'WP_Roving', [shift(10, 'WP_Spinning')], 'WP_Roving'],
  ['that of its machines, if the process has another id', '3', [shift(10), shift(12, 'WP_Spinning')], 'WP_Spinning'],
  ['its name, if there are no machines', '3', [shift(10)], '3'],
])('a process is recognised by %s', (_, type, details, process) => {
  // The card process has no details and must be left out, hence a single expected type.
  expect(ownMonths([{ type, details }, { type: 'WP_Card', details: [] }]).map(month => month.type)).toEqual([process])
})

it('the average number of machines in a shift is computed if the back end doesn\'t send it', () => {
  const details = [shift(10), shift(12)]
  // (10 + 12) / 2 gives 11, while the 4 that was sent is kept although its details would also give
  // 11.
  expect(
    ownMonths([
      { type: 'WP_Roving', details },
      { type: 'WP_Card', details, avgStationNum: 4 },
    ]).map(({ avgStationNum }) => avgStationNum),
  ).toEqual([11, 4])
})

it.each([
  [{ processOutputs: null, details: null, factoryOutputStat: null }, undefined],
  [{ factoryOutputStat: [] }, '权限不足'],
])('the month of a mill in the reply %j is refused with: %s', async (content, reason) => {
  reply.content = content
  // `catch` turns a rejection into its message, so the comparison covers the reason itself.
  expect(await getProcessOutputs({ yearMonth: '2025-06' }).catch(({ message }: Error) => message)).toBe(reason)
})

it.each([
  ['0.00 if only this process is missing', [{ processName: 'WP_Spinning', output: 1500 }], ['1.50', '0.00']],
  ['unknown if the reply has no outputs', [], ['--', '--']],
])('the output of a process in a month is %s', (_, data, values) => {
  // `missing` applies only if the reply has some rows. 1500 kg is shown as 1.50 tons.
  const { tileOf } = useProcessTiles({ data, state: 'ready', busy: false, error: null, reload: async () => {} }, { missing: 0 })
  expect(['WP_Spinning', 'WP_Roving'].map(code => tileOf(code, '').value)).toEqual(values)
})
