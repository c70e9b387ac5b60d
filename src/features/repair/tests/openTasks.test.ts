import type { Id } from '@/core'
import { failure } from '@/core/errors'
import type { Show } from '@/kit'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { machines } from '@mill/world/machines/machines'
import { phoneOf } from '@mill/phone'
import { createWorld, type World } from '@mill/world'
import { profileOf } from '@mill/world/session/accounts'
import { repairColleaguesOf } from '@mill/world/tasks/scope'
import { readSessionInfo } from '@/core/session/info'
import { getForRecheck } from '@/features/repairStatistics/api'
import * as api from '../api'
import { TaskStatus, type MaintenanceTask } from '../model'

/** The phone of the user who sends the requests. The test uses it in place of the app's own request functions. */
const mill = vi.hoisted(() => ({
  phone: undefined as unknown as ReturnType<typeof phoneOf>,
  now: () => new Date(),
  /** The response of the list of the user's own tasks in a month, if it isn't the one of the mill. */
  ownOfMonth: undefined as (() => Promise<never>) | undefined,
}))
vi.mock('@/core', async original => ({
  ...await original<object>(),
  apiGet: async ({ url, params = {} }: { url: string, params?: Record<string, string> }, read: (sent: unknown) => unknown) => {
    const given = Object.fromEntries(Object.entries(params).filter(([, value]) => value !== null))
    return read(await (url.includes('getMonthMyTaskList') && mill.ownOfMonth?.() || mill.phone.get(url, given)))
  },
  apiPost: ({ url, data, params }: { url: string, data?: unknown, params?: Record<string, string> }) => mill.phone.post(url, data, params),
  useSystemStore: () => ({ sessionInfo: readSessionInfo(profileOf(mill.phone.person)) }),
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
  mill.ownOfMonth = undefined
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

it.each([
  ['in the same month', '2025-06-29 14:20:00'],
  ['in the next month', '2025-07-02 14:20:00'],
])('a repair that is rejected weeks later %s comes back to its mechanic at once', async (_, time) => {
  world = createWorld({ start: time })
  mill.now = world.now
  const day = time.slice(0, 10)
  const shift = { planStartTime: day, planStartTimeX: `${day} 10:00:00`, planEndTimeX: `${day} 22:00:00` }
  const lists = () => as(mechanic, async () => {
    const tasks = [await api.getOwnOfShift(shift), await api.getAcceptList(shift)].map(reply => reply.tasks)
    return [...tasks, [...await api.getNewestReported(shift), ...await api.getNewestAlarms(shift)]].map(tasks => idsIn({ tasks }))
  })
  const { name } = phoneOf(world, mechanic).person
  const waiting = await as('xsgdz', () => getForRecheck({ yearMonth: '2025-06' }))
  const repaired = waiting!.findLast(task => task.mechanicName === name)!.taskId
  for (const list of await lists()) expect(list).not.toContain(repaired)

  await as('xsgdz', () => api.recheck([repaired], false))
  const [own, accepted, onHome] = await lists()
  expect([own![0], accepted![0]]).toEqual([repaired, repaired])
  expect(onHome).toContain(repaired)
})

describe('while the list of the month', () => {
  const never = () => new Promise<never>(() => {})
  const lost = () => Promise.reject(failure('网络异常', { $isNetworkUnavailable: true }))
  const refused = () => Promise.reject(failure('无权限', { $apiMeta: {} as never }))
  type ShowTasks = Show<{ tasks: readonly MaintenanceTask[] }>
  const lists = {
    own: (show: ShowTasks) => api.getOwnOfShift(night, show),
    accepted: (show: ShowTasks) => api.getAcceptList(night, show),
    reported: async (show: ShowTasks) => ({ tasks: await api.getNewestReported(night, tasks => show({ tasks })) }),
  }
  const cases = [
    ['is slow', never, 'xswxg'],
    ['is lost', lost, 'xswxg'],
    ['is refused to a worker', refused, 'xswxg'],
    ['is refused to a leader', refused, 'xsgdz'],
  ] as const

  it.each(cases)('%s, the other tasks are shown', async (name, ownOfMonth, user) => {
    for (const [list, load] of Object.entries(lists)) {
      mill.ownOfMonth = undefined
      const { tasks } = await as(user, () => load(() => {}))
      const { name: viewer } = mill.phone.person
      const others = idsIn({ tasks: tasks.filter(({ mechanicName, earlierShift }) => !earlierShift || mechanicName !== viewer) })

      mill.ownOfMonth = ownOfMonth
      const show = vi.fn()
      const loading = as(user, () => load(show))
      if (user === 'xsgdz') expect(idsIn(await loading), list).toEqual(expect.arrayContaining(others))
      else if (name !== 'is slow') await expect(loading, list).rejects.toThrow()
      await vi.waitFor(() => expect(idsIn(show.mock.lastCall![0]), list).toEqual(expect.arrayContaining(others)), 5000)
    }
  })
})
