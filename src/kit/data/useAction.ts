import { useAppFacade } from '@/core'

interface Outcome<Args extends unknown[]> {
  /** Asked before. */
  question?: string
  /** Told after, in place of "操作成功"; null tells nothing. */
  success?: string | null
  after?: (...args: Args) => unknown
}

/**
 * Makes a request that changes something into what a tap does: once at a time, with the server's reason when it is refused.
 *
 *     const grab = useAction(grabTask, { success: '抢单成功', after: tasks.reload })      @click="grab(task.taskId)"
 */
export function useAction<Args extends unknown[]>(act: (...args: Args) => Promise<unknown>, { question = '', success, after }: Outcome<Args> = {}) {
  const { protectOp } = useAppFacade()
  let running = false

  return async (...args: Args) => {
    if (running) return
    running = true
    const done = await protectOp(question, () => act(...args), success)
    running = false
    if (done) await after?.(...args)
  }
}
