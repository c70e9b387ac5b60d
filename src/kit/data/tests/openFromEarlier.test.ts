/*
 * Checks which earlier shifts are searched for open tasks, and when a shift without open ones is
 * skipped. The storage is a Map and the clock a text, so a test controls what is remembered and
 * for how long. `open` runs the search and records its requests.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { openFromEarlier } from '../openFromEarlier'

const phone = vi.hoisted(() => new Map<string, unknown>())
const clock = vi.hoisted(() => ({ now: '2024-05-03T22:05' }))
vi.mock('@/core', async () => ({
  ...await vi.importActual<object>('@/core/formats'),
  ...await vi.importActual<object>('@/core/requests/readers'),
  onSessionEnd: () => {},
}))
// `now` reads the clock at each call, so a test can move the time between two searches.
vi.mock('@/platform', () => ({
  now: () => new Date(clock.now),
  storage: { get: (key: string) => phone.get(key), set: (key: string, value: unknown) => phone.set(key, value) },
}))

const running = { planStartTime: '2024-05-03', planStartTimeX: '2024-05-03 22:00:00', planEndTimeX: '2024-05-04 10:00:00' }
const yesterday = { planStartTime: '2024-05-02', planStartTimeX: '2024-05-02 10:00:00', planEndTimeX: '2024-05-02 22:00:00' }

/** Returns the open tasks that the list of a shift gets from earlier ones, and the shifts that were requested for it. */
async function open(tasks: Record<string, ('open' | 'done')[]>, shift = running) {
  const requested: string[] = []
  const rows = await openFromEarlier(shift, async ({ planStartTimeX }) => {
    // Cuts day and hour out of the start: "2024-05-03 10:00:00" becomes "03 10", which is also the
    // key in `tasks`.
    requested.push(planStartTimeX.slice(8, 13))
    return (tasks[planStartTimeX.slice(8, 13)] ?? []).map(state => ({ state }))
  }, ({ state }) => state === 'open', { shifts: 3, list: 'tasks' })
  return { requested, from: rows.map(({ earlierShift }) => earlierShift) }
}

beforeEach(() => phone.clear())

it('the running shift gets the open tasks of earlier shifts, each with the name of its shift', async () => {
  expect((await open({ '03 10': ['done', 'open'], '02 10': ['open'] })).from).toEqual(['05-03 早', '05-02 早'])
})

it('a past shift gets no tasks of others', async () => {
  // At 22:05 on May 3 this shift is long over, so not even a request is sent.
  expect(await open({ '01 22': ['open'] }, yesterday)).toEqual({ requested: [], from: [] })
})

it('a shift whose tasks are all done is requested again only after half an hour, and one without any tasks each time', async () => {
  const tasks = { '03 10': ['open' as const], '02 22': ['done' as const] }
  expect((await open(tasks)).requested).toEqual(['03 10', '02 22', '02 10'])
  // "02 22" had tasks, all done, and is skipped. "02 10" had none, and may still get some, so it
  // is asked again.
  expect((await open(tasks)).requested).toEqual(['03 10', '02 10'])
  // 35 minutes after the first search, the remembered result has expired.
  clock.now = '2024-05-03T22:40'
  expect((await open(tasks)).requested).toEqual(['03 10', '02 22', '02 10'])
})
