/*
 * Fixes the limits of the shifts: 10:00:00 already belongs to the morning, 22:00:00 already to the
 * night.
 */
import { expect, it } from 'vitest'
import { shiftNameAt } from '../model'

it.each([
  ['2025-06-18 09:59:59', '晚班'],
  ['2025-06-18 10:00:00', '早班'],
  ['2025-06-18 15:20:00', '早班'],
  ['2025-06-18 22:00:00', '晚班'],
  ['2025-06-18 05:50:00', '晚班'],
])('a plate of %s belongs to the %s', (time, name) => expect(shiftNameAt(time)).toBe(name))
