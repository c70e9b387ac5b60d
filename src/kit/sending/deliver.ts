import { effectScope, watch } from 'vue'
import { confirm, type Failure } from '@/core'
import { isOurFault } from '@/core/errors'
import { online } from '@/platform'
import { field, t } from '@/texts'

/** Milliseconds in which it has to be found out whether something has arrived; who waits longer wonders. */
const patience = 5000
const pause = 1000

export const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))

/** "unreached" may change, "untold" won't: the back end doesn't say. */
type Fate = 'arrived' | 'missing' | 'unreached' | 'untold'

/** Whether the back end has what got no answer. It may still be at work on it: only two misses count. */
export async function findOut(ask?: () => Promise<unknown>): Promise<Fate> {
  if (!ask) return 'untold'
  let isOver = false
  const look = async (): Promise<Fate> => {
    for (let misses = 0; !isOver; await wait(pause)) {
      try {
        if (await ask()) return 'arrived'
        if (++misses === 2) return 'missing'
      } catch (error) {
        const { $isNetworkUnavailable, $noSession, $isSessionInvalidated } = error as Failure
        if ($noSession || $isSessionInvalidated) throw error
        if (isOurFault(error)) console.error('[sending]', error)
        if (!$isNetworkUnavailable) return 'untold'
        if (!online.value) return 'unreached'
      }
    }
    return 'unreached'
  }
  const end = wait(patience).then((): Fate => { isOver = true; return 'unreached' })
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
    const fate = await findOut(arrived)
    if (fate === 'missing') throw error
    if (fate !== 'arrived') throw new UnknownFate()
  }
}

/**
 * Right before something is sent again of which nobody knew whether it had arrived: whether it has by now. Where nothing
 * tells, the user decides.
 */
export async function hasArrivedMeanwhile(arrived?: () => Promise<unknown>): Promise<boolean> {
  const fate = await findOut(arrived)
  if (fate === 'unreached') throw new UnknownFate()
  if (fate === 'untold') await confirm(t('sending_module.askAgain'))
  return fate === 'arrived'
}

/** "抢单失败：12号机台已被王强抢走" */
export const withTopic = (error: Error, topic: string | undefined) =>
  topic && !(error instanceof UnknownFate) ? Object.assign(error, { message: error.message ? field(topic, error.message) : topic }) : error

const tryEvery = 20_000

/** Resolves when the phone is back online, or after a while: many don't notice that they are out of reach. */
export const reach = () => new Promise<void>(resolve => {
  const scope = effectScope(true)
  const end = () => {
    clearTimeout(timer)
    scope.stop()
    resolve()
  }
  const timer = setTimeout(end, tryEvery)
  scope.run(() => watch(online, isBack => { if (isBack) end() }))
})
