/*
 * Checks that the grid of a month consists of whole weeks, filled up with days of the neighbouring
 * months, and that inMonth marks exactly the month's own days.
 */
import { expect, it } from 'vitest'
import { buildMonthGrid } from '../month'

// September 2024 has 6 days before its Sunday and 30 of its own; these 36 fill up to 42.
it.each([
  ['whole weeks from Monday to Sunday', '2024-05', 35, '2024-04-29', '2024-06-02'],
  ['a month that begins on a Sunday', '2024-09', 42, '2024-08-26', '2024-10-06'],
  ['a month of four whole weeks', '2021-02', 28, '2021-02-01', '2021-02-28'],
  ['January after December', '2024-01', 35, '2024-01-01', '2024-02-04'],
  ['December before January', '2024-12', 42, '2024-11-25', '2025-01-05'],
])('the calendar shows %s', (_, month, count, first, last) => {
  const days = buildMonthGrid(month)
  expect(days).toHaveLength(count)
  expect([days[0]!.date, days[count - 1]!.date]).toEqual([first, last])
  expect(days.filter(({ inMonth }) => inMonth).map(({ day }) => day)).toEqual(
    Array.from({ length: new Date(Number(month.slice(0, 4)), Number(month.slice(5)), 0).getDate() }, (_, index) => index + 1),
  )
})
