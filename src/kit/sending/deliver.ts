import { effectScope, watch } from 'vue'
import { confirm, type Failure } from '@/core'
import { isOurFault } from '@/core/errors'
import { online } from '@/platform'
import { field, t } from '@/texts'

/** Milliseconds for which a user waits for the search for a sent record, and the pause between two requests of this search. */
export const searchLimit = 5000
export const searchPause = 1000

export const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))

/**
 * The outcome of a search for a sent record. `unreached`: the phone is offline, a later search can succeed. `untold`:
 * the back end can't tell.
 */
type DeliveryState = 'arrived' | 'missing' | 'unreached' | 'untold'

interface Search {
  /** Whether `ask` sends the request again. Its refusal is then the outcome. */
  isSentAgain?: boolean
  /** Whether the user doesn't wait for the search. A slow response then still counts. */
  inBackground?: boolean
}

/**
 * Finds out whether a request without a response has arrived. The back end may still be working on it, so its record
 * counts as missing only after two searches.
 */
export async function findDeliveryState(ask?: () => Promise<unknown>, { isSentAgain, inBackground }: Search = {}): Promise<DeliveryState> {
  if (!ask) return 'untold'
  let isOver = false
  const look = async (): Promise<DeliveryState> => {
    for (let misses = 0; inBackground || !isOver; await wait(searchPause)) {
      try {
        if (await ask()) return 'arrived'
        if (++misses === 2) return 'missing'
      } catch (error) {
        const { $isNetworkUnavailable, $noSession, $isSessionInvalidated } = error as Failure
        if ($noSession || $isSessionInvalidated) throw error
        if (isOurFault(error)) console.error('[sending]', error)
        if (!$isNetworkUnavailable && isSentAgain) throw error
        if (!$isNetworkUnavailable) return 'untold'
        if (isOver || !online.value) return 'unreached'
      }
    }
    return 'unreached'
  }
  const end = wait(searchLimit).then((): DeliveryState => { isOver = true; return 'unreached' })
  return inBackground ? look() : Promise.race([look(), end])
}

/** The error of a request that may or may not have arrived. */
export class UnknownDeliveryError extends Error {
  constructor() {
    super(t('sending_module.unknown'))
  }
}

/** Whether a request may have arrived or may still arrive. Before it is sent again, its record has to be looked for. */
export const isDoubtful = (error: unknown) => error instanceof UnknownDeliveryError || !!(error as Failure).$mayHaveArrived

/** Adds to an error without a reason that nothing was sent. Otherwise the user would read only "未知错误" (unknown error). */
const withOutcome = (error: unknown) => [t('request_module.unknownError'), t('request_module.badReply')].includes((error as Error).message)
  ? Object.assign(error as Error, { message: t('sending_module.notSentForUnknownReason') })
  : error

/** Sends a request. If no response comes, it checks whether the request has arrived, and rejects if it hasn't. */
export async function deliver<Reply>(send: () => Promise<Reply>, arrived?: () => Promise<unknown>): Promise<Reply | undefined> {
  try {
    return await send()
  } catch (error) {
    const { $mayHaveArrived, $isSessionInvalidated } = error as Failure
    if (!$mayHaveArrived || $isSessionInvalidated) throw withOutcome(error)
    const deliveryState = await findDeliveryState(arrived)
    if (deliveryState === 'missing') throw withOutcome(error)
    if (deliveryState !== 'arrived') throw new UnknownDeliveryError()
  }
}

/**
 * Like `deliver`, for requests that can be repeated without harm. Without a response the request is sent again, and
 * the second response counts.
 */
export async function deliverRepeatedly(send: () => Promise<unknown>) {
  try {
    await send()
  } catch (error) {
    const { $mayHaveArrived, $isSessionInvalidated } = error as Failure
    if (!$mayHaveArrived || $isSessionInvalidated) throw withOutcome(error)
    if (await findDeliveryState(() => send().then(() => true), { isSentAgain: true }) !== 'arrived') throw new UnknownDeliveryError()
  }
}

/** Whether an earlier request without a response has arrived by now. If the back end can't tell, the user is asked. */
export async function hasArrivedMeanwhile(arrived?: () => Promise<unknown>): Promise<boolean> {
  const deliveryState = await findDeliveryState(arrived)
  if (deliveryState === 'unreached') throw new UnknownDeliveryError()
  if (deliveryState === 'untold') await confirm(t('sending_module.askAgain'))
  return deliveryState === 'arrived'
}

/** Puts a topic before the message of an error: "抢单失败" (grabbing failed) gives "抢单失败：12号机台已被王强抢走". */
export function withTopic(error: Error, topic: string | undefined) {
  if (!topic || error instanceof UnknownDeliveryError) return error
  return Object.assign(error, { message: error.message ? field(topic, error.message) : topic })
}

/** The longest wait in milliseconds. Many phones don't notice that they are offline, so `online` may never change. */
const longestOfflineWait = 20_000

/** Resolves when the phone is back online, at the latest after `longestOfflineWait`. */
export const waitUntilOnline = () => new Promise<void>(resolve => {
  const scope = effectScope(true)
  const end = () => {
    clearTimeout(timer)
    scope.stop()
    resolve()
  }
  const timer = setTimeout(end, longestOfflineWait)
  scope.run(() => watch(online, isBack => { if (isBack) end() }))
})
