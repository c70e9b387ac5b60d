import { ref } from 'vue'
import { confirm, protect, type Failure } from '@/core'
import { showToast } from '@/platform'
import { t } from '@/texts'
import { noteChange } from '../data/changes'
import { readPresent, type ActionBasis, type Topic } from './basis'
import { deliver, deliverRepeatedly, hasArrivedMeanwhile, isDoubtful, withTopic } from './deliver'
import { textOf } from './storedDrafts'
import { usePageWork } from './usePageWork'
import { useSpinner } from './useSpinner'

export interface ActionOptions<Args extends unknown[], State extends Args[0] | undefined> {
  basedOn?: ActionBasis<Args, State>
  /** The question that the user has to confirm before the action. A function that returns undefined asks nothing. */
  question?: string | ((...args: Args) => string | undefined | Promise<string | undefined>)
  /** The title of the question. Default: "确认" (confirm). */
  title?: string
  /** Checks whether the action was done, after a request without a response. */
  arrived?: (...args: Args) => Promise<unknown>
  /** Whether the request can be repeated without harm. Without a response it is then sent again, and `arrived` isn't needed. */
  isRepeatable?: boolean
  /** The message after the action. Default: "操作成功" (done). null shows nothing. */
  success?: string | null
  /** The text before the reason of a failure. */
  failure?: string
  /** Called after the action. The data in view reloads by itself. */
  after?: (...args: Args) => unknown
}

/** Returns a text that identifies the subject of an action. Records are identified by their id. */
const subjectOf = (args: unknown[]) => textOf(args.map(arg => (Object(arg) as { id?: unknown }).id ?? arg))

/**
 * Returns a function that sends a request when the user taps a button, and resolves with whether it succeeded. While the
 * request runs, further taps are ignored. If it fails, the user reads why.
 *
 *     const grab = useAction(grabTask, { arrived: isMine, success: '抢单成功' })      @click="grab(taskId)"
 */
export function useAction<Args extends unknown[], State extends Args[0] | undefined = Args[0]>(
  act: (...args: Args) => Promise<unknown>,
  outcome: ActionOptions<Args, State> = {},
) {
  const { basedOn, question, title, arrived, isRepeatable, success = t('feedback_module.done'), failure, after } = outcome
  const busy = ref(false)
  /** The records for which it is unknown whether the action was done. */
  const doubtful = new Set<string>()

  const withSpinner = useSpinner()
  const runOnPage = usePageWork()

  async function withPresent(args: Args, topic?: Topic) {
    if (!basedOn) return args
    const [first, ...others] = args
    const present = await readPresent({
      read: () => basedOn.read(...args),
      refuse: state => basedOn.refuse?.(first, state, args),
      tell: state => basedOn.tell?.(first, state, args),
    }, { topic, isNeeded: basedOn.isNeeded })
    return [present ?? first, ...others] as Args
  }

  async function run(args: Args, topic?: Topic) {
    const asked = typeof question === 'function' ? await question(...args) : question
    if (asked) await confirm(asked, title)
    const ask = arrived && (() => arrived(...args))
    const subject = subjectOf(args)
    try {
      const isDone = !isRepeatable && doubtful.has(subject) && await hasArrivedMeanwhile(ask)
      if (!isDone) {
        const present = await withPresent(args, topic)
        await (isRepeatable ? deliverRepeatedly(() => act(...present)) : deliver(() => act(...present), ask))
      }
      doubtful.delete(subject)
    } catch (error) {
      if (isDoubtful(error)) doubtful.add(subject)
      const { $isAbortError, $isNetworkUnavailable } = error as Failure
      if (!$isAbortError && !$isNetworkUnavailable) noteChange()
      throw withTopic(error as Error, failure)
    }
  }

  async function tap(...args: Args) {
    if (busy.value) return false
    busy.value = true
    const done = await protect(() => withSpinner(() => runOnPage(topic => run(args, topic))))
    busy.value = false
    if (!done) return false
    if (success) showToast(success, { icon: 'success' })
    const rest = after?.(...args)
    noteChange()
    await rest
    return true
  }
  return Object.defineProperty(tap, 'busy', { get: () => busy.value }) as typeof tap & { readonly busy: boolean }
}
