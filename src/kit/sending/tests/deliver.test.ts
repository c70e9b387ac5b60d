/*
 * Checks how the app finds out whether a request took effect when no clear response came.
 * `outcome` turns the way a request ends into a short text, while a fake clock runs through the
 * pauses and time limits. The replaced `confirm` counts the questions in `user` and rejects if the
 * user doesn't agree.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { failure } from '@/core/errors'
import { deliver, findDeliveryState, hasArrivedMeanwhile, UnknownDeliveryError } from '../deliver'

const user = vi.hoisted(() => ({ asked: 0, agrees: true }))
vi.mock('@/core', () => ({
  confirm: async () => {
    user.asked++
    if (!user.agrees) throw new Error('no')
  },
}))
vi.mock('@/texts', () => ({ t: (key: string) => key, field: (...words: string[]) => words.join('：') }))

// Vitest calls the returned function after each test, which brings back the real clock.
beforeEach(() => {
  vi.useFakeTimers()
  user.asked = 0
  user.agrees = true
  return () => vi.useRealTimers()
})

const lost = () => failure('no answer', { $mayHaveArrived: true })
const outOfReach = () => failure('offline', { $isNetworkUnavailable: true })

/** Runs all fake timers and returns how the request ended. */
async function outcome(work: Promise<unknown>) {
  // The handlers are attached before the clock runs, so a rejection on the way isn't reported as
  // unhandled. `??` replaces only a missing reply: `false` stays `false`.
  const told = work.then(reply => reply ?? 'arrived', error => error instanceof UnknownDeliveryError ? 'unknown' : error.message)
  await vi.runAllTimersAsync()
  return told
}

// A refusal stands even if `arrived` would say yes, as in the second row. That function matters
// only for lost requests: "no" brings back the request's own error, and a failed inquiry leaves
// the outcome unknown.
it.each<[string, Error | undefined, (() => Promise<unknown>) | undefined, string]>([
  ['answered', undefined, undefined, 'reply'],
  ['refused', failure('taken'), async () => true, 'taken'],
  ['refused without a reason', failure('request_module.unknownError'), undefined, 'sending_module.notSentForUnknownReason'],
  ['refused without a reason by the back end itself', failure('request_module.badReply'), undefined, 'sending_module.notSentForUnknownReason'],
  ['lost, but found', lost(), async () => true, 'arrived'],
  ['lost and not found', lost(), async () => false, 'no answer'],
  ['lost, with the back end out of reach', lost(), async () => { throw outOfReach() }, 'unknown'],
  ['lost, without a way to find out', lost(), undefined, 'unknown'],
])('a request that was %s has the right outcome', async (_, error, arrived, expected) => {
  const send = async () => {
    if (error) throw error
    return 'reply'
  }
  expect(await outcome(deliver(send, arrived))).toBe(expected)
})

it('a record that the back end still processes is found a moment later, even with an unstable connection', async () => {
  // Neither the first "no" nor the failed inquiry ends the search; the third answer decides.
  const answers = [false, outOfReach(), true]
  const ask = vi.fn(async () => {
    const answer = answers.shift()
    if (answer instanceof Error) throw answer
    return answer
  })
  expect(await outcome(findDeliveryState(ask))).toBe('arrived')
})

it.each([[true, 'arrived'], [false, 'unreached']])('a slow response counts if the user doesn\'t wait for it (%s)', async (inBackground, expected) => {
  const ask = () => new Promise(resolve => setTimeout(resolve, 15_000, true))
  expect(await outcome(findDeliveryState(ask, { inBackground }))).toBe(expected)
})

it('the user is asked before a repeated request only if nothing shows whether it has arrived', async () => {
  expect([await outcome(hasArrivedMeanwhile(async () => true)), user.asked]).toEqual([true, 0])
  expect([await outcome(hasArrivedMeanwhile(async () => { throw outOfReach() })), user.asked]).toEqual(['unknown', 0])
  // Without a way to find out, the user decides: a yes gives `false`, so the request may be
  // repeated, and a no rejects.
  expect([await outcome(hasArrivedMeanwhile()), user.asked]).toEqual([false, 1])
  user.agrees = false
  expect(await outcome(hasArrivedMeanwhile())).toBe('no')
})
