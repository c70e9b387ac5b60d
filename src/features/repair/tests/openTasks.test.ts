/*
 * Checks which unfinished tasks of an earlier shift appear in the list of a later one. The first
 * test plays a handover between two trades in a simulated mill, where `mill.phone` is the current
 * user and `mill.now` the time that the app reads. The second passes ready tasks straight to the
 * function that adds the open ones.
 */
import { expect, it, vi } from 'vitest'
import { machines } from '@mill/world/machines/machines'
import { phoneOf } from '@mill/phone'
import { createWorld } from '@mill/world'
import { profileOf } from '@mill/world/session/accounts'
import { readSessionInfo } from '@/core/session/info'
import * as api from '../api'

/** The phone of the user who sends the requests. The test uses it in place of the app's own request functions. */
const mill = vi.hoisted(() => ({ phone: undefined as unknown as ReturnType<typeof phoneOf>, now: () => new Date() }))
vi.mock('@/core', async original => ({
  ...await original<object>(),
  apiGet: async ({ url, params = {} }: { url: string, params?: Record<string, string> }, read: (sent: unknown) => unknown) =>
    read(await mill.phone.get(url, params)),
  apiPost: ({ url, data, params }: { url: string, data?: unknown, params?: Record<string, string> }) => mill.phone.post(url, data, params),
  useSystemStore: () => ({ sessionInfo: readSessionInfo(profileOf(mill.phone.person)) }),
}))
vi.mock('@/platform', async original => ({ ...await original<object>(), now: () => mill.now() }))

const night = { planStartTime: '2025-06-18', planStartTimeX: '2025-06-18 22:00:00', planEndTimeX: '2025-06-19 10:00:00' }

it('electricians see a task of an earlier shift as soon as a mechanic hands it to them', async () => {
  const world = createWorld({ start: '2025-06-18 14:20:00' })
  // The app must read the world's clock, which the test moves on below; with the real time the
  // shift of June 2025 would be long past.
  mill.now = world.now
  const as = <T>(username: string, act: () => Promise<T>) => {
    mill.phone = phoneOf(world, username)
    return act()
  }
  const { post, get } = phoneOf(world, 'xsdcg')
  await post('admin/sysRepairReport', { machineId: machines(world)[11]!.machineId, faultType: 1, faultDescription: '断头多' })
  const { taskId } = (await get('admin/mesMaintenanceTask/page')).records[0]
  await as('xswxg', () => api.grab(taskId))
  world.clock.set('2025-06-19 08:00:00')
  const own = await as('dqwxg', () => api.getOwnOfMonth({ yearMonth: '2025-06' }))
  for (const task of own.tasks.filter(({ electricStatus }) => electricStatus === 1))
    await api.completeElectric({ taskId: task.taskId, mechanicRecord: '换了保险丝', mechanicFiles: 'photo-1' }, false)
  // The night shift runs from 22:00 to 10:00, so at 09:30 it is still the present one, while the
  // fault dates from 14:20 on the day before.
  world.clock.set('2025-06-19 09:30:00')

  // Asks the mill anew on each call, so the two results differ only by the handover between them.
  const list = async () => (await as('dqwxg', () => api.getAcceptList(night))).tasks.map(task => task.taskId)
  expect(await list()).not.toContain(taskId)
  await as('xswxg', () => api.handToElectricians(taskId))
  expect(await list()).toContain(taskId)
})

it('a task whose state nobody tells isn\'t carried into the next shift, since it may be done', async () => {
  mill.now = () => new Date('2025-06-19T00:10:00')
  // The mechanic has passed this task on, but no field says what the electricians did, so it may
  // be finished and must be left out. The other one is plainly in repair and stays.
  const handedOver = { taskId: 1, mechanicStatus: 2 }
  const inRepair = { taskId: 2, mechanicStatus: 1, taskStatus: 1 }
  const tasks = await api.withOpenTasks(night, Promise.resolve([]), async () => [handedOver, inRepair], { list: 'a list' })
  expect(tasks.map(({ taskId }) => taskId)).toEqual([2])
})
