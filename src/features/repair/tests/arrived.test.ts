/*
 * Checks how the app finds out, after a lost response, whether its request took effect: it reads
 * the task again and compares it with what was sent. The mocked `apiGet` hands `mill.task` to the
 * caller's own `read`, so the real parsing is tested too.
 */
import { expect, it, vi } from 'vitest'
import { isRatedAs, isRecorded, isRechecked } from '../api'

const mill = vi.hoisted(() => ({ task: {} }))
vi.mock('@/core', async original => ({
  ...await original<object>(),
  apiGet: async (_: unknown, read: (sent: unknown) => unknown) => read(mill.task),
  useSystemStore: () => ({ sessionInfo: { name: '王强' } }),
}))

const record = { taskId: 1, mechanicRecord: '换了轴承', mechanicFiles: 'photo-2' }
const rating = { taskId: 1, evaluateStatus: 9, evaluateRemark: '还在响', evaluateFiles: 'photo-3' }

// A field that the task lacks or has empty doesn't count against arrival, but a different value
// does: `photo-1,photo-2` contains the sent `photo-2`, `photo-1` alone doesn't. The checks are
// functions because `mill.task` must be set before they run.
it.each<[string, object, boolean, () => Promise<boolean>]>([
  ['a repair record', { mechanicStatus: 9, mechanicFiles: 'photo-1,photo-2' }, true, () => isRecorded(record)],
  ['a repair record', { mechanicStatus: 9, mechanicFiles: 'photo-1' }, false, () => isRecorded(record)],
  ['a repair record', { mechanicStatus: 9 }, true, () => isRecorded(record)],
  ['a repair record', { taskStatus: 3, mechanicFiles: '' }, true, () => isRecorded(record)],
  ['a repair record', { taskStatus: 1 }, false, () => isRecorded(record)],
  ['a rating', { evaluateStatus: 9, evaluateRemark: '' }, true, () => isRatedAs(rating)],
  ['a rating', { evaluateStatus: 9, evaluateRemark: '好了' }, false, () => isRatedAs(rating)],
  ['a recheck', { recheckStatus: 9 }, true, () => isRechecked(1, true)],
  ['a recheck', { recheckStatus: 9, recheckName: '' }, true, () => isRechecked(1, true)],
  ['a recheck', { recheckStatus: 9, recheckName: '李梅' }, false, () => isRechecked(1, true)],
])('after a lost response, the task tells whether %s has arrived: %o %s', async (_, task, expected, hasArrived) => {
  mill.task = task
  expect(await hasArrived()).toBe(expected)
})
