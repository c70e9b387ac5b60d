/*
 * Checks that the previous shift's open tasks stand in for a shift that is one minute old and has
 * no data. The clock is fixed, and the replaced `apiGet` still runs the caller's reader on its
 * reply.
 */
import { expect, it, vi } from 'vitest'
import { getElectriciansTasks } from '../api'

vi.mock('@/platform', async original => ({ ...await original<object>(), now: () => new Date('2025-06-18T22:01:00') }))
vi.mock('@/core', async original => ({
  ...await original<object>(),
  // Only the 10:00 shift has tasks; another start reads null.
  apiGet: async ({ params }: { params?: Record<string, string> }, read: (sent: unknown) => unknown) =>
    read(params?.planStartTimeX === '2025-06-18 10:00:00' ? { manualTaskList: { records: tasks }, totalNum: 2 } : null),
}))

/** Tasks as some back ends send them: without the electricians' state. */
const tasks = [{ taskId: 7, taskStatus: 3 }, { taskId: 8, taskStatus: 2 }]

it('the open tasks of electricians stay while the shift that has just begun has no data', async () => {
  const shift = { planStartTime: '2025-06-18', planStartTimeX: '2025-06-18 22:00:00', planEndTimeX: '2025-06-19 10:00:00' }
  // Task status 3 yields `electricStatus` 1, status 2 yields 0.
  expect(await getElectriciansTasks('all', shift)).toMatchObject([{
    manual: [{ taskId: 7, electricStatus: 1, earlierShift: '06-18 早' }, { taskId: 8, electricStatus: 0 }],
    total: 0,
  }])
})
