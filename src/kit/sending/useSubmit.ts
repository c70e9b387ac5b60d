import { onScopeDispose } from 'vue'
import {
  confirm, onSessionEnd, sessionEnded, showError, toAddress, topPage, useAppFacade, useOpenPage, userAbort,
  type Failure,
  type OpenPage,
} from '@/core'
import { isOurFault } from '@/core/errors'
import { askUser, showToast } from '@/platform'
import { t } from '@/texts'
import { noteChange } from '../data/changes'
import {
  deliver, findDeliveryState, hasArrivedMeanwhile, isDoubtful, searchLimit, UnknownDeliveryError, wait, waitUntilOnline, withTopic,
} from './deliver'
import { provideFaults, type Faults } from './formFaults'
import { formsBeingSent } from './formsBeingSent'
import { askToReturn, returnToForm } from './returnToForm'
import { createSendLog, type SendLog } from './sendLog'
import { textOf, type RecordKey, type Sent } from './storedDrafts'
import type { Draft } from './useDraft'
import { useSpinner } from './useSpinner'

export type Form<What, Reply> = FormOptions<What, Reply> & (
  /** Stores the fields of the form until it has arrived. */
  | { draft: Draft, name?: undefined }
  /** Names a form without a draft, such as one with passwords. It must be unique on its page. */
  | { draft?: undefined, name: string }
)

export interface FormOptions<What, Reply> {
  /**
   * What is wrong or missing, by the names of the fields and in their order: `FormRow` shows each text under its field until
   * it is right. A single text is about the form as a whole.
   */
  missing?: () => Faults | string | undefined | false
  /** Why the form can't be sent although its fields are right, such as something that hasn't loaded. */
  blocked?: () => string | undefined | false
  /** Asked before sending. */
  question?: string | (() => string | undefined)
  /** Uploads the photos and returns what is sent. */
  read?: () => What | Promise<What>
  send: (what: What) => Promise<Reply>
  /** Whether the form has arrived, when no answer has come: told by the state of its record, or by the ids of its photos. */
  arrived?: (what: What) => Promise<unknown>
  /**
   * Returns the keys of the user's records that equal the form, for forms that can be sent more than once. It is called
   * before sending too: only a record that wasn't there then counts as arrived.
   */
  findEqual?: (what: What) => Promise<readonly RecordKey[]>
  /** Shown after the form has arrived. Default: "操作成功". `null` shows nothing. */
  success?: string | null | ((what: What) => string)
  /** Shown before the reason of a failure. */
  failure?: string
  /** Called when the form has arrived, also after the user has left it: renews what shows the record. */
  done?: (what: What, reply?: Reply) => unknown
  /** Called when the form has arrived and is still open. Default: goes back a page. */
  leave?: () => unknown
}

interface Arrival<What, Reply> {
  what: What
  reply?: Reply
  /** Whether the user has changed the form after sending this. */
  isChanged?: boolean
}

interface OpenForm {
  page: OpenPage
  log: SendLog
  leave: () => unknown
}

/** The open forms by their names. Sending outlives its form, and may find it opened again. */
const openForms = new Map<string, OpenForm>()
/** Names of the forms that will be looked for at the back end once the phone is online again. */
const formsLookedFor = new Set<string>()
onSessionEnd(() => formsLookedFor.clear())

/** Milliseconds for which the success can be read before the page goes. */
const timeToRead = 1000

const textFor = <Args extends unknown[]>(text: string | ((...args: Args) => string), ...args: Args) =>
  typeof text === 'string' ? text : text(...args)

/**
 * Sends a form and leaves its page. The input is kept until it has arrived, nothing is sent twice, and the user
 * always learns the outcome.
 *
 *     const report = useSubmit({ draft, missing, read, send: reportFault, arrived: findReport })
 *     :loading="report.busy" @click="report.submit()"
 */
export function useSubmit<What = undefined, Reply = unknown>(form: Form<What, Reply>) {
  const { draft, missing, blocked, question, read, send, arrived, findEqual, success = t('feedback_module.done'), failure, done, leave } = form
  const { navigateBack } = useAppFacade()
  const page = useOpenPage()
  const address = toAddress(page.page, page.query)
  const withSpinner = useSpinner(null)
  /** Aborted when the session ends: the next user of the phone neither sends this form nor reads about it. */
  const sessionEnd = sessionEnded()

  const ownLog: SendLog = draft ?? createSendLog(form.name!, address, async () => findFault() ? '' : textOf(await read?.()))
  const { name } = ownLog
  const getLog = () => openForms.get(name)?.log ?? ownLog

  async function goBack() {
    await wait(timeToRead)
    navigateBack()
  }
  const ownForm: OpenForm = { page, log: ownLog, leave: leave ?? goBack }
  openForms.set(name, ownForm)
  const isOwnFormOpen = () => openForms.get(name) === ownForm
  onScopeDispose(() => { if (isOwnFormOpen()) openForms.delete(name) })

  const shownFaults = provideFaults(() => {
    const found = missing?.()
    return typeof found === 'object' ? found : {}
  })

  /** Returns the first fault in the order of the form. */
  function findFault() {
    const found = missing?.()
    const faults = shownFaults.withOwn(typeof found === 'object' ? found : { '': found })
    for (const [field, text] of Object.entries(faults)) if (text) return { field, text }
  }

  async function submit() {
    if (formsBeingSent.has(name)) return
    const fault = findFault()
    if (fault && shownFaults.show(fault.field)) return
    const reason = fault?.text || blocked?.()
    if (reason) return showToast(reason)
    await runAndTell(() => withSpinner(sendOnce))
  }

  /** Runs what ends with the arrival of the form, and tells the user its outcome. */
  async function runAndTell(work: () => Promise<Arrival<What, Reply>>) {
    formsBeingSent.add(name)
    const arrival = await work().catch(error => {
      if (!sessionEnd.aborted) void tellFailure(withTopic(error, failure))
    })
    if (arrival) await tellSuccess(arrival)
    formsBeingSent.delete(name)
  }

  // Sending

  async function sendOnce(): Promise<Arrival<What, Reply>> {
    const asked = typeof question === 'function' ? question() : question
    if (asked) await confirm(asked)
    await getLog().markSending(!!arrived || !!findEqual)
    const what = await read?.() as What
    if (sessionEnd.aborted) throw userAbort()
    const earlier = await findEarlierArrival()
    return earlier ? toArrival(earlier) : transmit(what)
  }

  /** Returns what has arrived of earlier tries without an answer. */
  async function findEarlierArrival() {
    const { sent } = getLog()
    // The user is asked about the tries that can't be found: one question is enough
    const tries = sent.filter((one, place) => finderOf(one) || place === sent.length - 1)
    for (const one of tries) if (await hasArrivedMeanwhile(finderOf(one))) return one
  }

  async function transmit(what: What): Promise<Arrival<What, Reply>> {
    const sent: Sent = { what, equalBefore: await findEqualBefore(what), form: await getLog().text() }
    await getLog().addSent(sent)
    try {
      return { what, reply: await deliver(() => send(what), finderOf(sent)) }
    } catch (error) {
      if (!isDoubtful(error)) await getLog().dropSent(sent)
      throw error
    }
  }

  /** Returns the records that equal the form before it is sent. Without a connection nothing is sent. */
  async function findEqualBefore(what: What) {
    // Photos that were uploaded with this form are in no earlier record
    if (!findEqual || draft?.hasNewFiles()) return []
    const search = findEqual(what).catch(error => {
      const { $isNetworkUnavailable, $noSession, $isSessionInvalidated } = error as Failure
      if ($isNetworkUnavailable || $noSession || $isSessionInvalidated) throw error
      if (isOurFault(error)) console.error('[submit]', error)
      return undefined
    })
    return Promise.race([search, wait(searchLimit).then(() => undefined)])
  }

  /** Returns how to find out whether a try has arrived, or undefined if the back end can't tell. */
  function finderOf({ what, equalBefore }: Sent) {
    if (!arrived && (!findEqual || !equalBefore)) return undefined
    return async () => {
      if (await arrived?.(what as What)) return true
      const equal = equalBefore && await findEqual?.(what as What)
      return equal?.some(key => !equalBefore!.includes(key))
    }
  }

  const toArrival = async ({ what, form }: Sent): Promise<Arrival<What, Reply>> =>
    ({ what: what as What, isChanged: form !== await getLog().text() })

  // Telling the outcome

  async function tellSuccess({ what, reply, isChanged }: Arrival<What, Reply>) {
    getLog().finish(isChanged)
    if (isChanged) void askUser({ text: t('sending_module.arrivedUnchanged'), yes: t('dialog.confirm') })
    else if (success) showToast(textFor(success, what), { icon: 'success' })
    void done?.(what, reply)
    await openForms.get(name)?.leave()
    noteChange()
  }

  async function tellFailure(error: Error) {
    const { $isAbortError, $isNetworkUnavailable } = error as Failure
    if (isOurFault(error)) console.error('[submit]', error)

    const canStillArrive = isOutcomeUnknown(error)
    if (canStillArrive) void lookAgain()
    else if (!$isAbortError && !$isNetworkUnavailable) noteChange()

    const isFormOnTop = openForms.get(name)?.page === topPage.value
    if (isFormOnTop || $isAbortError) {
      showError(error)
      if (!canStillArrive) await getLog().settle()
    } else await offerReturn(error, canStillArrive)
  }

  /** Whether something sent may still arrive. Declining a question leaves the outcome of earlier tries open. */
  function isOutcomeUnknown(error: Error) {
    const isAnyFindable = getLog().sent.some(finderOf)
    if (error instanceof UnknownDeliveryError) return isAnyFindable
    return !!(error as Failure).$isAbortError && getLog().isAwaited && isAnyFindable
  }

  /** Tells a failure on another page than that of the form. */
  async function offerReturn(error: Error, canStillArrive: boolean) {
    const returns = await askToReturn(address, error.message)
    if (!canStillArrive) await (returns ? getLog().settle() : getLog().leave())
    if (returns) returnToForm({ address, form: ownLog.form, subject: ownLog.subject })
  }

  // Looking for what was sent

  /** Returns what has arrived of all tries, `false` if nothing has, `undefined` while that can't be told. */
  async function findArrived(): Promise<Sent | false | undefined> {
    for (const sent of getLog().sent.filter(finderOf)) {
      const deliveryState = await findDeliveryState(finderOf(sent))
      if (deliveryState !== 'missing') return deliveryState === 'arrived' ? sent : undefined
    }
    return false
  }

  const tellWhether = (find: () => Promise<Sent | false | undefined>) => runAndTell(async () => {
    const found = await find()
    if (found) return toArrival(found)
    throw found === undefined ? new UnknownDeliveryError() : new Error(failure ? '' : t('sending_module.notSent'))
  })

  /** Looks for the form each time the phone may be online again, until the outcome is known. */
  async function lookAgain() {
    if (formsLookedFor.has(name)) return
    formsLookedFor.add(name)
    const isStillOpen = () => !sessionEnd.aborted && !formsBeingSent.has(name) && getLog().isAwaited
    let found: Sent | false | undefined
    do {
      await waitUntilOnline()
      if (isStillOpen()) found = await findArrived().catch(() => undefined)
    } while (isStillOpen() && found === undefined)
    if (sessionEnd.aborted) return
    formsLookedFor.delete(name)
    if (isStillOpen()) await tellWhether(async () => found)
  }

  // The app or the session may have ended before the user learned the outcome
  void ownLog.opened.then(() => {
    if (ownLog.isAwaited && !formsBeingSent.has(name) && isOwnFormOpen()) return tellWhether(findArrived)
  })

  return {
    /** Whether the form is being sent. Stays true after the success until the page has gone. */
    get busy() { return formsBeingSent.has(name) },
    submit,
  }
}
