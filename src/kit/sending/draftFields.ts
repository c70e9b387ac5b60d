import { nextTick, onScopeDispose, watch, type Ref } from 'vue'
import { plain, revive, textOf, type Values } from './storedDrafts'

export type Fields = Readonly<Record<string, Ref>>

interface Options {
  /** Whether a change is the user's input. All other changes are defaults. */
  isEditedByUser: () => boolean
  /** Called after each change by the user. */
  onInput: (field: string) => unknown
}

/** Creates the list of a form's fields, which fills them in and tells whether the user has changed them. */
export function createDraftFields({ isEditedByUser, onInput }: Options) {
  const refs = new Map<string, Ref>()
  /** The fields of the components that are shown. */
  const shown = new Set<string>()
  /** Values that count as unchanged, for each field: the initial one and those that the back end has received. */
  const unchanged = new Map<string, { initial: unknown, texts: Set<string> }>()
  /** The values of the restored draft, also for fields that the form doesn't show yet. */
  let restored: Values = {}

  const setInitial = (field: string, value: unknown) =>
    unchanged.set(field, { initial: plain(value), texts: new Set([textOf(value)]) })

  const isFieldChanged = ([field, { value }]: [string, Ref]) => !unchanged.get(field)!.texts.has(textOf(value))

  /** Fills in the fields repeatedly, since a change of one field can empty another. */
  async function fill(values: Values) {
    for (const _ of refs) {
      const differing = [...refs].filter(([field, { value }]) => field in values && textOf(value) !== textOf(values[field]))
      if (!differing.length) return
      for (const [field, ref] of differing) ref.value = revive(values[field])
      await nextTick()
    }
  }

  return {
    /**
     * Adds the fields of a component within the form. A component that is shown again finds its former values. Two
     * components can't share a name, since one would get the values of the other.
     */
    hold(fields: Fields) {
      onScopeDispose(() => Object.keys(fields).forEach(field => shown.delete(field)))
      for (const [field, ref] of Object.entries(fields)) {
        if (shown.has(field)) throw new Error(`Another part of the form has a draft field "${field}", too`)
        shown.add(field)
        const former = refs.get(field)
        if (former) ref.value = former.value
        else setInitial(field, ref.value)
        refs.set(field, ref)
        watch(ref, value => isEditedByUser() ? onInput(field) : setInitial(field, value), { deep: true })
        if (!former && field in restored) void fill({ [field]: restored[field] })
      }
    },
    read: (field: string) => plain(refs.get(field)!.value),
    readAll: (): Values => Object.fromEntries([...refs].map(([field, { value }]) => [field, plain(value)])),
    /** The values of all fields as one text, to compare them. */
    text: () => textOf([...refs].map(([field, { value }]) => [field, value])),
    isChanged: () => [...refs].some(isFieldChanged),
    findUnchanged: () => [...refs].filter(entry => !isFieldChanged(entry)).map(([field]) => field),

    /** Fills the form with the values of a stored draft. */
    restore(values: Values) {
      restored = values
      return fill(values)
    },
    /** Replaces the content of the form. Fields without a value get their initial one. */
    replace: (values: Values) => fill({ ...Object.fromEntries([...unchanged].map(([field, { initial }]) => [field, initial])), ...values }),
    /** Counts the present values as unchanged. */
    acceptValues() {
      for (const [field, { value }] of refs) unchanged.get(field)!.texts.add(textOf(value))
    },
  }
}
