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
  /** The entry that the page was opened for. Nothing takes its place where it isn't offered. */
  asked?: V | null
  /** The entry to begin with, if it is offered. */
  initial?: () => V | null | undefined
  source?: Load<unknown>
  /** Where a form keeps what the user picked. */
  picked?: Ref<V | null>
  /** The thing whose entries they are, such as a shift: for another one the choice begins anew. */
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
 * A field of a form: empty until the user picks an entry, unless the page was opened for one or `initial` names one.
 * Entries may come late.
 *
 *     const kind = useChoice(() => kinds.data, { source: kinds, picked })
 */
export const useChoice = <V>(entries: () => readonly Entry<V>[], start: Start<NoInfer<V>> = {}) => createChoice(entries, start)

/**
 * One of several views or figures of a page. Begins with the first entry where nothing else is asked for.
 *
 *     const tab = useTabs(() => [{ value: 'mine', label: t('…') }, …])
 */
export const useTabs = <V>(entries: () => readonly Entry<V>[], start: Start<NoInfer<V>> = {}) =>
  createChoice(entries, start, offered => offered[0])

function createChoice<V>(
  entries: () => readonly Entry<V>[],
  { asked, initial, source, picked = shallowRef(null), of }: Start<V>,
  fallback?: (offered: readonly V[]) => V | undefined,
): Choice<V> {
  const offered = computed(entries)
  const selected = computed(() => {
    const values = offered.value.filter(entry => !entry.disabled).map(entry => entry.value)
    const isOffered = (value: V | null | undefined) => value != null && values.includes(value)
    if (isOffered(picked.value)) return picked.value
    if (isOffered(asked)) return asked!
    if (asked != null && asked !== '') return null
    const first = initial?.()
    return isOffered(first) ? first! : fallback?.(values) ?? null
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
