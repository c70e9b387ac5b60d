/*
 * Checks that the app's clock follows the time in responses rather than the phone's settings. Fake
 * timers play the phone's clock: `errorAfter` starts a request, lets a second pass, hands over the
 * response headers and returns how far `now()` then lies from the phone's time. A learned time
 * outlasts a test, so each test of the clock begins with a response that tells the right one.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { formatDateTime } from '@/core/formats'
import { awaitTime, followTime, now } from '../clock'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllEnvs()
})

it.each(['Asia/Shanghai', 'Asia/Urumqi', 'UTC', 'America/New_York'])('a phone set to %s uses the mills\' time zone', zone => {
  vi.stubEnv('TZ', zone)
  // 15:30 UTC is 23:30 at UTC+8, whatever zone the phone is set to.
  vi.useFakeTimers({ now: new Date('2025-06-18T15:30:00Z') })
  expect(formatDateTime(now(), 'yyyy-MM-dd HH:mm')).toBe('2025-06-18 23:30')
})

describe('the clock', () => {
  const phone = new Date('2025-06-18T14:20:30.500+08:00').getTime()
  const minute = 60_000
  /**
   * Returns by how many milliseconds the app's clock differs from the phone's after a response that took a second.
   * `told` is the time in the response, in milliseconds after the phone's time.
   */
  function errorAfter(told: number, headers: Record<string, string> = {}) {
    vi.useFakeTimers({ now: phone })
    const learnTime = awaitTime()
    vi.setSystemTime(phone + 1000)
    // toUTCString drops the milliseconds, so the phone's 30.5 seconds are told as 30. `headers`
    // comes last and can replace the date.
    learnTime(new Headers({ 'content-type': 'application/json', date: new Date(phone + told).toUTCString(), ...headers }))
    return now().getTime() - (phone + 1000)
  }
  const right = { date: new Date(phone).toUTCString() }
  beforeEach(() => { errorAfter(0, right) })

  it('goes on when the user sets the phone\'s clock back', () => {
    const before = now().getTime()
    followTime()
    vi.setSystemTime(phone - 30 * minute)
    vi.advanceTimersByTime(2000)
    expect(Math.abs(now().getTime() - before - 2000)).toBeLessThan(1000)
  })

  it.each([
    ['is set back if the phone is ahead', -15 * minute, {}, -15 * minute],
    ['is set ahead if the phone is behind', 24 * 60 * minute, {}, 24 * 60 * minute],
    ['stays if the response has only whole seconds', 0, {}, 0],
    ['includes the age of a response from a cache', -10 * minute, { age: '600' }, 0],
    ['isn\'t set back by a response that may come from the phone\'s own cache', -10 * minute, { 'cache-control': 'max-age=3600' }, 0],
    ['isn\'t set by the login page of a Wi-Fi network', -60 * minute, { 'content-type': 'text/html' }, 0],
    ['stays if the back end sends no time', 0, { date: '' }, 0],
  ])('%s', (_, told, headers, error) => {
    const found = errorAfter(told, headers)
    // The told time may be up to two seconds old: one for the request, and less than one for the
    // dropped milliseconds.
    expect(found).toBeGreaterThanOrEqual(error - 2000)
    expect(found).toBeLessThanOrEqual(error)
  })
})
