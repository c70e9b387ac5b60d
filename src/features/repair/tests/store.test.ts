/*
 * Runs the store of a worker's own tasks against a simulated mill, without a browser. The app's
 * request functions and its clock are replaced, so that requests go to `mill.phone`, the phone of
 * whoever `as` chose last. A test typically lets the foreman reject an old repair, loads the store
 * as the worker, changes the task and asks `isOpen` whether the store still holds it as open. The
 * world, the store and the `mill` object are shared by all tests, so what one leaves behind is
 * there for the next.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { nextTick, type Ref } from 'vue'
import { MINUTE } from '@mill/clock'
import { phoneOf } from '@mill/phone'
import { createWorld } from '@mill/world'
import { profileOf } from '@mill/world/session/accounts'
import { readSessionInfo } from '@/core/session/info'
import { inFront } from '@/platform'
import { getForRecheck } from '@/features/repairStatistics/api'
import * as api from '../api'
import { isOpenTask, type MaintenanceTask } from '../model'
import { useOwnTaskStore } from '../store'
import { taskUrl, type Row } from './tasks'

/** The phone of the user who sends the requests. The test uses it in place of the app's own request functions. */
const mill = vi.hoisted(() => ({
  phone: undefined as unknown as ReturnType<typeof phoneOf>,
  // Hoisted code runs before the imports, when there is no world yet. The world's clock is put in
  // later, and the mocks reach it through `mill.now()` at call time.
  now: () => new Date(),
  /** The months and addresses that were requested. */
  requested: [] as string[],
  /** Responses wait for this promise. */
  delay: Promise.resolve(),
  /** Replaces the tasks in the list of a month, as another back end might send them. */
  changeMonth: (tasks: unknown[]) => tasks,
}))
vi.mock('@/core', async original => ({
  ...await original<object>(),
  // Notes the month if the request has one, otherwise the address. The reply is fetched before the
  // wait for `mill.delay`, so a held response still carries the state from before the wait. An
  // error thrown by `changeMonth` rejects the request, which is how a test imitates a lost
  // connection.
  apiGet: async (address: string | { url: string, params: Record<string, string> }, read: (sent: unknown) => unknown) => {
    const { url, params } = typeof address === 'string' ? { url: address, params: {} } : address
    mill.requested.push('yearMonth' in params ? params.yearMonth! : url)
    const reply = await mill.phone.get<{ taskList?: unknown[] }>(url, params)
    await mill.delay
    if ('yearMonth' in params && reply.taskList) return read({ ...reply, taskList: mill.changeMonth(reply.taskList) })
    return read('taskId' in reply ? { ...reply, mechanicName: undefined } : reply) // Some back ends leave out this name.
  },
  // Posts are neither recorded nor delayed, so `mill.requested` lists reads alone and a change can
  // overtake a list that is still held back.
  apiPost: ({ url, data, params }: { url: string, data?: unknown, params?: Record<string, string> }) => mill.phone.post(url, data, params),
  useSystemStore: () => ({ sessionInfo: readSessionInfo(profileOf(mill.phone.person)) }),
}))
vi.mock('@/platform', async original => ({
  ...await original<object>(),
  now: () => mill.now(),
  currentTime: () => mill.now(),
  inFront: (await import('vue')).ref(true),
}))

/**
 * With a start in July, '2025-07' is the present month and '2025-06' the last one in all tests
 * below.
 */
const world = createWorld({ start: '2025-07-12 14:20:00' })
mill.now = world.now
const as = (username: string) => { mill.phone = phoneOf(world, username) }

/** The foreman rejects the oldest repair of a month by `xswxg` that was reported after `since`. Returns the task. */
async function rejectOldest(yearMonth: string, since = '') {
  // `getForRecheck` and `recheck` send through `mill.phone`, so the foreman has to be chosen
  // first. The worker is chosen again before returning, and callers rely on that.
  as('xsgdz')
  const { name } = phoneOf(world, 'xswxg').person
  const repairs = (await getForRecheck({ yearMonth }))!.filter(task => task.mechanicName === name && task.mechanicStatus === 9)
  // Takes the match nearest the end, which is the oldest as long as the list runs from new to old.
  // Times can be compared as strings because they are written from the year down to the minute.
  const task = repairs.findLast(({ reporterTime }) => reporterTime! > since)!
  await api.recheck([task.taskId], false)
  as('xswxg')
  return task
}

// Has to precede the first `useOwnTaskStore()`. Since there is one Pinia for the file, each call
// returns the same store, with the tasks of earlier tests.
setActivePinia(createPinia())

const isOpen = ({ taskId }: MaintenanceTask) =>
  useOwnTaskStore().tasks.data.some(one => one.taskId === taskId && isOpenTask(one))

it('a repair that is rejected weeks later comes back to its worker, and follows the worker\'s changes', async () => {
  const { taskId } = await rejectOldest('2025-06')
  const { tasks, renewTask } = useOwnTaskStore()
  await tasks.load()
  const task = tasks.data.find(one => one.taskId === taskId)!
  expect(task).toMatchObject({ earlierShift: expect.stringMatching(/^06-\d\d [早晚]$/) })

  // Emptied here so that the comparison below sees just the requests caused by the two renewals:
  // one for the single task each time, and none for a month.
  mill.requested = []
  await api.complete({ taskId, mechanicRecord: '换了轴承', mechanicFiles: 'photo-1' })
  await renewTask(task)
  expect(isOpen(task)).toBe(false)
  await api.undoCompletion(taskId)
  await renewTask(task)
  expect(isOpen(task)).toBe(true)
  expect(mill.requested).toEqual([taskUrl(String(taskId)), taskUrl(String(taskId))])

  await tasks.reload()
  // The first two entries are the renewals from above; what follows them is the reload, which asks
  // for the present month and then for the last one.
  expect([isOpen(task), ...mill.requested.slice(2)]).toEqual([true, '2025-07', '2025-06'])
})

it('a repair that is completed while the first list is loading doesn\'t come back with that list', async () => {
  const task = await rejectOldest('2025-06')
  const { tasks, renewTask } = useOwnTaskStore()
  // Earlier tests have filled the shared store; clearing it makes the next load a first one again.
  tasks.clear()
  let respond = () => {}
  mill.delay = new Promise(resolve => { respond = resolve })
  const loaded = tasks.load()
  // The order matters: the list is requested while the repair is open, the completion goes through
  // at once, and the renewal then waits for the same promise as the list. After `respond()` both
  // replies arrive, and the outdated list must not win. The promise stays resolved, so later tests
  // aren't delayed.
  await api.complete({ taskId: task.taskId, mechanicRecord: '换了轴承', mechanicFiles: 'photo-2' })
  const renewed = renewTask(task)
  respond()
  await Promise.all([loaded, renewed])
  expect([tasks.state, isOpen(task)]).toEqual(['ready', false])
})

it.each([
  ['given back', api.giveToMechanic],
  ['handed to the electricians', (taskId: MaintenanceTask['taskId']) => api.handToElectricians(taskId)],
])('an old repair that is %s stays with its worker, since no other list has it', async (_, handOn) => {
  const task = await rejectOldest('2025-06')
  const { tasks, renewTask } = useOwnTaskStore()
  await tasks.reload()
  await handOn(task.taskId)
  await renewTask(task)
  expect(isOpen(task)).toBe(true)
  await tasks.reload()
  expect(isOpen(task)).toBe(true)
})

it('a repair of the last three days that is given back is left to the lists of all workers, which follow its state', async () => {
  // The second argument passes over repairs reported up to 9 July, 10:00, so the task is a recent
  // one on the world's 12 July.
  const task = await rejectOldest('2025-07', '2025-07-09 10:00')
  const { tasks, renewTask } = useOwnTaskStore()
  await tasks.reload()
  expect(isOpen(task)).toBe(true)
  await api.giveToMechanic(task.taskId)
  await renewTask(task)
  expect(isOpen(task)).toBe(false)
  await tasks.reload()
  expect(isOpen(task)).toBe(false)
})

it('without the list of last month, its repairs stay and follow the changes that come from elsewhere', async () => {
  // One after the other, since the second call has to see the first rejection; otherwise both
  // could pick the same repair.
  const [ended, kept] = [await rejectOldest('2025-06'), await rejectOldest('2025-06')]
  const { tasks } = useOwnTaskStore()
  await tasks.reload()
  await api.complete({ taskId: ended.taskId, mechanicRecord: '换了轴承', mechanicFiles: 'photo-3' })
  mill.requested = []
  // `renew` leaves out the list of June, unlike `reload` below. The completed June repair must be
  // dropped all the same, and the untouched one must not vanish just because no list was asked for
  // it.
  await tasks.renew()
  expect([isOpen(ended), isOpen(kept)]).toEqual([false, true])
  expect(mill.requested).not.toContain('2025-06')
  await tasks.reload()
  expect(mill.requested).toContain('2025-06')
})

it('tasks that a list lacks are dropped once they have ended, while a failed renewal is still told', async () => {
  const [ended, kept] = [await rejectOldest('2025-06'), await rejectOldest('2025-06')]
  const { tasks, checkMissing } = useOwnTaskStore()
  await tasks.reload()
  // Makes the reading of a month fail, so that `tasks.error` is set. It is put back before the
  // checks, which then succeed and must not wipe out that error.
  mill.changeMonth = () => { throw new Error('no connection') }
  await tasks.renew()
  mill.changeMonth = tasks => tasks
  await api.complete({ taskId: ended.taskId, mechanicRecord: '换了轴承', mechanicFiles: 'photo-4' })
  await Promise.all([checkMissing([ended]), checkMissing([kept])])
  expect([isOpen(ended), isOpen(kept), tasks.error]).toEqual([false, true, expect.any(Error)])
})

it('a task is listed once, with its class, whatever the back end sends for a month', async () => {
  const task = await rejectOldest('2025-06')
  // Asks the phone directly, past the mocked `apiGet`, so the row arrives unaltered and isn't
  // recorded.
  const sent = await mill.phone.get<Row>(taskUrl(String(task.taskId)))
  // Sends the same task a second time with a numeric id and no class. The store has to see '123'
  // and 123 as one task and keep the class from the complete entry.
  mill.changeMonth = tasks => [...tasks, { ...sent, taskId: Number(sent.taskId), taskClass: undefined }]
  const { tasks } = useOwnTaskStore()
  await tasks.reload()
  expect(tasks.data.filter(one => String(one.taskId) === task.taskId).map(one => one.taskClass)).toEqual([task.taskClass])
  mill.changeMonth = tasks => tasks
})

// The limit lies between the two cases: 19 minutes away cause no request for a month, 21 cause one
// for the present month and none for June.
it.each([[19, []], [21, ['2025-07']]])('when the user returns after %i minutes, the app asks for the months %j', async (minutes, months) => {
  as('xswxg')
  await useOwnTaskStore().tasks.reload()
  mill.requested = []
  // The mock supplies an ordinary ref, so the test can write to it.
  const front = inFront as Ref<boolean>
  front.value = false
  // Without this tick Vue could merge the change to false and back to true, and a watcher would
  // see no change at all.
  await nextTick()
  world.clock.advance(minutes * MINUTE)
  front.value = true
  await nextTick()
  expect(mill.requested.filter(asked => asked.startsWith('2025'))).toEqual(months)
})
