import { expect, it } from 'vitest'
import { pointsOf } from '../api'

it('the hours after midnight follow those before it', () => {
  const hours = ['22:00', '23:00', '00:00', '09:00'].map(brokenTime => ({ brokenTime }))
  expect(pointsOf(hours, '2025-06-30 22:00:00').map(({ at }) => at)).toEqual([
    '2025-06-30 22:00', '2025-06-30 23:00', '2025-07-01 00:00', '2025-07-01 09:00',
  ])
})
