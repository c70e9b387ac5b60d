import { keepMounted, returnTo, sessionEnded, titleOf, toAddress, topPage, useOpenPage } from '@/core'
import { LookFirstError, type Topic } from './basis'

/**
 * Returns a function that runs work which goes on after the user has left the page, such as sending a form. The page
 * stays mounted until then. It opens again if the user wants to look at a colleague's changes first.
 */
export function usePageWork() {
  const page = useOpenPage()
  const topic: Topic = () => topPage.value === page ? undefined : titleOf(page.page)

  return <T>(work: (topic: Topic) => Promise<T>) => keepMounted(page, async () => {
    const sessionEnd = sessionEnded()
    try {
      return await work(topic)
    } catch (error) {
      // The end of the session also closes the question, but mustn't open the page again.
      if (error instanceof LookFirstError && topic() && !sessionEnd.aborted) returnTo(toAddress(page.page, page.query))
      throw error
    }
  })
}
