import { expect, it } from 'vitest'
import { amount, paidMonth } from '../model'

it.each([[80, 80], ['80.5', 80.5], ['12,345.60', 12345.6], ['未发放', '未发放'], ['', undefined], [null, undefined]])('the amount %j is read as %j', (sent, read) => {
  expect(amount(sent)).toBe(read)
})

it.each([
  ['5', '2025-06-18', '2025-05'], ['12', '2025-01-18', '2024-12'], ['202505', '2025-06-18', '2025-05'], ['2025-05', '2025-06-18', '2025-05'],
  ['5月', '2025-06-18', '2025-05'], [undefined, '2025-06-18', undefined],
])('the last payment "%s" on %s is that of %s', (month, day, expected) => expect(paidMonth(month, day)).toBe(expected))
