/*
 * Checks how withOpenWork adds the open tasks of earlier shifts to the list of the running one.
 * The helper list() runs one merge against a table of tasks and returns the merged names along
 * with the earlier shifts that were asked for. Storage is a plain map that is emptied before each
 * test but survives between calls within one, so a second call can build on what the first one
 * stored.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { withOpenWork } from '../openWork'

/**
 * The factories of vi.mock run before the imports of this file, so the values they use have to be
 * hoisted as well.
 */
const phone = vi.hoisted(() => new Map<string, unknown>())
const clock = vi.hoisted(() => ({ now: '2024-05-03T22:05' }))
vi.mock('@/core', async () => ({
  ...await vi.importActual<object>('@/core/formats'),
  ...await vi.importActual<object>('@/core/requests/readers'),
  onSessionEnd: () => {},
}))
vi.mock('@/platform', () => ({
  now: () => new Date(clock.now),
  storage: { get: (key: string) => phone.get(key), set: (key: string, value: unknown) => phone.set(key, value) },
}))

const running = { planStartTime: '2024-05-03', planStartTimeX: '2024-05-03 22:00:00', planEndTimeX: '2024-05-04 10:00:00' }
const yesterday = { planStartTime: '2024-05-02', planStartTimeX: '2024-05-02 10:00:00', planEndTimeX: '2024-05-02 22:00:00' }

type Task = readonly [name: string, state: 'open' | 'done']

/** Returns the names of the tasks in the list of a shift, and the earlier shifts that were requested for it. */
async function list(tasks: Record<string, readonly Task[]>, { shift = running, sorted = false } = {}) {
  const requested: string[] = []
  const load = async ({ planStartTimeX }: typeof running) => {
    // Characters 8 to 12 are day and hour: "2024-05-03 22:00:00" becomes "03 22", the key in the
    // table of tasks. A shift without a key yields undefined, not an empty list.
    requested.push(planStartTimeX.slice(8, 13))
    return tasks[planStartTimeX.slice(8, 13)]?.map(([name, state]) => ({ name, state }))
  }
  const rows = await withOpenWork(shift, load(shift), load, {
    isOpen: ({ state }) => state === 'open',
    keyOf: ({ name }) => name,
    order: sorted ? (one, other) => one.name.localeCompare(other.name) : undefined,
    shifts: 3,
    list: 'tasks',
  })
  // The shift itself is loaded first, so its entry is cut off. Rows without an earlierShift keep
  // their bare name.
  return { requested: requested.slice(1), names: rows.map(({ name, earlierShift }) => [name, earlierShift].filter(Boolean).join(' of ')) }
}

beforeEach(() => phone.clear())

const tasks: Record<string, readonly Task[]> = {
  '03 22': [['d', 'done'], ['c', 'open'], ['b', 'open'], ['f', 'done']],
  '03 10': [['x', 'done'], ['b', 'open'], ['a', 'open']],
  '02 10': [['e', 'open']],
}

it('the running shift gets the open tasks of earlier ones, each of them once and before the last ones that are done', async () => {
  // "b" is open in both shifts of 3 May but appears once, as a task of the running shift. "x" is
  // done in an earlier shift and left out. The added tasks go between "b" and "f", the done task
  // at the end.
  expect((await list(tasks)).names).toEqual(['d', 'c', 'b', 'a of 05-03 早', 'e of 05-02 早', 'f'])
})

it('open tasks can stand first, from whatever shift they are', async () => {
  expect((await list(tasks, { sorted: true })).names).toEqual(['a of 05-03 早', 'b', 'c', 'e of 05-02 早', 'd', 'f'])
})

it('a past shift gets no tasks of others', async () => {
  // This shift ended at 22:00 on 2 May, a day before the clock, so nothing else is requested
  // although "01 22" has an open task.
  expect(await list({ '01 22': [['a', 'open']], '02 10': [['b', 'open']] }, { shift: yesterday })).toEqual({ requested: [], names: ['b'] })
})

it('a shift whose tasks are all done is requested again only after half an hour, and one without any tasks each time', async () => {
  const tasks: Record<string, readonly Task[]> = { '03 10': [['a', 'open']], '02 22': [['b', 'done']] }
  expect((await list(tasks)).requested).toEqual(['03 10', '02 22', '02 10'])
  // "02 22" had only a done task and is skipped. "02 10" isn't in the table, so it is asked for
  // again. At 22:40, 35 minutes after the first call, "02 22" is due once more.
  expect((await list(tasks)).requested).toEqual(['03 10', '02 10'])
  clock.now = '2024-05-03T22:40'
  expect((await list(tasks)).requested).toEqual(['03 10', '02 22', '02 10'])
})

it('the open tasks of the running shift are shown even if earlier shifts are refused before they arrive', async () => {
  // The tasks of the shift take 10 ms, while the earlier shifts are refused at once. The rows must
  // still reach show before the error reaches the caller.
  const ofShift = new Promise<{ name: string }[]>(resolve => { setTimeout(resolve, 10, [{ name: 'a' }]) })
  const seen: string[] = []
  await withOpenWork(running, ofShift, () => Promise.reject(new Error('refused')), {
    isOpen: () => true,
    keyOf: ({ name }) => name,
    show: rows => seen.push(...rows.map(({ name }) => name)),
  }).catch((error: Error) => seen.push(error.message))
  expect(seen).toEqual(['a', 'refused'])
})
