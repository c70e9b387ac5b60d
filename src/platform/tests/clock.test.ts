import { afterEach, expect, it, vi } from 'vitest'
import { formatDateTime } from '@/core/formats'
import { now } from '../clock'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllEnvs()
})

it.each(['Asia/Shanghai', 'Asia/Urumqi', 'UTC', 'America/New_York'])('a phone set to %s goes by the time of the mills', zone => {
  vi.stubEnv('TZ', zone)
  vi.useFakeTimers({ now: new Date('2025-06-18T15:30:00Z') })
  expect(formatDateTime(now(), 'yyyy-MM-dd HH:mm')).toBe('2025-06-18 23:30')
})
