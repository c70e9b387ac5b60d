import { ref } from 'vue'
import { confirm, protect, type Failure } from '@/core'
import { showToast } from '@/platform'
import { t } from '@/texts'
import { noteChange } from '../data/changes'
import { deliver, deliverRepeatedly, hasArrivedMeanwhile, isDoubtful, withTopic } from './deliver'
import { textOf } from './storedDrafts'
import { useSpinner } from './useSpinner'

interface Outcome<Args extends unknown[]> {
  /** Asked before. */
  question?: string | ((...args: Args) => string)
  /** Whether this user has done it, when no answer has come: the state of the record tells. */
  arrived?: (...args: Args) => Promise<unknown>
  /** Whether the request does the same once or twice. Without an answer it is then sent again, in place of `arrived`. */
  isRepeatable?: boolean
  /** Told after, in place of "操作成功"; null tells nothing. */
  success?: string | null
  /** What hasn't been done, told before the reason. */
  failure?: string
  after?: (...args: Args) => unknown
  /** When it has failed, or nobody knows: what the user saw may be out of date. What his page has loaded renews itself. */
  failed?: () => unknown
}

/** Returns what a tap is about as a text. A record is known by its id: it may stand in a list that it holds itself. */
const subjectOf = (args: unknown[]) => textOf(args.map(arg => (Object(arg) as { id?: unknown }).id ?? arg))

/**
 * Makes a request that changes something into what a tap does: once at a time, with the server's reason when it is refused.
 *
 *     const grab = useAction(grabTask, { arrived: isMine, success: '抢单成功', after: tasks.reload })      @click="grab(taskId)"
 */
export function useAction<Args extends unknown[]>(act: (...args: Args) => Promise<unknown>, outcome: Outcome<Args> = {}) {
  const { question, arrived, isRepeatable, success = t('feedback_module.done'), failure, after, failed } = outcome
  const busy = ref(false)
  /** What nobody knew to have been done, by what it was to be done to. */
  const doubtful = new Set<string>()

  const withSpinner = useSpinner()

  async function run(...args: Args) {
    if (question) await confirm(typeof question === 'string' ? question : question(...args))
    const ask = arrived && (() => arrived(...args))
    const to = subjectOf(args)
    try {
      if (isRepeatable) await deliverRepeatedly(() => act(...args))
      else if (!doubtful.has(to) || !await hasArrivedMeanwhile(ask)) await deliver(() => act(...args), ask)
      doubtful.delete(to)
    } catch (error) {
      if (isDoubtful(error)) doubtful.add(to)
      const { $isAbortError, $isNetworkUnavailable } = error as Failure
      if (!$isAbortError) failed?.()
      if (!$isAbortError && !$isNetworkUnavailable) noteChange()
      throw withTopic(error as Error, failure)
    }
  }

  async function tap(...args: Args) {
    if (busy.value) return
    busy.value = true
    const done = await protect(() => withSpinner(() => run(...args)))
    busy.value = false
    if (!done) return
    if (success) showToast(success, { icon: 'success' })
    const rest = after?.(...args)
    noteChange()
    await rest
  }
  return Object.defineProperty(tap, 'busy', { get: () => busy.value }) as typeof tap & { readonly busy: boolean }
}
