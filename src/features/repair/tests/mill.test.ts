/*
 * Tests the app's repair requests together with a simulated mill: each case sends a request as
 * some user, then reads the stored task back or looks at the refusal. A new world is built before
 * each test, with one reported fault that a mechanic has already grabbed, so the cases start from
 * a task in repair. Requests of the api module go out through `on`, which decides whose phone
 * sends them.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { readSessionInfo } from '@/core/session/info'
import { machines } from '@mill/world/machines/machines'
import { phoneOf } from '@mill/phone'
import { createWorld, type World } from '@mill/world'
import { demoAccounts, profileOf } from '@mill/world/session/accounts'
import * as api from '../api'
import { viewerOf } from '../model'

/** The function that sends requests to the simulated mill. The test uses it in place of the app's own request function. */
const sender = vi.hoisted(() => ({ post: undefined as unknown as ReturnType<typeof phoneOf>['post'] }))
vi.mock('@/core', async original => ({
  ...await original<object>(),
  apiPost: ({ url, data, params }: { url: string, data?: unknown, params?: Record<string, string> }) => sender.post(url, data, params),
}))

let world: World
let taskId: string
/**
 * Takes a function and not a promise, because the request may only start once the sender belongs
 * to this user. The sender stays set until the next call.
 */
const on = (username: string, act: () => Promise<unknown>) => {
  sender.post = phoneOf(world, username).post
  return act()
}
const record = () => ({ taskId, mechanicRecord: '换了轴承', mechanicFiles: 'photo-1' })

beforeEach(async () => {
  world = createWorld({ start: '2025-06-18 14:20:00' })
  const { post, get } = phoneOf(world, 'xsdcg')
  await post('admin/sysRepairReport', { machineId: machines(world)[11]!.machineId, faultType: 1, faultDescription: '断头多' })
  taskId = (await get('admin/mesMaintenanceTask/page')).records[0].taskId
  await on('xswxg', () => api.grab(taskId))
})

/**
 * The order matters: the task must be handed over before an electrician grabs it, and `then` finds
 * it in that electrician's hands.
 */
const electrician = async (then: () => Promise<unknown>) => {
  await on('xswxg', () => api.handToElectricians(taskId))
  await on('dqwxg', () => api.grab(taskId))
  await on('dqwxg', then)
}

it.each<[string, () => Promise<unknown>, object]>([
  [
    'calls the electricians first',
    () => on('xswxg', () => api.handToElectricians(taskId)),
    { taskStatus: 2, mechanicStatus: 2, mechanicCompleteTime: undefined },
  ],
  [
    'calls them after finishing the own part',
    () => on('xswxg', () => api.handToElectricians(taskId, record())),
    { taskStatus: 2, mechanicStatus: 2, mechanicRecord: '换了轴承' },
  ],
  ['hands the task to another mechanic', () => on('xswxg', () => api.giveToMechanic(taskId)), { taskStatus: 0, mechanicStatus: 0 }],
  [
    'hands it back to the mechanics',
    () => electrician(() => api.completeElectric(record(), true)),
    { taskStatus: 0, mechanicStatus: 0, electricStatus: 2 },
  ],
  [
    'finishes it without another mechanic',
    () => electrician(() => api.completeElectric(record(), false)),
    { taskStatus: 9, electricStatus: 9, electricRecord: '换了轴承' },
  ],
  ['hands it to another electrician', () => electrician(() => api.giveToElectrician(taskId)), { electricStatus: 0 }],
])('a worker who %s finds that state at the mill', async (_, act, state) => {
  await act()
  const task = await phoneOf(world, 'xsdcg').get(`admin/mesMaintenanceTask/${taskId}`)
  expect(task).toMatchObject(state)
})

it('a recheck is offered to the users from whom the mill accepts it', async () => {
  for (const person of demoAccounts(world)) {
    // Holds the error message, or the result if the mill accepts the request. Only the message
    // about the missing right counts as a refusal below, so a task that can't be rechecked for
    // another reason doesn't distort the comparison.
    const refusal = await on(person.username, () => api.recheck([taskId], true)).catch(error => error.message)
    const offered = viewerOf(readSessionInfo(profileOf(person)), { electricRechecks: true }).rechecks
    expect(offered, person.username).toBe(refusal !== '您没有复核权限')
  }
})
