import { computed, shallowRef, watch } from 'vue'
import { showToast } from '@/platform'
import { t } from '@/texts'
import type { Load } from './loader'
import { useSource, type Entry } from './useChoice'

/** A choice of several entries, such as machines to compare. */
export interface Choices<V = string> {
  readonly entries: readonly Entry<V>[]
  /** The chosen values, in the order of the entries. */
  readonly selected: readonly V[]
  /** Chooses an entry, or removes it from the chosen ones. */
  pick(value: V): void
  readonly source?: Load<unknown>
}

interface Start<V> {
  /** The entries for which the page was opened. */
  asked?: readonly V[]
  /** The maximum number of chosen entries. Without `asked`, this many are chosen at first. */
  most: number
  /** The record that the entries belong to, such as a process. When it changes, the choice is reset. */
  of?: () => unknown
  source?: Load<unknown>
}

/**
 * A choice of several entries. It begins with `asked`, or else with the first entries.
 *
 *     const frames = useChoices(() => entriesOf(machines.data), { most: 4, source: machines })
 *     key: () => frames.selected.length && { machines: frames.selected }
 */
export function useChoices<V>(entries: () => readonly Entry<V>[], { asked = [], most, of, source }: Start<NoInfer<V>>): Choices<V> {
  const picked = shallowRef<readonly V[]>()
  /**
   * The entries that were offered when the user removed all chosen ones. As long as the same entries are offered,
   * nothing is chosen.
   */
  const clearedEntries = shallowRef<readonly V[]>()

  if (of) watch(of, () => { picked.value = clearedEntries.value = undefined }, { flush: 'sync' })

  const offered = computed(entries)
  const values = computed(() => offered.value.map(({ value }) => value))
  const chosen = computed(() => values.value.filter(value => (picked.value ?? asked).includes(value)))
  /** Whether only the app has chosen entries. */
  const isDefault = computed(() => !chosen.value.length && String(clearedEntries.value) !== String(values.value))
  const selected = computed(() => isDefault.value ? values.value.slice(0, most) : chosen.value)

  function pick(value: V) {
    const isChosen = selected.value.includes(value)
    // The user's first entry replaces those that only the app has chosen.
    const others = isDefault.value && !isChosen ? [] : selected.value.filter(other => other !== value)
    if (!isChosen && others.length >= most) return showToast(t('common.machinesAtMost', { count: most }))
    picked.value = isChosen ? others : [...others, value]
    clearedEntries.value = picked.value.length ? undefined : values.value
  }

  useSource(source)
  return {
    source,
    get entries() { return offered.value },
    get selected() { return selected.value },
    pick,
  }
}
