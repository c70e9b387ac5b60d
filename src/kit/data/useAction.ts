import { useAppFacade } from '@/core'
import { field } from '@/texts'

interface Outcome<Args extends unknown[]> {
  /** Asked before. */
  question?: string | ((...args: Args) => string)
  /** Told after, in place of "操作成功"; null tells nothing. */
  success?: string | null
  /** What hasn't been done, told before the reason. */
  failure?: string
  after?: (...args: Args) => unknown
  /** When it has failed: what the user saw may be out of date, or it was done and only the answer got lost. */
  failed?: () => unknown
}

/**
 * Makes a request that changes something into what a tap does: once at a time, with the server's reason when it is refused.
 *
 *     const grab = useAction(grabTask, { success: '抢单成功', after: tasks.reload })      @click="grab(task.taskId)"
 */
export function useAction<Args extends unknown[]>(act: (...args: Args) => Promise<unknown>, { question = '', success, failure, after, failed }: Outcome<Args> = {}) {
  const { protectOp } = useAppFacade()
  let running = false

  return async (...args: Args) => {
    if (running) return
    running = true
    const done = await protectOp(typeof question === 'string' ? question : question(...args), () => act(...args).catch(error => {
      failed?.()
      throw withTopic(error, failure)
    }), success)
    running = false
    if (done) await after?.(...args)
  }
}

/** "抢单失败：12号机台已被王强抢走" */
export const withTopic = (error: Error, topic: string | undefined) =>
  topic ? Object.assign(error, { message: error.message ? field(topic, error.message) : topic }) : error
