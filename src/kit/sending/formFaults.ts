import { computed, inject, onScopeDispose, provide, shallowRef, type InjectionKey } from 'vue'

/** What is wrong with the fields of a form, by their names and in their order. A field without a fault has no text. */
export type Faults = Readonly<Record<string, string | false | undefined>>

interface ShownFaults {
  textOf(field: string): string | undefined
  /** The field that comes into view: set anew with each try to send. */
  readonly wanted: { field: string } | undefined
  /** Registers a row that shows the faults of its field. */
  addRow(field: string): () => void
}

const shownFaults: InjectionKey<ShownFaults> = Symbol('faults')

/**
 * Shows what is wrong with a form at its fields, from the first try to send it until they are right. `find` is called again
 * whenever the form changes.
 */
export function provideFaults(find: () => Faults) {
  const wanted = shallowRef<{ field: string }>()
  const faults = computed(() => wanted.value ? find() : {})
  const rows = new Map<string, number>()

  provide(shownFaults, {
    textOf: field => faults.value[field] || undefined,
    get wanted() { return wanted.value },
    addRow(field) {
      rows.set(field, (rows.get(field) ?? 0) + 1)
      return () => void rows.set(field, rows.get(field)! - 1)
    },
  })

  return {
    /** Brings a field with a fault into view. Returns false if the field has no row of its own. */
    show(field: string) {
      wanted.value = { field }
      return !!rows.get(field)
    },
  }
}

/** Returns the faults of the form around a row, which shows those of its field. */
export function useFieldFaults(field: () => string | undefined) {
  const faults = inject(shownFaults, undefined)
  const name = field()
  if (faults && name) onScopeDispose(faults.addRow(name))
  return {
    get text() { return name && faults?.textOf(name) },
    /** Set anew each time the row has to come into view. */
    get wanted() { return name && faults?.wanted?.field === name ? faults.wanted : undefined },
  }
}
