import { shallowRef, watch } from 'vue'
import {
  fromAddress, pageAt, returnTo, sessionEnded, titleOf, toAddress, topPage, useOpenPage, useSystemStore,
  type OpenPage,
} from '@/core'
import { askUser, showLoading } from '@/platform'
import { t } from '@/texts'
import type { Choice } from '../data'
import { wait } from './deliver'
import { isSending, nextState } from './draftState'
import { formsBeingSent } from './formsBeingSent'
import { findDrafts, removeDraft, storeDraft, type StoredDraft } from './storedDrafts'

type FormOfPage = Pick<StoredDraft, 'name' | 'form' | 'subject' | 'chosen'>

/** The form to which the user has returned last, and its page. */
const reopened = shallowRef<FormOfPage & { page?: OpenPage }>()

type Choices = Readonly<Record<string, Choice>>

/** The choices of each open page that decide which forms it can show, such as its day. */
const choicesByPage = new WeakMap<OpenPage, Choices>()

/** Returns what is chosen on a page, so that the page can show its form again. */
export function readChosen(page: OpenPage) {
  const choices = choicesByPage.get(page)
  return choices && Object.fromEntries(Object.entries(choices).map(([name, { selected }]) => [name, selected]))
}

/**
 * Tells the user whether a form that isn't on the screen was sent. Returns whether the user wants to return to the form,
 * or undefined if the session has ended: the user is then told after the next login. The question closes when `until`
 * resolves.
 */
export async function askToReturn(
  { address, title }: Pick<StoredDraft, 'address' | 'title'>,
  text: string,
  sessionEnd: AbortSignal,
  until?: Promise<unknown>,
) {
  if (sessionEnd.aborted) return undefined
  const page = pageAt(fromAddress(address).path)
  const returns = await askUser({ title: title ?? (page && titleOf(page)), text, yes: t('sending_module.openForm'), no: t('sending_module.later'), until })
  return sessionEnd.aborted ? undefined : returns
}

export function returnToForm({ address, ...form }: FormOfPage & { address: string }) {
  returnTo(address)
  reopened.value = { ...form, page: topPage.value }
}

/**
 * Opens a form in a sheet of this page again: when the user returns to it, or after the phone has ended the app.
 * `open` gets the name of the form and its subject, as `useDraft` got them. `choices` are those of the page that decide
 * which forms it can show, such as its day. They return to what was chosen for the form.
 */
export function useReopened(open: (form: string, ...subject: (string | undefined)[]) => unknown, choices: Choices = {}) {
  const page = useOpenPage()
  const { sessionInfo } = useSystemStore()
  const byName = Object.entries(choices)
  if (byName.length) choicesByPage.set(page, choices)

  function reopen({ form, subject, chosen = {} }: FormOfPage) {
    for (const [name, choice] of byName) if (chosen[name]) choice.pick(chosen[name])
    open(form, ...subject)
  }

  void findDrafts(sessionInfo!.userId).then(drafts => {
    const address = toAddress(page.page, page.query)
    const ofPage = drafts.filter(one => one.state !== 'left' && one.address === address)
    const wanted = reopened.value?.page === page ? reopened.value.name : undefined
    const draft = ofPage.findLast(({ name }) => name === wanted) ?? ofPage.findLast(({ isReturnedTo }) => !isReturnedTo)
    if (draft) reopen(draft)
  })
  watch(reopened, draft => { if (draft?.page === page) reopen(draft) })
}

/**
 * Tells the user about forms that were being sent when the app or the session ended, since they may or may not have
 * arrived. Runs once a session.
 */
export function tellOfAwaitedForms() {
  const system = useSystemStore()
  let toldUser: string | undefined
  watch(
    [() => system.sessionInfo?.userId, topPage],
    async ([writer, top]) => {
      if (!writer) toldUser = undefined
      if (!writer || writer === toldUser || top?.page.open) return
      toldUser = writer
      const sessionEnd = sessionEnded()
      for (const draft of await findDrafts(writer))
        if (isSending(draft.state) && !draft.isReturnedTo && !formsBeingSent.has(draft.name) && !isOnTop(draft))
          await tellOutcome(writer, draft, sessionEnd)
    },
    { immediate: true },
  )
}

/** Whether the page of the form is open. The form itself then tells the user whether it has arrived. */
const isOnTop = ({ address }: StoredDraft) => !!topPage.value && toAddress(topPage.value.page, topPage.value.query) === address

async function tellOutcome(writer: string, draft: StoredDraft, sessionEnd: AbortSignal) {
  const text = t(draft.sent.length ? 'sending_module.unknown' : 'sending_module.notSent')
  const returns = await askToReturn(draft, text, sessionEnd)
  if (returns === undefined) return
  if (draft.isSecret) await removeDraft(writer, draft)
  else if (!draft.sent.length || !draft.isFindable)
    await storeDraft(writer, { ...draft, state: nextState(draft.state, returns ? 'settle' : 'leave') })
  else if (returns && await isBackEndNear()) await storeDraft(writer, { ...draft, isReturnedTo: true })
  if (returns && !sessionEnd.aborted) returnToForm(draft)
}

/**
 * Whether the back end answers within a second. On a weaker connection the page may not load and can't show the form, so
 * the user has to be asked again.
 */
async function isBackEndNear() {
  const hideSpinner = showLoading()
  const answer = useSystemStore().reloadSessionInfo().then(() => true, () => false)
  const isNear = await Promise.race([answer, wait(1000).then(() => false)])
  hideSpinner()
  return isNear
}
