import { ref } from 'vue'
import { useAppFacade } from '@/core'
import { withTopic } from './useAction'

interface Form<Reply> {
  /** The first thing that is wrong or missing, in the order of the form. */
  missing?: () => string | undefined
  /** Asked before it is sent. */
  question?: string
  send: () => Promise<Reply>
  /** Told after, in place of "操作成功"; null tells nothing. */
  success?: string | null
  /** Told before the reason why it wasn't sent. */
  failure?: string
  /** Instead of going back a page. */
  leave?: (reply: Reply) => unknown
}

const timeToRead = 1000

/**
 * Sends a form and leaves its page. What was typed stays when that fails, and nothing is sent twice.
 *
 *     const report = useSubmit({ missing, send: () => reportFault(form), success: '提交成功' })      :loading="report.busy" @click="report.submit()"
 */
export function useSubmit<Reply>({ missing, question = '', send, success, failure, leave }: Form<Reply>) {
  const { navigateBack, protectOp, showToast } = useAppFacade()
  const busy = ref(false)

  async function submit() {
    if (busy.value) return
    const reason = missing?.()
    if (reason) return showToast(reason)

    busy.value = true
    let reply: Reply
    const done = await protectOp(question, async () => { reply = await send().catch(error => { throw withTopic(error, failure) }) }, success)
    if (!done) busy.value = false
    else setTimeout(() => (leave ?? navigateBack)(reply), timeToRead)
  }

  return {
    /** Also after the success, until the page has gone. */
    get busy() { return busy.value },
    submit,
  }
}
