/*
 * Drives `useMark` with requests that stay open until the test answers them, so the shown state
 * can be compared with the record before and after each answer. Requests collect in `asked` in the
 * order of sending.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { useMark } from '../useMark'

/**
 * Hoisted because `vi.mock` moves above the imports, and its factory uses this mock.
 */
const told = vi.hoisted(() => vi.fn())
vi.mock('@/core', async original => ({ ...await original<object>(), showError: told }))
beforeEach(() => told.mockClear())

/** Sets up a like with a back end that answers when the test says so. */
function setUp() {
  const record = { isSet: false, count: 4 }
  const asked: { isSet: boolean, answer: (error?: Error) => Promise<void> }[] = []
  const like = useMark(() => record, {
    send: isSet => new Promise<void>((resolve, reject) => {
      asked.push({ isSet, async answer(error) {
        if (error) reject(error)
        else resolve()
        // A timer fires after the pending promise callbacks, so `toggle` has handled the answer by
        // then.
        await new Promise(done => setTimeout(done))
      } })
    }),
  })
  return { record, asked, like, seen: () => `${like.isSet} ${like.count}` }
}

it('a like changes at the tap, and is stored in the record once it has arrived', async () => {
  const { record, asked, like, seen } = setUp()
  void like.toggle()
  expect([seen(), record.count]).toEqual(['true 5', 4])
  await asked[0]!.answer()
  expect(record).toEqual({ isSet: true, count: 5 })
})

it('a refused like changes back and shows the reason', async () => {
  const { asked, like, seen } = setUp()
  void like.toggle()
  await asked[0]!.answer(new Error('帖子已删除'))
  expect(seen()).toBe('false 4')
  expect(told).toHaveBeenCalledOnce()
})

// The first tap sends true. After two taps false is wanted, so a second request follows; after
// three, true matches the record again.
it.each([[2, 'false 4', [true, false]], [3, 'true 5', [true]]])('of %i quick taps the last one counts', async (taps, end, sent) => {
  const { asked, like, seen } = setUp()
  for (let tap = 0; tap < taps; tap++) void like.toggle()
  expect(seen()).toBe(end)
  // The loop also reaches a request that is added while it waits for an earlier answer.
  for (const request of asked) await request.answer()
  expect(asked.map(({ isSet }) => isSet)).toEqual(sent)
  expect(seen()).toBe(end)
})
