import { onScopeDispose } from 'vue'
import {
  confirm, onSessionEnd, sessionEnded, showError, toAddress, topPage, useAppFacade, useOpenPage, userAbort,
  type Failure,
  type OpenPage,
} from '@/core'
import { isOurFault } from '@/core/errors'
import { askUser, now, showToast } from '@/platform'
import { t } from '@/texts'
import { noteChange } from '../data/changes'
import { deliver, findOut, hasArrivedMeanwhile, isDoubtful, reach, UnknownFate, wait, withTopic } from './deliver'
import { textOf, type Sent } from './kept'
import { askToReturn, leadBack } from './leadBack'
import { createLedger, type Ledger } from './ledger'
import { underWay } from './underWay'
import type { Draft } from './useDraft'
import { useWheel } from './wheel'

export interface Form<What, Reply> {
  /** Keeps what the form holds. Only passwords and codes go without. */
  draft?: Draft
  /** The first thing that is wrong or missing, in the order of the form. */
  missing?: () => string | undefined | false
  /** Asked before it is sent. */
  question?: string | (() => string)
  /** Stores the photos, and gives what is sent. */
  read?: () => What | Promise<What>
  send: (what: What) => Promise<Reply>
  /** Whether the back end has it, when no answer has come: looked up by what was sent, and when. */
  arrived?: (what: What, at: Date) => Promise<unknown>
  /** Told after, in place of "操作成功"; null tells nothing. */
  success?: string | null | ((what: What) => string)
  /** Told before the reason why it wasn't sent. */
  failure?: string
  /** Once it has arrived, wherever the user is by then: renews what shows it. */
  done?: (what: What, reply?: Reply) => unknown
  /** Where the form still stands then: in place of going back a page. A sheet closes, one that stays open empties itself. */
  leave?: () => unknown
}

interface Arrival<What, Reply> {
  what: What
  reply?: Reply
  /** The form was changed after this had been sent. */
  isChanged?: boolean
}

/** The forms that stand open, by their names: what has been sent outlives its form, and may find it opened again. */
const open = new Map<string, { page: OpenPage, ledger: Ledger, leave: () => unknown }>()
const lookedFor = new Set<string>()
onSessionEnd(() => lookedFor.clear())

const timeToRead = 1000

const textFor = <Args extends unknown[]>(text: string | ((...args: Args) => string), ...args: Args) =>
  typeof text === 'string' ? text : text(...args)

/**
 * Sends a form and leaves its page. What was typed stays until it has arrived, nothing is sent twice, and nobody goes on
 * believing that it was sent.
 *
 *     const report = useSubmit({ draft, missing, read, send: reportFault, arrived: findReport })
 * :loading="report.busy" @click="report.submit()"
 */
export function useSubmit<What = undefined, Reply = unknown>(form: Form<What, Reply>) {
  const { draft, missing, question, read, send, arrived, success = t('feedback_module.done'), failure, done, leave } = form
  const { navigateBack } = useAppFacade()
  const page = useOpenPage()
  const address = toAddress(page.page, page.query)
  const name = draft?.name ?? `${address} ${failure ?? (question ? textFor(question) : '')}`
  const wheel = useWheel(null)
  /** The next user of the phone neither sends what this one has begun, nor reads of it. */
  const ended = sessionEnded()

  const own: Ledger = draft ?? createLedger(name, address, async () => missing?.() || textOf(await read?.()))
  const ledger = () => open.get(name)?.ledger ?? own

  async function goBack() {
    await wait(timeToRead)
    navigateBack()
  }
  const stand = { page, ledger: own, leave: leave ?? goBack }
  open.set(name, stand)
  onScopeDispose(() => { if (open.get(name) === stand) open.delete(name) })

  const finding = ({ what, at }: Sent) => arrived && (() => arrived(what as What, at))
  const foundAs = async ({ what, form }: Sent): Promise<Arrival<What, Reply>> =>
    ({ what: what as What, isChanged: form !== await ledger().text() })

  async function submit() {
    if (underWay.has(name)) return
    const reason = missing?.()
    if (reason) return showToast(reason)
    await settle(() => wheel(sendOnce))
  }

  async function sendOnce(): Promise<Arrival<What, Reply>> {
    if (question) await confirm(textFor(question))
    await ledger().note({ awaited: true, findable: !!arrived })
    const what = await read?.() as What
    if (ended.aborted) throw userAbort()
    // where nothing tells, one question is enough
    for (const earlier of arrived ? ledger().sent : ledger().sent.slice(-1))
      if (await hasArrivedMeanwhile(finding(earlier))) return foundAs(earlier)

    const sent: Sent = { what, at: now(), form: await ledger().text() }
    await ledger().note({ sent: [...ledger().sent, sent] })
    try {
      return { what, reply: await deliver(() => send(what), finding(sent)) }
    } catch (error) {
      if (!isDoubtful(error)) await ledger().note({ sent: ledger().sent.filter(({ at }) => at.getTime() !== sent.at.getTime()) })
      throw error
    }
  }

  async function settle(work: () => Promise<Arrival<What, Reply>>) {
    underWay.add(name)
    const arrival = await work().catch(error => { if (!ended.aborted) void tellFailure(withTopic(error, failure)) })
    if (arrival) await tellSuccess(arrival)
    underWay.delete(name)
  }

  async function tellSuccess({ what, reply, isChanged }: Arrival<What, Reply>) {
    if (isChanged) {
      ledger().leave()
      void askUser({ text: t('sending_module.arrivedUnchanged'), yes: t('dialog.confirm') })
    } else {
      ledger().finish()
      if (success) showToast(textFor(success, what), { icon: 'success' })
    }
    void done?.(what, reply)
    await open.get(name)?.leave()
    noteChange()
  }

  async function tellFailure(error: Error) {
    const { $isAbortError, $isNetworkUnavailable } = error as Failure
    if (isOurFault(error)) console.error('[submit]', error)
    // a no to the question tells nothing of what was sent before
    const isUnknown = !!arrived && (error instanceof UnknownFate || (!!$isAbortError && ledger().awaited && ledger().sent.length > 0))
    const isThere = open.get(name)?.page === topPage.value

    if (isUnknown) void lookAgain()
    else if (!$isAbortError && !$isNetworkUnavailable) noteChange()
    if (isThere || $isAbortError) {
      showError(error)
      if (!isUnknown) await ledger().note({ awaited: false })
    } else if (await askToReturn(address, error.message)) {
      await ledger().note({ awaited: isUnknown })
      leadBack({ address, name })
    } else if (!isUnknown) ledger().leave()
  }

  /** What has arrived of all that was sent; nothing when that can't be told yet. */
  async function look(): Promise<Sent | false | undefined> {
    for (const sent of ledger().sent) {
      const fate = await findOut(finding(sent))
      if (fate !== 'missing') return fate === 'arrived' ? sent : undefined
    }
    return false
  }

  const settleAs = (look: () => Promise<Sent | false | undefined>) => settle(async () => {
    const found = await look()
    if (found) return foundAs(found)
    throw found === undefined ? new UnknownFate() : new Error(failure ? '' : t('sending_module.notSent'))
  })

  async function lookAgain() {
    if (!arrived || lookedFor.has(name)) return
    lookedFor.add(name)
    let found: Sent | false | undefined
    do await reach()
    while (!ended.aborted && !underWay.has(name) && ledger().awaited && (found = await look().catch(() => undefined)) === undefined)
    if (ended.aborted) return
    lookedFor.delete(name)
    if (!underWay.has(name) && ledger().awaited) await settleAs(async () => found)
  }

  // the app was ended, or the session, before he knew what had become of it
  void own.opened.then(() => {
    if (own.awaited && !underWay.has(name) && open.get(name) === stand) return settleAs(look)
  })

  return {
    /** Also after the success, until the page has gone. */
    get busy() { return underWay.has(name) },
    submit,
  }
}
