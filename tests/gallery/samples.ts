/*
 * Supplies sample data for components shown without a back end: requests frozen in one state,
 * daily values and a period of shifts.
 */
import { createPeriod, useTabs, type Load } from '@/kit'

/** Returns a request that stays in one state, with sample data. */
export const still = <T>(data: T, state: Load<T>['state'] = 'ready'): Load<T> =>
  ({ data, state, error: state === 'failed' ? new Error('服务器繁忙，请稍后再试') : null, busy: state === 'loading', reload: async () => {} })

export const days = (count: number, of: (day: number) => number | null) =>
  Array.from({ length: count }, (_, index) => ({ at: `2024-05-${String(index + 1).padStart(2, '0')}`, value: of(index) }))

let seed = 7
/**
 * A fixed seed makes each load yield the same sequence: the first random(100) is 7 * 16807 % 100 =
 * 49.
 */
export const random = (below: number) => (seed = seed * 16807 % 2147483647) % below

export function shifts() {
  const entries = Array.from({ length: 30 }, (_, index) => ({
    value: String(index),
    label: `05-${String(30 - (index >> 1)).padStart(2, '0')} ${index % 2 ? '早' : '晚'}`,
  }))
  return createPeriod(
    useTabs(() => entries),
    () => null,
  )
}
