import { nextTick, onScopeDispose, provide, shallowRef, watch, type Ref } from 'vue'
import { toAddress, useOpenPage, useSystemStore } from '@/core'
import { touches } from '@/platform'
import type { FileItem } from '../media/upload'
import { isSending, isStored, nextState, type DraftEvent } from './draftState'
import { formsBeingSent } from './formsBeingSent'
import { nearestDraft } from './nearestDraft'
import {
  createStoredDraft, findDrafts, plain, readFields, removeDraft, revive, storeDraft, storeField, textOf,
  type FormName,
  type Sent,
  type StoredDraft,
  type Values,
} from './storedDrafts'

const isNewFile = (entry: unknown) => !!(Object(entry) as Partial<FileItem>).raw

type Fields = Readonly<Record<string, Ref>>

export type Draft = ReturnType<typeof useDraft>

/**
 * Stores what the user types, chooses and photographs in a form until it has arrived.
 *
 *     const draft = useDraft(['rating', taskId], { verdict, remark, files })
 *
 * The form is restored after a restart of the app or a new sign-in. If the user has left the form, it opens empty and
 * offers for a day to bring the draft back.
 */
export function useDraft(formName: FormName, fields: Fields = {}) {
  const system = useSystemStore()
  const writer = system.sessionInfo?.userId ?? ''
  const { page, query } = useOpenPage()

  const begin = () => createStoredDraft(formName, toAddress(page, query))
  const present = shallowRef(begin())
  const left = shallowRef<StoredDraft>()
  const { name, form, subject } = present.value

  const touchesBefore = touches()
  let isRestored = false
  /** Changes before the user's first touch are defaults, not input. */
  const isEditedByUser = () => isRestored || touches() > touchesBefore

  const refs = new Map<string, Ref>()
  /** Values that count as unchanged, for each field: the initial one and those that have arrived. */
  const unchanged = new Map<string, { initial: unknown, texts: Set<string> }>()
  const isChanged = () => [...refs].some(([field, { value }]) => !unchanged.get(field)!.texts.has(textOf(value)))
  const text = () => textOf([...refs].map(([field, { value }]) => [field, value]))

  let restored: Values = {}
  const opened = open()

  async function open() {
    const own = (await findDrafts(writer)).filter(draft => draft.name === name)
    left.value = own.findLast(({ state }) => state === 'left')
    const draft = own.findLast(({ state }) => state !== 'left')
    if (!draft) return
    present.value = { ...draft, address: present.value.address }
    restored = await readFields(writer, draft)
    isRestored = true
    await fill(restored)
  }

  /** Fills in the fields repeatedly, since a change of one field can empty another. */
  async function fill(values: Values) {
    for (const _ of refs) {
      const differing = [...refs].filter(([field, { value }]) => field in values && textOf(value) !== textOf(values[field]))
      if (!differing.length) return
      for (const [field, ref] of differing) ref.value = revive(values[field])
      await nextTick()
    }
  }

  /** Adds the fields of a component within the form. A component that is shown again finds its former values. */
  function hold(fields: Fields) {
    for (const [field, ref] of Object.entries(fields)) {
      const former = refs.get(field)
      if (former) ref.value = former.value
      else setInitial(field, ref.value)
      refs.set(field, ref)
      watch(ref, value => isEditedByUser() ? store(field) : setInitial(field, value), { deep: true })
      if (!former && field in restored) void fill({ [field]: restored[field] })
    }
  }

  const setInitial = (field: string, value: unknown) =>
    unchanged.set(field, { initial: plain(value), texts: new Set([textOf(value)]) })

  async function store(field: string) {
    await opened
    await storeDraft(writer, present.value)
    await storeField(writer, present.value, field, plain(refs.get(field)!.value))
  }

  function change(changes: Partial<StoredDraft>) {
    present.value = { ...present.value, ...changes }
    return storeDraft(writer, present.value)
  }
  const transit = (event: DraftEvent, changes: Partial<StoredDraft> = {}) =>
    change({ ...changes, state: nextState(present.value.state, event) })

  /** Puts the draft aside, so that the user can bring it back. Only the latest one is kept; a stored draft stays in its form. */
  function setAside(event: 'leave' | 'arrive') {
    void transit(event, event === 'arrive' ? { sent: [] } : {})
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
    if (isChanged()) setAside('leave')
    else discard()
  })

  const draft = {
    name,
    form,
    subject,
    hold,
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
      if (isChanged()) setAside('leave')
      else discard()
      present.value = former
      await transit('reopen', { address: toAddress(page, query) })
      await fill({ ...Object.fromEntries([...unchanged].map(([field, { initial }]) => [field, initial])), ...values })
    },

    /** Whether the user has saved the draft for later. It then stays in its form until it has been sent. */
    get isStored() { return isStored(present.value.state) },
    async store() {
      await opened
      await transit('store')
      await Promise.all([...refs.keys()].map(store))
    },

    // The members below are used only by `useSubmit`.
    opened,
    text,
    /** Whether the form holds files that were uploaded since it was opened. */
    hasNewFiles: () => [...refs.values()].some(({ value }) => Array.isArray(value) && value.some(isNewFile)),
    get sent() { return present.value.sent },
    /** Whether the user waits to be told the outcome of sending. */
    get isAwaited() { return isSending(present.value.state) },
    markSending: (isFindable: boolean) => transit('send', { isFindable }),
    settle: () => transit('settle'),
    addSent: (sent: Sent) => change({ sent: [...present.value.sent, sent] }),
    dropSent: (sent: Sent) => change({ sent: present.value.sent.filter(one => one !== sent) }),
    leave: () => setAside('leave'),
    /** Ends the draft after the form has arrived. Changes that the user made after sending the form can be brought back. */
    finish(hasLaterChanges = false) {
      if (hasLaterChanges) return setAside('arrive')
      for (const [field, { value }] of refs) unchanged.get(field)!.texts.add(textOf(value))
      discard()
    },
  }
  provide(nearestDraft, draft)
  hold(fields)
  return draft
}
