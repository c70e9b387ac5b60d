import { computed, onScopeDispose, shallowReactive, shallowRef, watch, type Ref } from 'vue'
import { useOpenPage } from '@/core'
import { extend } from './extend'
import type { Load } from './loader'

export interface Entry<V = string> {
  value: V
  label: string
  /** How many there are of it. */
  count?: number
  disabled?: boolean
}

/** One of several entries, as tabs and pickers take it. */
export interface Choice<V = string> {
  readonly entries: readonly Entry<V>[]
  readonly selected: V | null
  /** null goes back to what stands there at first. */
  pick(value: V | null): void
  /** What stands in a picker, where it isn't just the chosen entry. */
  readonly label?: string
  /** Where the entries come from, if from the back end: it tells why there are none. */
  readonly source?: Load<unknown>
}

interface Start<V> {
  /** What the page was opened with. */
  asked?: V | null
  /** Where it isn't the first entry. */
  initial?: () => V | null | undefined
  /** false: what wasn't asked for is chosen only by the user. */
  fallback?: boolean
  source?: Load<unknown>
  /** Where a form keeps what the user picked. */
  picked?: Ref<V | null>
  /** What the entries belong to, such as a shift: for another one the choice begins anew. */
  of?: () => unknown
}

const choices = shallowReactive(new Set<{ page: unknown, source: Load<unknown> }>())

export function useSource(source: Load<unknown> | undefined) {
  if (!source) return
  const ofPage = { page: useOpenPage(), source }
  choices.add(ofPage)
  onScopeDispose(() => choices.delete(ofPage))
}

/** What the choices of this page load their entries from: whatever waits for a choice waits for them. */
export function useSources() {
  const page = useOpenPage()
  const sourceThatIs = (state: Load<unknown>['state']) =>
    [...choices].find(choice => choice.page === page && choice.source.state === state)?.source
  return {
    /** Where one couldn't be loaded, the others wait in vain. */
    failedSource: () => sourceThatIs('failed'),
    /** It loads, or waits for a choice whose entries do. */
    isComing: ({ state }: Load<unknown>) => state === 'loading' || (state === 'idle' && sourceThatIs('loading') !== undefined),
  }
}

/**
 * What the user picked, else what the page was asked for, else the first entry:
 * worked out anew whenever the entries change, so they may come late.
 *
 *     const tab = useChoice(() => [{ value: 'mine', label: t('…') }, …])
 */
export function useChoice<V>(
  entries: () => readonly Entry<V>[],
  { asked, initial, fallback = true, source, picked = shallowRef(null), of }: Start<NoInfer<V>> = {},
): Choice<V> {
  const offered = computed(entries)
  const selected = computed(() => {
    const open = offered.value.filter(entry => !entry.disabled).map(entry => entry.value)
    return [picked.value, asked, initial?.(), fallback ? open[0] : null].find(value => value != null && open.includes(value)) ?? null
  })
  const choice: Choice<V> = {
    source,
    get entries() { return offered.value },
    get selected() { return selected.value },
    pick: value => { picked.value = value },
  }
  if (of) watch(of, () => { picked.value = null }, { flush: 'sync' })
  useSource(source)
  return choice
}

/** The same choice, telling how many there are of each entry as soon as that is known. What is counted may wait for the choice. */
export function withCounts<C extends Choice>(choice: C, counts: () => Readonly<Record<string, number>> | undefined): C {
  const counted = computed(() => {
    const known = counts()
    return known ? choice.entries.map(entry => ({ ...entry, count: known[entry.value] ?? 0 })) : choice.entries
  })
  return extend(choice, { get entries() { return counted.value } })
}
