import { onScopeDispose } from 'vue'
import { showLoading } from '@/platform'

/**
 * Turns a wheel while something runs, which keeps the user from tapping; null where the button turns one itself. Who
 * leaves the page leaves the wheel, and the work goes on.
 */
export function useWheel(text?: null) {
  const turning = new Set<() => void>()
  let isLeft = false
  onScopeDispose(() => {
    isLeft = true
    for (const stop of turning) stop()
  })

  return async <T>(work: () => Promise<T> | T): Promise<T> => {
    if (isLeft) return work()
    const stop = showLoading(text)
    turning.add(stop)
    try {
      return await work()
    } finally {
      turning.delete(stop)
      stop()
    }
  }
}
