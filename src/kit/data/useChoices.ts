import { computed, shallowRef } from 'vue'
import { showToast } from '@/platform'
import { t } from '@/texts'
import type { Load } from './loader'
import { useSource, type Entry } from './useChoice'

/** Several machines at once, to compare them. */
export interface Choices<V = string> {
  readonly entries: readonly Entry<V>[]
  /** In the order of the entries. */
  readonly selected: readonly V[]
  /** Takes one more, or puts it away. */
  pick(value: V): void
  readonly source?: Load<unknown>
}

interface Start<V> {
  /** What the page was opened with. */
  asked?: readonly V[]
  /** How many at once, and how many at first where none was asked for. */
  most: number
  source?: Load<unknown>
}

/**
 * What the user picked of what is offered now, else what the page was asked for, else the first ones.
 *
 *     const frames = useChoices(() => entriesOf(machines.data), { most: 4, source: machines })      key: () =>
 * frames.selected.length && { machines: frames.selected }
 */
export function useChoices<V>(entries: () => readonly Entry<V>[], { asked = [], most, source }: Start<NoInfer<V>>): Choices<V> {
  const picked = shallowRef<readonly V[]>()
  /** The entries of which the user wants none. */
  const refused = shallowRef<readonly V[]>()

  const offered = computed(entries)
  const selected = computed(() => {
    const values = offered.value.map(({ value }) => value)
    const chosen = values.filter(value => (picked.value ?? asked).includes(value))
    return chosen.length || String(refused.value) === String(values) ? chosen : values.slice(0, most)
  })

  function pick(value: V) {
    const others = selected.value.filter(other => other !== value)
    const isChosen = others.length < selected.value.length
    if (!isChosen && others.length >= most) return showToast(t('common.machinesAtMost', { count: most }))
    picked.value = isChosen ? others : [...others, value]
    refused.value = picked.value.length ? undefined : offered.value.map(entry => entry.value)
  }

  useSource(source)
  return {
    source,
    get entries() { return offered.value },
    get selected() { return selected.value },
    pick,
  }
}
