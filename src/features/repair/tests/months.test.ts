/*
 * Checks which month a page selects from the day it is opened for: without a day the current
 * month, with an empty or unreadable day none.
 */
import { expect, it, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { formatDateTime } from '@/core'
import { useAskedMonth } from '../parts/useAskedMonth'

vi.mock('@/core', async original => ({ ...await original<object>(), usePageShown: () => ref(true) }))

it.each([
  ['2025-02-17', '2025-02'],
  ['2025-02-17 22:00:00', '2025-02'],
  [undefined, formatDateTime(new Date(), 'yyyy-MM')],
  ['', null],
  ['soon', null],
])('opened for %s, a page shows %s', (day, month) => {
  expect(effectScope().run(() => useAskedMonth(day).selected)).toBe(month)
})
