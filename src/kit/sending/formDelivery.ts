import { confirm, type Failure } from '@/core'
import { isOurFault } from '@/core/errors'
import { t } from '@/texts'
import { deliver, findDeliveryState, isDoubtful, searchLimit, UnknownDeliveryError, wait } from './deliver'
import type { Form } from './form'
import type { SendLog } from './sendLog'
import type { Sent } from './storedDrafts'

export interface Arrival<What, Reply> {
  what: What
  reply?: Reply
  /** Whether the user has changed the form after sending `what`. */
  isChanged?: boolean
  /** Whether the user was told before that the outcome is unknown. */
  isLate?: boolean
}

/**
 * Sends the content of a form, and finds out which of the earlier attempts have arrived. `getLog` returns the log of
 * these attempts. The latest is searched first, since a list that leaves out fields can't tell it from earlier ones.
 */
export function createFormDelivery<What, Reply>(
  { send, arrived, findEqual, isInterim }: Pick<Form<What, Reply>, 'send' | 'arrived' | 'findEqual' | 'isInterim'>,
  getLog: () => SendLog,
) {
  /** Returns an earlier attempt that has arrived although its response was lost, if there is one. */
  async function findEarlierArrival() {
    const { sent } = getLog()
    // Earlier attempts without a search are left out, since the user has already agreed to repeat them.
    const attempts = sent.filter((attempt, place) => finderOf(attempt) || place === sent.length - 1).reverse()
    let isAnyUntold = false
    for (const attempt of attempts) {
      const deliveryState = await findDeliveryState(finderOf(attempt))
      if (deliveryState === 'arrived') return attempt
      if (deliveryState === 'unreached') throw new UnknownDeliveryError()
      if (deliveryState === 'untold') isAnyUntold = true
    }
    // The user gets a single question, however many attempts there were.
    if (isAnyUntold) await confirm(t('sending_module.askAgain'))
  }

  async function transmit(what: What): Promise<Arrival<What, Reply>> {
    const sent: Sent = { what, equalBefore: await findEqualBefore(what), form: await getLog().text(), isInterim: isInterim?.(what) }
    await getLog().addSent(sent)
    try {
      return { what, reply: await deliver(() => send(what), finderOf(sent)) }
    } catch (error) {
      if (!isDoubtful(error)) await getLog().dropSent(sent)
      throw error
    }
  }

  /** Returns the records that equal the form before it is sent. Rejects without a connection, so that nothing is sent. */
  async function findEqualBefore(what: What) {
    if (!findEqual) return []
    const search = findEqual(what).catch(error => {
      const { $isNetworkUnavailable, $noSession, $isSessionInvalidated } = error as Failure
      if ($isNetworkUnavailable || $noSession || $isSessionInvalidated) throw error
      if (isOurFault(error)) console.error('[submit]', error)
      return undefined
    })
    return Promise.race([search, wait(searchLimit).then(() => undefined)])
  }

  /** Returns a function that finds out whether an attempt has arrived, or undefined if the back end can't tell. */
  function finderOf({ what, equalBefore }: Sent) {
    if (!arrived && (!findEqual || !equalBefore)) return undefined
    return async () => {
      if (await arrived?.(what as What)) return true
      const equal = equalBefore && await findEqual?.(what as What, equalBefore)
      return equal?.some(key => !equalBefore!.includes(key))
    }
  }

  const toArrival = async ({ what, form }: Sent): Promise<Arrival<What, Reply>> =>
    ({ what: what as What, isChanged: form !== await getLog().text() })

  /** Returns an attempt that has arrived, `false` if none has, or `undefined` if that isn't known yet. */
  async function findArrived(inBackground?: boolean): Promise<Sent | false | undefined> {
    for (const sent of getLog().sent.filter(finderOf).reverse()) {
      const deliveryState = await findDeliveryState(finderOf(sent), { inBackground })
      if (deliveryState !== 'missing') return deliveryState === 'arrived' ? sent : undefined
    }
    return false
  }

  return {
    transmit,
    toArrival,
    findEarlierArrival,
    findArrived,
    /** Whether the back end can tell if any of the attempts has arrived. */
    isAnyFindable: () => getLog().sent.some(finderOf),
  }
}
