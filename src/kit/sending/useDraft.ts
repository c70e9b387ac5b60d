import { nextTick, onScopeDispose, provide, shallowRef, watch, type Ref } from 'vue'
import { toAddress, useOpenPage, useSystemStore } from '@/core'
import { now, touches } from '@/platform'
import { findDrafts, keepDraft, keepField, plain, readFields, removeDraft, revived, textOf, type KeptDraft, type Values } from './kept'
import { nearestDraft } from './nearest'
import { underWay } from './underWay'

type Fields = Readonly<Record<string, Ref>>

export type Draft = ReturnType<typeof useDraft>

/**
 * Keeps what is typed, chosen and photographed in a form until it has arrived. `name` says which form it is, and of what:
 *
 *     const draft = useDraft(`rating ${taskId}`, { verdict, remark, files })
 *
 * When the phone has ended the app, or the user had to sign in anew, the form is as it was. Who has left it himself
 * finds it empty, and for a day a line that brings back what he left.
 */
export function useDraft(name: string, fields: Fields = {}) {
  const system = useSystemStore()
  const writer = system.sessionInfo?.userId ?? ''
  const { page, query } = useOpenPage()

  const begin = (): KeptDraft => ({ name, since: now().getTime(), address: toAddress(page, query), sent: [] })
  const present = shallowRef(begin())
  const left = shallowRef<KeptDraft>()

  const touchesBefore = touches()
  let isRestored = false
  /** Until he touches it, a form only fills itself. */
  const isHis = () => isRestored || touches() > touchesBefore

  const held = new Map<string, Ref>()
  /** What nobody has to be given back: the form as it began, and as it has arrived. */
  const known = new Map<string, { start: unknown, texts: Set<string> }>()
  const isChanged = () => [...held].some(([field, { value }]) => !known.get(field)!.texts.has(textOf(value)))
  const text = () => textOf([...held].map(([field, { value }]) => [field, value]))

  let restored: Values = {}
  const opened = open()

  async function open() {
    const own = (await findDrafts(writer)).filter(draft => draft.name === name)
    left.value = own.findLast(draft => draft.left)
    const draft = own.findLast(draft => !draft.left)
    if (!draft) return
    present.value = { ...draft, address: present.value.address }
    restored = await readFields(writer, draft)
    isRestored = true
    await fill(restored)
  }

  /** What one field empties of another when it changes comes back: hence more than once. */
  async function fill(values: Values) {
    for (const _ of held) {
      const differing = [...held].filter(([field, { value }]) => field in values && textOf(value) !== textOf(values[field]))
      if (!differing.length) return
      for (const [field, ref] of differing) ref.value = revived(values[field])
      await nextTick()
    }
  }

  /** Parts of a form add what they hold themselves. One that was away for a while finds it as it was. */
  function hold(fields: Fields) {
    for (const [field, ref] of Object.entries(fields)) {
      const before = held.get(field)
      if (before) ref.value = before.value
      else begins(field, ref.value)
      held.set(field, ref)
      watch(ref, value => isHis() ? keep(field) : begins(field, value), { deep: true })
      if (!before && field in restored) void fill({ [field]: restored[field] })
    }
  }

  const begins = (field: string, value: unknown) => known.set(field, { start: plain(value), texts: new Set([textOf(value)]) })

  async function keep(field: string) {
    await opened
    await keepDraft(writer, present.value)
    await keepField(writer, present.value, field, plain(held.get(field)!.value))
  }

  function note(change: Partial<KeptDraft>) {
    present.value = { ...present.value, ...change }
    return keepDraft(writer, present.value)
  }

  /** Only the latest can be brought back. */
  function leave() {
    if (left.value) void removeDraft(writer, left.value)
    left.value = { ...present.value, left: true, awaited: false }
    void keepDraft(writer, left.value)
    present.value = begin()
  }

  function finish() {
    void removeDraft(writer, present.value)
    for (const [field, { value }] of held) known.get(field)!.texts.add(textOf(value))
    present.value = begin()
  }

  onScopeDispose(() => {
    // whose session has ended hasn't left; and what he has sent is still his until he knows that it has arrived
    if ((system.sessionInfo?.userId ?? '') !== writer || present.value.awaited || present.value.stored) return
    if (isChanged()) leave()
    else void removeDraft(writer, present.value)
  })

  const draft = {
    name,
    hold,
    get hasLeft() { return !!left.value },
    /** Sent, and nobody knows yet whether it has arrived. */
    get isDoubtful() {
      const { awaited, findable, sent } = present.value
      return !underWay.has(name) && !!awaited && !!findable && sent.length > 0
    },
    /** What stands in the form by now changes places with it. */
    async bringBack() {
      const former = left.value!
      const values = await readFields(writer, former)
      left.value = undefined
      if (isChanged()) leave()
      else void removeDraft(writer, present.value)
      present.value = former
      await note({ left: false, address: toAddress(page, query) })
      await fill({ ...Object.fromEntries([...known].map(([field, { start }]) => [field, start])), ...values })
    },

    /** Put by on purpose, it stands in its form until it has been sent. */
    get isStored() { return !!present.value.stored },
    async store() {
      await opened
      await note({ stored: true })
      await Promise.all([...held.keys()].map(keep))
    },

    // what follows is for whoever sends it
    opened,
    text,
    note,
    leave,
    finish,
    get sent() { return present.value.sent },
    get awaited() { return !!present.value.awaited },
  }
  provide(nearestDraft, draft)
  hold(fields)
  return draft
}
