import { confirm, type Failure } from '@/core'
import { online } from '@/platform'
import { field, t } from '@/texts'

/** Milliseconds in which it has to be found out whether something has arrived; who waits longer wonders. */
const patience = 5000
const pause = 1000

export const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))

/**
 * Whether the back end has what got no answer. It may still be at work on it: only two misses count. Nothing when it
 * can't be reached; what else fails is thrown.
 */
export async function hasArrived(ask: () => Promise<unknown>): Promise<boolean | undefined> {
  let isOver = false
  const look = async () => {
    for (let misses = 0; !isOver; await wait(pause)) {
      try {
        if (await ask()) return true
        if (++misses === 2) return false
      } catch (error) {
        if (!(error as Failure).$isNetworkUnavailable) throw error
        if (!online.value) return undefined
      }
    }
  }
  const end = wait(patience).then(() => { isOver = true; return undefined })
  return Promise.race([look(), end])
}

/** Nobody can say yet whether it was done. */
export class UnknownFate extends Error {
  constructor() {
    super(t('sending_module.unknown'))
  }
}

/** It wasn't found, but may still arrive: before it is sent again it is looked for once more. */
export const isDoubtful = (error: unknown) => error instanceof UnknownFate || !!(error as Failure).$mayHaveArrived

/**
 * Sends something, and finds out what became of it when no answer comes: resolves when it has arrived, rejects with the
 * reason why not. Only the back end's own yes or no counts.
 */
export async function deliver<Reply>(send: () => Promise<Reply>, arrived?: () => Promise<unknown>): Promise<Reply | undefined> {
  try {
    return await send()
  } catch (error) {
    const { $mayHaveArrived, $isSessionInvalidated } = error as Failure
    if (!$mayHaveArrived || $isSessionInvalidated) throw error
    const found = arrived && await hasArrived(arrived).catch(() => undefined)
    if (found === undefined) throw new UnknownFate()
    if (!found) throw error
  }
}

/**
 * Right before something is sent again of which nobody knew whether it had arrived: whether it has by now. Where nothing
 * tells, the user decides.
 */
export async function hasArrivedMeanwhile(arrived?: () => Promise<unknown>): Promise<boolean> {
  const found = arrived ? await hasArrived(arrived).catch(() => 'untold') : 'untold'
  if (found === undefined) throw new UnknownFate()
  if (typeof found === 'boolean') return found
  await confirm(t('sending_module.askAgain'))
  return false
}

/** "抢单失败：12号机台已被王强抢走" */
export const withTopic = (error: Error, topic: string | undefined) =>
  topic && !(error instanceof UnknownFate) ? Object.assign(error, { message: error.message ? field(topic, error.message) : topic }) : error
