import { ref, watch } from 'vue'
import { keepMounted, returnTo, sessionEnded, titleOf, toAddress, topPage, useOpenPage } from '@/core'
import { showLoading } from '@/platform'
import { LookFirstError, type Topic } from './basis'

type Work<T> = (topic: Topic) => Promise<T> | T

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

  const topic = () => topPage.value === page ? undefined : titleOf(page.page)

  async function runOnPage<T>(work: Work<T>) {
    const sessionEnd = sessionEnded()
    try {
      return await work(topic)
    } catch (error) {
      // The end of the session also closes the question, but mustn't open the page again.
      if (error instanceof LookFirstError && topic() && !sessionEnd.aborted) returnTo(toAddress(page.page, page.query))
      throw error
    }
  }

  return async <T>(work: Work<T>): Promise<T> => {
    running.value++
    try {
      return await keepMounted(page, () => runOnPage(work))
    } finally {
      running.value--
    }
  }
}
