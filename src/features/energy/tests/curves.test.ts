import { expect, it } from 'vitest'
import { curveOf } from '../api'

it.each([
  ['days', { dateList: ['2024-03-05', '2024-03-06'] }, ['2024-03-05', '2024-03-06']],
  ['months', { monthList: [202312, 202401] }, ['2023-12', '2024-01']],
  ['months if there are no days', { dateList: [], monthList: [202312, 202401] }, ['2023-12', '2024-01']],
])('the points of a curve are %s', (_, time, ats) =>
  expect(curveOf({ name: '耗电趋势', factoryName: '纺一厂', values: [1, 2], ...time }).points).toEqual(
    ats.map((at, place) => ({ at, value: place + 1 })),
  ),
)
