/*
 * Plays taps and typing against a mocked `@/core`: questions, toasts and steps back are collected
 * in `phone.told` in the order in which they happen, and the handler given to `onBackPress`
 * becomes `phone.pressBack`. Requests stay open until a test answers or fails them through
 * `asked`, so it can tap again meanwhile.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { useAction } from '../useAction'
import { useKeyword } from '../useKeyword'
import { useSubmit } from '../useSubmit'
import { settled, slowBackEnd } from './inPage'

const phone = vi.hoisted(() => ({ told: [] as string[], pressBack: (): boolean => false }))

vi.mock('@/core', () => ({
  onBackPress: (handle: () => boolean) => { phone.pressBack = handle },
  useAppFacade: () => ({
    navigateBack: () => phone.told.push('back'),
    showToast: (text: string) => phone.told.push(text),
    protectOp: async (question: string, action: () => Promise<unknown>, success: string) => {
      if (question) phone.told.push(question)
      // A refusal becomes false with its message instead of a rejection, and `useAction` runs
      // `after` only when it gets true.
      const [done, text] = await action().then(() => [true, success] as const, error => [false, error.message] as const)
      phone.told.push(text)
      return done
    },
  }),
}))

beforeEach(() => { phone.told = [] })

it('an action runs once at a time, and what follows only after a success', async () => {
  const { load: grabTask, asked } = slowBackEnd<void, [number]>()
  const reload = vi.fn()
  const grab = useAction(grabTask, { question: 'Grab?', success: 'grabbed', after: reload })
  void grab(7)
  void grab(8)
  asked[0]!.fail(new Error('taken by another'))
  // `useAction` accepts another call only once `protectOp` has returned; without this wait, the
  // next grab would be ignored like the one before.
  await settled()
  expect([asked.length, reload.mock.calls.length]).toEqual([1, 0])
  void grab(8)
  asked[1]!.answer()
  await settled()
  expect([phone.told, reload.mock.calls]).toEqual([['Grab?', 'taken by another', 'Grab?', 'grabbed'], [[8]]])
})

it('a form is sent once it is complete, and only once', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const form = { machine: '' }
  const { load: send, asked } = slowBackEnd<void, []>()
  const report = useSubmit({ missing: () => form.machine ? undefined : 'which machine?', send, success: 'sent' })
  await report.submit()
  form.machine = '12'
  const first = report.submit()
  void report.submit()
  asked[0]!.fail(new Error('offline'))
  await first
  expect([phone.told, report.busy, asked.length]).toEqual([['which machine?', 'offline'], false, 1])

  const second = report.submit()
  asked[1]!.answer()
  await second
  // After a success the form stays busy, unlike after a failure, so this call sends no third
  // request.
  void report.submit()
  expect([phone.told.at(-1), report.busy, asked.length]).toEqual(['sent', true, 2])
  vi.runAllTimers()
  expect(phone.told.at(-1)).toBe('back')
  vi.useRealTimers()
})

describe('a keyword', () => {
  it.each([['typed', 'ab12'], ['sent', undefined]] as const)('when %s, is %s while somebody types', (when, expected) => {
    const search = useKeyword(when)
    search.open()
    search.type(' ab12 ')
    expect(search.keyword).toBe(expected)
    search.search()
    // Case doesn't matter, but a text must contain the whole keyword: 'XAB123' contains 'ab12',
    // '12' doesn't, and null counts as empty.
    expect([search.keyword, search.finds('x', 'XAB123'), search.finds('12', null)]).toEqual(['ab12', true, false])
  })

  it('goes with the back button, which leaves the page only without a search', () => {
    const search = useKeyword('typed')
    search.open()
    search.type('12')
    // Evaluated from left to right: the first press closes the search, which empties the keyword
    // so that '7' matches, and the second finds nothing to close.
    expect([phone.pressBack(), search.isOpen, search.keyword, search.finds('7'), phone.pressBack()]).toEqual([true, false, undefined, true, false])
  })
})
