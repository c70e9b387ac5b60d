import type { Id } from '@/core'
import { beforeEach, expect, it, vi } from 'vitest'
import { machines } from '@mill/world/machines/machines'
import { phoneOf } from '@mill/phone'
import { createWorld, type World } from '@mill/world'
import { repairColleaguesOf } from '@mill/world/tasks/scope'
import * as api from '../api'
import { TaskStatus } from '../model'

/** The phone of the user who sends the requests. The test uses it in place of the app's own request functions. */
const mill = vi.hoisted(() => ({ phone: undefined as unknown as ReturnType<typeof phoneOf>, now: () => new Date() }))
vi.mock('@/core', async original => ({
  ...await original<object>(),
  apiGet: async ({ url, params }: { url: string, params?: Record<string, string> }, read: (sent: unknown) => unknown) =>
    read(await mill.phone.get(url, params)),
  apiPost: ({ url, data, params }: { url: string, data?: unknown, params?: Record<string, string> }) => mill.phone.post(url, data, params),
}))
vi.mock('@/platform', async original => ({ ...await original<object>(), now: () => mill.now() }))

const night = { planStartTime: '2025-06-18', planStartTimeX: '2025-06-18 22:00:00', planEndTimeX: '2025-06-19 10:00:00' }
let world: World
function as<T>(username: string, act: () => Promise<T>) {
  mill.phone = phoneOf(world, username)
  return act()
}

/** A fault of the day shift that one mechanic is still repairing near the end of the night. */
let taskId: string
let mechanic: string
let colleague: string
beforeEach(async () => {
  world = createWorld({ start: '2025-06-18 14:20:00' })
  mill.now = world.now
  const { post, get } = phoneOf(world, 'xsdcg')
  await post('admin/sysRepairReport', { machineId: machines(world)[11]!.machineId, faultType: 1, faultDescription: '断头多' })
  taskId = (await get('admin/mesMaintenanceTask/page')).records[0].taskId
  mechanic = 'xswxg'
  colleague = repairColleaguesOf(world, phoneOf(world, mechanic).person).find(({ username }) => username !== mechanic)!.username
  await as(mechanic, () => api.grab(taskId))
  world.clock.set('2025-06-19 08:00:00')
})

const idsIn = ({ tasks }: { tasks: readonly { taskId: Id }[] }) => tasks.map(task => task.taskId)

it('electricians see a task of an earlier shift as soon as a mechanic hands it to them', async () => {
  const own = await as('dqwxg', () => api.getOwnOfShift(night))
  for (const task of own.tasks.filter(({ taskStatus }) => taskStatus !== TaskStatus.done))
    await api.completeElectric({ taskId: task.taskId, mechanicRecord: '换了保险丝', mechanicFiles: 'photo-1' }, false)
  world.clock.set('2025-06-19 09:30:00')

  const list = async () => idsIn(await as('dqwxg', () => api.getAcceptList(night)))
  expect(await list()).not.toContain(taskId)
  await as(mechanic, () => api.handToElectricians(taskId))
  expect(await list()).toContain(taskId)
})

it('a mechanic finds a grabbed task of an earlier shift among the own ones', async () => {
  const list = async () => idsIn(await as(colleague, () => api.getOwnOfShift(night)))
  expect(await list()).not.toContain(taskId)
  await as(mechanic, () => api.giveToMechanic(taskId))
  await as(colleague, () => api.grab(taskId))
  expect(await list()).toContain(taskId)
})
