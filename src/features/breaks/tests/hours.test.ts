import { expect, it } from 'vitest'
import { pointsOf } from '../api'

const hours = (...clocks: string[]) => clocks.map(brokenTime => ({ brokenTime }))

it('the hours after midnight follow those before it, and a period can begin at any hour', () => {
  expect(pointsOf([hours('22:00', '23:00', '00:00', '09:00'), hours('00:00')], '2025-06-30 22:00:00').map(line => line.map(({ at }) => at)))
    .toEqual([['2025-06-30 22:00', '2025-06-30 23:00', '2025-07-01 00:00', '2025-07-01 09:00'], ['2025-07-01 00:00']])
  expect(pointsOf([hours('08:00', '09:00'), hours('08:00', '10:00')], '2025-06-30').map(line => line.map(({ at }) => at)))
    .toEqual([['2025-06-30 08:00', '2025-06-30 09:00'], ['2025-06-30 08:00', '2025-06-30 10:00']])
  expect(pointsOf([hours('11:00', '01:00'), hours('10:00', '11:00')], '2025-06-30').map(line => line.map(({ at }) => at)))
    .toEqual([['2025-06-30 11:00', '2025-07-01 01:00'], ['2025-06-30 10:00', '2025-06-30 11:00']])
})
