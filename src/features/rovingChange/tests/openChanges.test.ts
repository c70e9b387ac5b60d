/*
 * Checks that open changes of the preceding shift are listed too, with the clock five minutes into
 * a new shift. The replaced `apiGet` hands out the queued lists in order, one per call, and then
 * empty ones.
 */
import { expect, it, vi } from 'vitest'
import { getRovingChanges } from '../api'

const lists = vi.hoisted(() => [] as object[][])
vi.mock('@/core', async original => ({
  ...await original<object>(),
  apiGet: async (_: unknown, read: (sent: unknown) => unknown) => read(lists.shift() ?? []),
}))

vi.useFakeTimers({ toFake: ['Date'], now: new Date('2025-06-18T22:05:00') })

it('open changes of the shift before are listed in the first minutes of a shift, also without ids', async () => {
  const changes = ['3', '4', '5'].map(machineNo => ({ machineNo, remainingDateTime: '2025-06-18 21:50:00' }))
  lists.push([{ machineNo: '3', remainingDateTime: '2025-06-18 22:40:00' }], changes)
  const shift = { planStartTime: '2025-06-18', planStartTimeX: '2025-06-18 22:00:00', planEndTimeX: '2025-06-19 10:00:00' }
  // Frame 3 appears twice, since its two changes are due at different times and have no ids to
  // compare.
  expect((await getRovingChanges(shift)).map(({ machineNo }) => machineNo)).toEqual(['3', '4', '5', '3'])
})
