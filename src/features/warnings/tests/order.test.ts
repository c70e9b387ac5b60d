/*
 * Checks the order in which getParameterAlarms returns warnings, with requests answered by a
 * simulated mill instead of a server. Both the replies and the current time come from one world,
 * whose clock stands at 05:00, within the night shift that is asked for.
 */
import { expect, it, vi } from 'vitest'
import { phoneOf } from '@mill/phone'
import { createWorld } from '@mill/world'
import { getParameterAlarms } from '../api'

const world = createWorld({ start: '2025-06-12 05:00:00' })
vi.mock('@/core', async original => ({
  ...await original<object>(),
  // The reply still passes through the reader of the caller, so the test sees the same records as
  // the app.
  apiGet: async ({ url, params }: { url: string, params: Record<string, string> }, read: (sent: unknown) => unknown) =>
    read(await phoneOf(world, 'yzbz').get(url, params)),
}))
vi.mock('@/platform', async original => ({ ...await original<object>(), now: () => world.now() }))

it('warnings that last stand first, also those of earlier shifts, with the latest on top as among the others', async () => {
  const { factoryCode } = phoneOf(world, 'yzbz').person.factory
  const night = { planStartTime: '2025-06-11', planStartTimeX: '2025-06-11 22:00:00', planEndTimeX: '2025-06-12 10:00:00', factoryCode }
  const warnings = await getParameterAlarms(night)
  const lasting = warnings.filter(({ alarmEndTime }) => !alarmEndTime)
  const over = warnings.filter(({ alarmEndTime }) => alarmEndTime)
  // Makes sure that the sample can prove something: lasting warnings with two different values of
  // earlierShift, and several that are over.
  expect([new Set(lasting.map(({ earlierShift }) => earlierShift)).size, over.length > 1]).toEqual([2, true])
  expect(warnings).toEqual([...lasting, ...over])
  const timesOf = (rows: typeof warnings) => rows.map(({ alarmStartTime }) => alarmStartTime!)
  for (const rows of [lasting, over]) expect(timesOf(rows)).toEqual(timesOf(rows).sort().reverse())
})
