import { computed, shallowRef } from 'vue'

export interface Entry<V = string> {
  value: V
  label: string
  disabled?: boolean
}

/** One of several entries, as tabs and pickers take it. */
export interface Choice<V = string> {
  readonly entries: readonly Entry<V>[]
  readonly selected: V | null
  pick(value: V | null): void
}

/**
 * What the user picked, else what the page was asked for, else the first entry:
 * worked out anew whenever the entries change, so they may come late.
 */
export function useChoice<V>(entries: () => readonly Entry<V>[], asked?: V): Choice<V> {
  const picked = shallowRef<V | null>(null)
  const selected = computed(() => {
    const offered = entries().filter(entry => !entry.disabled).map(entry => entry.value)
    return [picked.value, asked].find(value => value != null && offered.includes(value)) ?? offered[0] ?? null
  })
  return {
    get entries() { return entries() },
    get selected() { return selected.value },
    pick: value => { picked.value = value },
  }
}
