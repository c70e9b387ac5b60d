/*
 * Checks which day `getBoard` reads from differently written marks, with a reply made up here in
 * place of a request.
 */
import { expect, it, vi } from 'vitest'
import { getBoard } from '../api'

/**
 * `dayStr` wins over `day`: mark 3 gives 17, not 2. Without it, the last two digits count:
 * 20250609 gives 9.
 */
const marks = [
  { id: '1', day: 5, dayStr: '5日' },
  { id: '2', day: 20250618, dayStr: '18日' },
  { id: '3', day: 2, dayStr: '17日' },
  { id: '4', day: 20250609 },
  { id: '5', dayStr: '2025-06-08' },
]
vi.mock('@/core', async original => ({
  ...await original<object>(),
  // Applies the caller's own reader to the raw rows, so that the real `readMark` is what gets
  // tested.
  apiGet: async (_: unknown, read: (sent: unknown) => unknown) => read([{ machineNo: '3', monthDaysMap: { 6: marks } }]),
}))

it('the day of a regrind is the one that the back end writes in words', async () => {
  const [row] = await getBoard({ type: '1' })
  expect(row!.monthDaysMap![6]!.map(({ day }) => day)).toEqual([5, 18, 17, 9, 8])
})
