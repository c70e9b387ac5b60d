/*
 * Checks the countdown text and the order of frames against a fake clock. Both depend on
 * `noilTime` and on the time since `toldAt`, so the tests move the clock instead of waiting.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { now } from '@/platform'
import { nextFirst, timeToDoffing } from '../parts/columns'

vi.useFakeTimers({ toFake: ['Date'] })
afterEach(() => { vi.setSystemTime('2025-06-18T14:20:00') })

it.each([
  [3725, '62分5秒后'],
  [3600, '60分后'],
  [59.9, '0分59秒后'],
  [0, '--'],
  [-5, '--'],
  [undefined, '--'],
])('%j seconds are %s', (seconds, text) => {
  expect(timeToDoffing({ noilTime: seconds, toldAt: now().getTime() })).toBe(text)
})

it('the countdown to a doffing follows the clock', () => {
  const frame = { noilTime: 61, toldAt: now().getTime() }
  vi.advanceTimersByTime(42_000)
  expect(timeToDoffing(frame)).toBe('0分19秒后')
  vi.advanceTimersByTime(19_000)
  expect(timeToDoffing(frame)).toBe('--')
})

// After 60 seconds the countdowns from 30 and 60 have run out, so both move behind 0 and 90. A
// frame told with 0 keeps its place.
it('frames whose doffing has begun stand behind those that are next', () => {
  const frames = [30, 60, 0, 90].map(noilTime => ({ noilTime, toldAt: now().getTime() }))
  const order = () => nextFirst(frames).map(({ noilTime }) => noilTime)
  expect(order()).toEqual([30, 60, 0, 90])
  vi.advanceTimersByTime(60_000)
  expect(order()).toEqual([0, 90, 30, 60])
})
