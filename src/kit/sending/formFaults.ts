import { computed, inject, onScopeDispose, provide, shallowRef, type InjectionKey } from 'vue'

/** The faults of a form by the names of its fields, in their order. A field without a fault has no text. */
export type Faults = Readonly<Record<string, string | false | undefined>>

type FindFault = () => string | undefined

interface ShownFaults {
  textOf(field: string): string | undefined
  /** The field to scroll to. It is set anew each time the user tries to send a form with faults. */
  readonly wanted: { field: string } | undefined
  /**
   * Registers a form row, which then shows the faults of its field. `findOwn` finds faults in the row's own value.
   * Returns the function that removes the row.
   */
  addRow(field: string, findOwn: FindFault): () => void
}

const shownFaults: InjectionKey<ShownFaults> = Symbol('faults')

/**
 * Shows the faults of a form at its fields, from the first attempt to send it until the fields are right. `find` is
 * called again whenever the form changes.
 */
export function provideFaults(find: () => Faults) {
  const wanted = shallowRef<{ field: string }>()
  const faults = computed(() => wanted.value ? find() : {})
  const rows = new Map<string, Set<FindFault>>()

  provide(shownFaults, {
    textOf: field => faults.value[field] || undefined,
    get wanted() { return wanted.value },
    addRow(field, findOwn) {
      const ofField = rows.get(field) ?? new Set()
      rows.set(field, ofField.add(findOwn))
      return () => void ofField.delete(findOwn)
    },
  })

  return {
    /** Brings a field with a fault into view. Returns false if the field has no row of its own. */
    show(field: string) {
      wanted.value = { field }
      return !!rows.get(field)?.size
    },
    /** Hides all faults until the next attempt to send the form. */
    hide() { wanted.value = undefined },
    /** Returns the faults of a form together with those that its rows have found in their own values. */
    withOwn(found: Faults): Faults {
      const all = { ...found }
      for (const [field, ofField] of rows) all[field] ||= [...ofField].map(findOwn => findOwn()).find(Boolean)
      return all
    },
  }
}

/** Connects a form row to the faults of its form. Returns the fault of the row's field. */
export function useFieldFaults(field: () => string | undefined, findOwn: FindFault) {
  const faults = inject(shownFaults, undefined)
  const name = field()
  if (faults && name) onScopeDispose(faults.addRow(name, findOwn))
  return {
    get text() { return name && faults?.textOf(name) },
    /** A new object each time the page has to scroll to this row. */
    get wanted() { return name && faults?.wanted?.field === name ? faults.wanted : undefined },
  }
}
