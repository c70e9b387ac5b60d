/*
 * Checks that `dayFrom` completes shortened days from the first day of the range, also across the
 * end of a month or year.
 */
import { expect, it } from 'vitest'
import { dayFrom } from '../api'

it.each([
  ['2025-06-11', '06月17日', '2025-06-17'],
  ['2025-06-11', '17日', '2025-06-17'],
  ['2025-06-28', '2日', '2025-07-02'],
  ['2024-12-28', '01-02', '2025-01-02'],
  ['2025-06-11', '2025-06-17 00:00:00', '2025-06-17'],
])('in figures from %s on, "%s" is %s', (first, day, expected) => expect(dayFrom(first, day)).toBe(expected))
