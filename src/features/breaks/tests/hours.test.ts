/*
 * Checks the dates that `pointsOf` gives to rows which carry only a clock time. The helpers build
 * each period as a list of `brokenTime` rows, and the tests read back the `at` of each point. With
 * a day as second argument the dates count from it; without one the period must end now.
 */
import { expect, it, vi } from 'vitest'
import { pointsOf } from '../api'

const hours = (...clocks: string[]) => clocks.map(brokenTime => ({ brokenTime }))

it('the hours after midnight follow those before it, and a period can begin at any hour', () => {
  expect(pointsOf([hours('22:00', '23:00', '00:00', '09:00'), hours('00:00')], '2025-06-30 22:00:00').map(line => line.map(({ at }) => at)))
    .toEqual([['2025-06-30 22:00', '2025-06-30 23:00', '2025-07-01 00:00', '2025-07-01 09:00'], ['2025-07-01 00:00']])
  expect(pointsOf([hours('08:00', '09:00'), hours('08:00', '10:00')], '2025-06-30').map(line => line.map(({ at }) => at)))
    .toEqual([['2025-06-30 08:00', '2025-06-30 09:00'], ['2025-06-30 08:00', '2025-06-30 10:00']])
  // 01:00 is earlier than the 11:00 before it, so it falls on 1 July. The second period counts
  // afresh from 30 June.
  expect(pointsOf([hours('11:00', '01:00'), hours('10:00', '11:00')], '2025-06-30').map(line => line.map(({ at }) => at)))
    .toEqual([['2025-06-30 11:00', '2025-07-01 01:00'], ['2025-06-30 10:00', '2025-06-30 11:00']])
})

const hoursFrom = (first: number, length: number) =>
  hours(...Array.from({ length }, (_, place) => `${String((first + place) % 24).padStart(2, '0')}:00:00`))

it('a period can last two days', () => {
  // From 10:00, 48 hourly rows pass midnight twice, so the last is 09:00 on 2 July. Each clock
  // time occurs twice, but the dates keep all 48 apart.
  const [line] = pointsOf([hoursFrom(10, 48)], '2025-06-30')
  expect([new Set(line!.map(({ at }) => at)).size, line![0]!.at, line!.at(-1)!.at]).toEqual([48, '2025-06-30 10:00', '2025-07-02 09:00'])
})

it.each([
  ['2025-06-18 14:20', 15, 24, '2025-06-17 15:00', '2025-06-18 14:00'],
  ['2025-06-18 14:20', 10, 5, '2025-06-18 10:00', '2025-06-18 14:00'],
  ['2025-06-19 00:01', 22, 2, '2025-06-18 22:00', '2025-06-18 23:00'],
])('a period without a day ends now: at %s, the hours from %i:00 begin on their own day', (time, first, length, start, end) => {
  vi.useFakeTimers({ now: new Date(time), toFake: ['Date'] })
  const [line] = pointsOf([hoursFrom(first, length)])
  expect([line![0]!.at, line!.at(-1)!.at]).toEqual([start, end])
  vi.useRealTimers()
})
