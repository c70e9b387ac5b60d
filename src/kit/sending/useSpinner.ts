import { ref, watch } from 'vue'
import { topPage, useOpenPage } from '@/core'
import { showLoading } from '@/platform'

/**
 * Returns a function that covers the page with a spinner while some work runs. `null` shows no spinner, for buttons that
 * have their own, and only blocks taps. On other pages the user sees no spinner, but the work goes on.
 */
export function useSpinner(text?: null) {
  const page = useOpenPage()
  const running = ref(0)
  watch(() => running.value > 0 && topPage.value === page, (isShown, _, onCleanup) => {
    if (isShown) onCleanup(showLoading(text))
  }, { flush: 'sync' })

  return async <T>(work: () => Promise<T>): Promise<T> => {
    running.value++
    try {
      return await work()
    } finally {
      running.value--
    }
  }
}
