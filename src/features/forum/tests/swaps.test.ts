/*
 * Checks the shifts offered for a swap, with a fixed clock and mocked answers for the months.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { getShiftsToCome } from '../api'
import { shiftText, spanOf } from '../model'

const months = vi.hoisted(() => [] as object[][])
vi.mock('@/core', async original => ({
  ...await original<object>(),
  apiGet: async (_: unknown, read: (sent: unknown) => unknown) => read(months.shift() ?? []),
}))

vi.useFakeTimers({ toFake: ['Date'] })
afterEach(() => { vi.useRealTimers() })

it('shifts without a name and an end are offered by their start, for twelve hours', async () => {
  vi.setSystemTime('2025-06-18T14:20:00')
  // Only the month asked for first has rows. The shift of 10:00 has begun by 14:20 and drops out.
  // The next, 22:00 plus the added 12 hours, ends at 10:00, so its middle is 04:00.
  months.push(['2025-06-18 10:00:00', '2025-06-18 22:00:00', '2025-06-20 10:00:00'].map(planStartTimeX => ({ planStartTimeX })))
  const shifts = await getShiftsToCome()
  expect(shifts.map(shiftText)).toEqual(['06-18 晚班', '06-20 早班'])
  expect(spanOf(shifts[0]!, 'firstHalf')).toEqual({ startTime: '2025-06-18 22:00:00', endTime: '2025-06-19 04:00:00' })
})
