/*
 * Checks that `paidMonth` turns the various spellings of a month into `YYYY-MM`.
 */
import { expect, it } from 'vitest'
import { paidMonth } from '../model'

// A bare month can fall in the previous year: '12' on 2025-01-18 gives 2024-12.
it.each([
  ['5', '2025-06-18', '2025-05'], ['12', '2025-01-18', '2024-12'], ['202505', '2025-06-18', '2025-05'], ['2025-05', '2025-06-18', '2025-05'],
  ['2025-05-01', '2025-06-18', '2025-05'], ['2025年5月', '2025-06-18', '2025-05'], ['5月', '2025-06-18', '2025-05'],
  ['202404', '2025-06-18', '2024-04'], [undefined, '2025-06-18', undefined],
])('the last payment "%s" on %s is that of %s', (month, day, expected) => expect(paidMonth(month, day)).toBe(expected))
