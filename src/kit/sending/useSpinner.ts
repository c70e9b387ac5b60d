import { onScopeDispose } from 'vue'
import { showLoading } from '@/platform'

/**
 * Returns a function that covers the page with a spinner while some work runs. `null` shows no spinner, for buttons that
 * have their own, and only blocks taps. The spinner ends when the user leaves the page; the work goes on.
 */
export function useSpinner(text?: null) {
  const shown = new Set<() => void>()
  let hasLeft = false
  onScopeDispose(() => {
    hasLeft = true
    for (const hide of shown) hide()
  })

  return async <T>(work: () => Promise<T> | T): Promise<T> => {
    if (hasLeft) return work()
    const hide = showLoading(text)
    shown.add(hide)
    try {
      return await work()
    } finally {
      shown.delete(hide)
      hide()
    }
  }
}
