import { onScopeDispose, provide, shallowRef } from 'vue'
import { toAddress, useOpenPage, useSystemStore } from '@/core'
import { touches } from '@/platform'
import { keepSaved } from './basis'
import { createDraftFields, type Fields } from './draftFields'
import { isSending, isStored, nextState, type DraftEvent } from './draftState'
import { formsBeingSent } from './formsBeingSent'
import { nearestDraft } from './nearestDraft'
import { readChosen } from './returnToForm'
import {
  createStoredDraft, findDrafts, plain, readFields, removeDraft, storeDraft, storeField, storeWhole,
  type FormName,
  type Sent,
  type StoredDraft,
} from './storedDrafts'

export type Draft = ReturnType<typeof useDraft>

/**
 * Stores what the user types, chooses and photographs in a form until the back end has received it.
 *
 *     const draft = useDraft(['rating', taskId], { verdict, remark, files })
 *
 * The form is restored after a restart of the app or a new sign-in. If the user has left the form or gone home, it opens
 * empty and offers for a day to bring the draft back.
 */
export function useDraft(formName: FormName, initialFields: Fields = {}) {
  const system = useSystemStore()
  const writer = system.sessionInfo?.userId ?? ''
  const openPage = useOpenPage()
  const { page, query } = openPage

  const begin = (): StoredDraft => ({ ...createStoredDraft(formName, toAddress(page, query)), chosen: readChosen(openPage) })
  const present = shallowRef(begin())
  const left = shallowRef<StoredDraft>()
  const { name, form, subject } = present.value

  const touchesBefore = touches()
  let isRestored = false
  /** Changes before the user's first touch are defaults, not input. */
  const isEditedByUser = () => isRestored || touches() > touchesBefore

  const fields = createDraftFields({ isEditedByUser, onInput: storeValue })
  const opened = open()

  async function open() {
    const own = (await findDrafts(writer)).filter(draft => draft.name === name)
    left.value = own.findLast(({ state }) => state === 'left')
    const draft = own.findLast(({ state }) => state !== 'left')
    if (!draft) return
    present.value = { ...draft, address: present.value.address }
    if (draft.isReturnedTo) void change({ isReturnedTo: undefined })
    const values = await readFields(writer, draft)
    isRestored = true
    await fields.restore(values)
  }

  /** Returns the data that the form replaces or decides, as the user has seen it. */
  let readBasis: ((kept: unknown) => unknown) | undefined

  const getBasis = () => readBasis ? plain(readBasis(present.value.basis)) : present.value.basis

  async function storeValue(field: string) {
    await opened
    const isFirstInput = !present.value.hasDefaults
    // All begins at once, since the user may leave the form before a slow phone has stored the first part.
    await Promise.all([
      change({ basis: getBasis(), hasDefaults: true }),
      storeField(writer, present.value, field, fields.read(field)),
      isFirstInput && storeDefaults(),
    ])
  }

  /** Stores the fields that the user hasn't touched: later, their defaults may be others, such as the next shift. */
  const storeDefaults = () =>
    Promise.all(fields.findUnchanged().map(field => storeField(writer, present.value, field, fields.read(field))))

  let title: string | undefined

  function change(changes: Partial<StoredDraft>) {
    present.value = { ...present.value, title, ...changes }
    return storeDraft(writer, present.value)
  }
  const transit = (event: DraftEvent, changes: Partial<StoredDraft> = {}) =>
    change({ ...changes, state: nextState(present.value.state, event) })

  /** Puts the draft aside, so that the user can bring it back. Only the latest one is kept; a stored draft stays in its form. */
  function setAside(event: 'leave' | 'arrive') {
    void transit(event, event === 'arrive' ? { sent: [], basis: undefined } : {})
    if (present.value.state !== 'left') return
    if (left.value) void removeDraft(writer, left.value)
    left.value = present.value
    present.value = begin()
  }

  function discard() {
    void removeDraft(writer, present.value)
    present.value = begin()
  }

  onScopeDispose(() => {
    const hasSessionEnded = (system.sessionInfo?.userId ?? '') !== writer
    const { state } = present.value
    if (hasSessionEnded || isSending(state) || isStored(state)) return
    if (fields.isChanged()) setAside('leave')
    else discard()
  })

  const draft = {
    name,
    form,
    subject,
    hold: fields.hold,
    /** The title of the sheet that holds the form. It names the form while the user is elsewhere. */
    get title() { return title },
    set title(text) { title = text },
    get hasLeft() { return !!left.value },
    /** Whether the form was sent, and it isn't known yet if it has arrived. */
    get isDoubtful() {
      const { state, isFindable, sent } = present.value
      return !formsBeingSent.has(name) && isSending(state) && !!isFindable && sent.length > 0
    },
    /** Exchanges the content of the form with the draft that the user has left. */
    async bringBack() {
      const former = left.value!
      const values = await readFields(writer, former)
      left.value = undefined
      if (fields.isChanged()) setAside('leave')
      else discard()
      present.value = former
      await transit('reopen', { address: toAddress(page, query) })
      await fields.replace(values)
    },

    /** Whether the user has saved the draft for later. It then stays in its form until it has been sent. */
    get isStored() { return isStored(present.value.state) },
    /** Saves the draft for later. Rejects if the phone can't store all of it. */
    async store() {
      await opened
      const state = nextState(present.value.state, 'store')
      const values = fields.readAll()
      try {
        await storeWhole(writer, { ...present.value, state }, values)
      } catch (error) {
        await Promise.all(Object.keys(values).map(storeValue)) // Stores what there is room for, but only for a day.
        throw error
      }
      present.value = { ...present.value, state }
    },

    // The members below are used only by `useSubmit`.
    opened,
    get chosen() { return present.value.chosen },
    text: fields.text,
    get sent() { return present.value.sent },
    get basis() { return present.value.basis },
    keepBasis(read?: (kept: unknown) => unknown) { readBasis = read },
    get ownValues() { return present.value.ownValues ?? [] },
    /** Notes values that the user is about to save at the back end. They are stored together with the attempt. */
    noteOwnValues(values: unknown) {
      present.value = { ...present.value, ownValues: [...present.value.ownValues ?? [], plain(values)] }
    },
    /** Whether the form was sent and the user still has to be told the result. */
    get isAwaited() { return isSending(present.value.state) },
    /** Begins to send the form. Earlier attempts that only saved it are forgotten, since they are no answer to this one. */
    async markSending(isFindable: boolean) {
      const sent = present.value.sent.filter(({ isInterim }) => !isInterim)
      await Promise.all([transit('send', { isFindable, sent, basis: getBasis() }), storeDefaults()])
    },
    settle: () => transit('settle'),
    addSent: (sent: Sent) => change({ sent: [...present.value.sent, sent] }),
    dropSent: (sent: Sent) => change({ sent: present.value.sent.filter(one => one !== sent) }),
    leave: () => setAside('leave'),
    /** Ends the draft after the form has arrived. Changes that the user made after sending the form can be brought back. */
    finish(hasLaterChanges = false) {
      fields.acceptValues() // The form has nothing more to keep when it closes.
      if (hasLaterChanges) setAside('arrive')
      else discard()
    },
    /** Keeps the form open after its content was saved at the back end, together with what the user has typed since. */
    goOn(hasLaterChanges = false) {
      const basis = keepSaved(present.value.basis, present.value.ownValues?.at(-1))
      if (hasLaterChanges) void transit('settle', { sent: [], basis, ownValues: undefined })
      else {
        fields.acceptValues()
        discard()
        present.value = { ...present.value, basis }
      }
    },
  }
  provide(nearestDraft, draft)
  fields.hold(initialFields)
  return draft
}
