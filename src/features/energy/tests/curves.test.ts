/*
 * Checks how energy replies become curves: which list gives the times of the points, and that a
 * missing date keeps its place. `apiGet` is replaced by a stub that hands `reply.content` to the
 * real reader, so each case sets the content before it calls the API.
 */
import { expect, it, vi } from 'vitest'
import { curveOf, getDailyPower, getMillCurves } from '../api'

/**
 * Vitest moves `vi.mock` above the imports, so the object its factory uses must be hoisted too.
 */
const reply = vi.hoisted(() => ({ content: {} }))
vi.mock('@/core', async importActual => ({
  ...await importActual<object>(),
  apiGet: async (_: object, read: (reply: object) => unknown) => read(reply.content),
}))

it.each([
  ['days', { dateList: ['2024-03-05', '2024-03-06'] }, ['2024-03-05', '2024-03-06']],
  ['months', { monthList: [202312, 202401] }, ['2023-12', '2024-01']],
  ['months if there are no days', { dateList: [], monthList: [202312, 202401] }, ['2023-12', '2024-01']],
])('the points of a curve are %s', (_, time, ats) =>
  expect(curveOf({ name: '耗电趋势', factoryName: '纺一厂', values: [1, 2], ...time }).points).toEqual(
    ats.map((at, place) => ({ at, value: place + 1 })),
  ),
)

it('a missing day doesn\'t move the values of the days after it', async () => {
  const days = { startDate: '2025-06-05', endDate: '2025-06-07' }
  // The missing day stays as an empty `at` with its value 2. If it were dropped, 2 would move to 7
  // June.
  const points = [{ at: '2025-06-05', value: 1 }, { at: '', value: 2 }, { at: '2025-06-07', value: 3 }]

  reply.content = [{ dateList: ['2025-06-05', null, '2025-06-07'], values: [1, 2, 3] }]
  expect((await getMillCurves({ mills: ['A'], ...days }))[0]!.points).toEqual(points)

  // The second API gets other date forms: '7日' has neither year nor month, yet must come out as
  // 2025-06-07.
  reply.content = { dates: ['2025/6/5', null, '7日'], series: [{ machineNo: '1', values: [1, 2, 3] }] }
  expect((await getDailyPower({ startTime: days.startDate, endTime: days.endDate, machineNos: ['1'] }))![0]!.points).toEqual(points)
})
