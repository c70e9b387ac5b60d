import { onScopeDispose } from 'vue'
import {
  confirm, isOpen, onSessionEnd, sessionEnded, showError, titleOf, toAddress, topPage, useAppFacade, useOpenPage, userAbort,
  type Failure,
  type OpenPage,
} from '@/core'
import { isOurFault } from '@/core/errors'
import { askUser, showToast } from '@/platform'
import { t } from '@/texts'
import { noteChange } from '../data/changes'
import { getSeen, keepSeen, LookFirstError, readPresent, withOwnValues } from './basis'
import { UnknownDeliveryError, wait, waitUntilOnline, withTopic } from './deliver'
import type { Form, FormOptions } from './form'
import { createFormDelivery, type Arrival } from './formDelivery'
import { provideFaults } from './formFaults'
import { formsBeingSent } from './formsBeingSent'
import { askToReturn, returnToForm } from './returnToForm'
import { createSendLog, type SendLog } from './sendLog'
import { textOf, type Sent } from './storedDrafts'
import { usePageWork } from './usePageWork'
import { useSpinner } from './useSpinner'

interface OpenForm {
  page: OpenPage
  log: SendLog
  /** Whether the success message is shown for a while before `leave`. */
  waits: boolean
  leave: (what: unknown) => unknown
}

/** The open forms by their names. Sending goes on after a form has closed, and the user may open the form again meanwhile. */
const openForms = new Map<string, OpenForm>()
/** The running searches for forms that may have arrived, by the names of the forms. */
const searches = new Map<string, Promise<unknown>>()
onSessionEnd(() => searches.clear())

/** Milliseconds for which the success message is shown before the page closes. */
const timeToRead = 1000

const textFor = <Args extends unknown[]>(text: string | ((...args: Args) => string), ...args: Args) =>
  typeof text === 'string' ? text : text(...args)

/**
 * Sends a form and leaves its page. The input is kept until it has arrived, nothing is sent twice, and the user
 * always learns whether the form was sent.
 *
 *     const report = useSubmit({ draft, missing, read, send: reportFault, arrived: findReport })
 *     :loading="report.busy" @click="report.submit()"
 */
export function useSubmit<What = undefined, Reply = unknown, State = unknown>(form: Form<What, Reply, State>) {
  const { draft, basedOn, missing, blocked, question, title, read, arrived, findEqual, success = t('feedback_module.done'), failure } = form
  const { done, showsResult, leave, isInterim } = form
  const { navigateBack } = useAppFacade()
  const page = useOpenPage()
  const address = toAddress(page.page, page.query)
  const withSpinner = useSpinner(null)
  const runOnPage = usePageWork()
  /** Aborted when the session ends, so that the next user of the phone neither sends this form nor reads about it. */
  const sessionEnd = sessionEnded()

  draft?.keepBasis(basedOn && (kept => keepSeen(basedOn, kept as State)))
  const ownLog: SendLog = draft ?? createSendLog(form.name!, address, async () => faults.findFirst() ? '' : textOf(await read?.()))
  const { name } = ownLog
  const getLog = () => openForms.get(name)?.log ?? ownLog
  const delivery = createFormDelivery(form, getLog)

  const ownForm: OpenForm = { page, log: ownLog, waits: !leave, leave: what => leave ? leave(what as What) : navigateBack() }
  openForms.set(name, ownForm)
  const isOwnFormOpen = () => openForms.get(name) === ownForm
  const findOpenForm = () => {
    const form = openForms.get(name)
    return form && isOpen(form.page) ? form : undefined
  }
  onScopeDispose(() => { if (isOwnFormOpen()) openForms.delete(name) })

  const faults = useFormFaults(missing)

  async function submit() {
    if (formsBeingSent.has(name)) return
    const fault = faults.findFirst()
    if (fault && faults.show(fault.field)) return
    const reason = fault?.text || blocked?.()
    if (reason) {
      if (isInterim) noteChange() // A colleague may have filled in what is missing. The page then shows it.
      return showToast(reason)
    }
    await runAndTell(() => withSpinner(() => runOnPage(sendOnce)))
  }

  /**
   * Waits until the form has arrived or has failed. Then it tells the user, and does what has to follow a form that
   * has arrived.
   */
  async function runAndTell(work: () => Promise<Arrival<What, Reply>>) {
    searches.delete(name) // Ends a running search, since the user is now told the outcome of this attempt.
    formsBeingSent.add(name)
    const arrival = await work().catch(error => {
      if (!sessionEnd.aborted) void tellFailure(withTopic(error, failure))
    })
    try {
      if (arrival) await tellSuccess(arrival)
    } finally {
      formsBeingSent.delete(name)
    }
  }

  async function sendOnce(): Promise<Arrival<What, Reply>> {
    const asked = typeof question === 'function' ? await question() : question
    if (sessionEnd.aborted) throw userAbort()
    if (asked) await confirm(asked, title?.())
    const seen = basedOn && getSeen(basedOn, draft.basis as State)
    // The content is read at once, since a sheet loses its fields when the user closes it.
    const [, what] = await Promise.all([getLog().markSending(!!arrived || !!findEqual), read?.() as What])
    if (sessionEnd.aborted) throw userAbort()
    const textSent = draft?.text()
    const earlier = await delivery.findEarlierArrival()
    if (earlier) return delivery.toArrival(earlier)
    const arrival = await delivery.transmit(await putOnPresent(what, seen as State))
    // An open form deals with later changes itself.
    return { ...arrival, isChanged: !findOpenForm() && draft?.text() !== textSent }
  }

  /** Tells the user what colleagues have changed since the user saw the data, and puts the form on top of it. */
  async function putOnPresent(what: What, seen: State) {
    if (!basedOn) return what
    const before = (present: State) => withOwnValues(seen, present, draft.ownValues)
    const present = await readPresent({
      read: () => basedOn.read(what),
      refuse: state => basedOn.refuse?.(before(state), state, what),
      tell: state => basedOn.tell?.(before(state), state, what),
    }, { topic: () => isFormOnTop() ? undefined : getTitle(), isNeeded: !!basedOn.merge })
    if (isInterim?.(what)) draft.noteOwnValues(basedOn.valuesOf?.(what))
    return present && basedOn.merge ? basedOn.merge(before(present), present, what) : what
  }

  async function tellSuccess({ what, reply, isChanged, isLate }: Arrival<What, Reply>) {
    const goesOn = !!isInterim?.(what)
    if (goesOn) getLog().goOn(isChanged)
    else {
      getLog().finish(isChanged)
      faults.hide()
    }
    if (isChanged && !goesOn) void askUser({ text: t('sending_module.arrivedUnchanged'), yes: t('dialog.confirm') })
    else if (success && isLate && !isFormOnTop()) void askUser({ title: getTitle(), text: textFor(success, what), yes: t('dialog.confirm') })
    else if (success) showToast(textFor(success, what), { icon: 'success' })
    void done?.(what, reply)
    if (isChanged && goesOn) return noteChange() // The user is still typing, so the form stays open.
    const open = findOpenForm()
    if (open?.waits) await wait(timeToRead)
    // Noted just before the page below appears, so that its data reloads once: for the change and the return.
    if (!showsResult) noteChange()
    await open?.leave(what)
  }

  async function tellFailure(error: Error) {
    const { $isAbortError, $isNetworkUnavailable } = error as Failure
    if (isOurFault(error)) console.error('[submit]', error)

    const search = isOutcomeUnknown(error) ? lookAgain() : undefined
    if (!search && !$isAbortError && !$isNetworkUnavailable) noteChange()

    const wasOnTop = isFormOnTop()
    if (!wasOnTop && !$isAbortError) return offerReturn(error, search)
    showError(error)
    if (!search) await getLog().settle()
    // `runOnPage` has opened the page again, but not a sheet that the user had closed.
    if (!wasOnTop && error instanceof LookFirstError) openAgain()
  }

  const isFormOnTop = () => openForms.get(name)?.page === topPage.value
  const getTitle = () => draft?.title ?? titleOf(page.page)

  /**
   * Whether the form may still arrive: because its response was lost, or because the user has cancelled this attempt
   * while an earlier one may still arrive.
   */
  function isOutcomeUnknown(error: Error) {
    const wasDeclined = !!(error as Failure).$isAbortError && getLog().isAwaited
    return (error instanceof UnknownDeliveryError || wasDeclined) && delivery.isAnyFindable()
  }

  /**
   * Tells that a form has failed while the user is on another page, and offers to return to the form. If the form may
   * still arrive, `search` ends the question.
   */
  async function offerReturn(error: Error, search?: Promise<unknown>) {
    const returns = await askToReturn({ address, title: draft?.title }, error.message, sessionEnd, search)
    if (returns === undefined) return
    if (!search) await (returns ? getLog().settle() : getLog().leave())
    if (returns) openAgain()
  }

  const openAgain = () => returnToForm({ address, name, form: ownLog.form, subject: ownLog.subject, chosen: draft?.chosen })

  const tellWhether = (find: () => Promise<Sent | false | undefined>) => runAndTell(async () => {
    const found = await find()
    if (found) return { ...await delivery.toArrival(found), isLate: true }
    throw found === undefined ? new UnknownDeliveryError() : new Error(failure ? '' : t('sending_module.notSent'))
  })

  /**
   * Looks for the form each time the phone may be online again, until it is known whether the form has arrived. The user
   * is then told. Returns the search.
   */
  function lookAgain() {
    const search: Promise<void> = findOutcome(() => searches.get(name) === search)
    searches.set(name, search)
    return search
  }

  async function findOutcome(isWanted: () => boolean) {
    const isStillOpen = () => isWanted() && !sessionEnd.aborted && !formsBeingSent.has(name) && getLog().isAwaited
    let found: Sent | false | undefined
    do {
      await waitUntilOnline()
      if (isStillOpen()) found = await delivery.findArrived(true).catch(() => undefined)
    } while (isStillOpen() && found === undefined)
    if (isStillOpen()) void tellWhether(async () => found)
  }

  // Looks for the form if the app or the session ended before the user was told whether the form has arrived.
  void ownLog.opened.then(() => {
    if (ownLog.isAwaited && !formsBeingSent.has(name) && isOwnFormOpen()) return tellWhether(() => delivery.findArrived())
  })

  return {
    /** Whether the form is being sent. Stays true after the success until the page has gone. */
    get busy() { return formsBeingSent.has(name) },
    submit,
  }
}

/** Shows the faults of a form at its fields. A fault of the form as a whole has no field. */
function useFormFaults(missing: FormOptions<unknown, unknown>['missing']) {
  const { show, hide, withOwn } = provideFaults(() => {
    const found = missing?.()
    return typeof found === 'object' ? found : {}
  })

  /** Returns the first fault in the order of the form. */
  function findFirst() {
    const found = missing?.()
    const faults = withOwn(typeof found === 'object' ? found : { '': found })
    for (const [field, text] of Object.entries(faults)) if (text) return { field, text }
  }
  return { show, hide, findFirst }
}
