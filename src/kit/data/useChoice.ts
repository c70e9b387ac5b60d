import { computed, onScopeDispose, shallowReactive, shallowRef, watch, type Ref } from 'vue'
import { useOpenPage } from '@/core'
import { now } from '@/platform'
import { extend } from './extend'
import type { Load } from './loader'
import { reloadWithPage } from './renewal'

export interface Entry<V = string> {
  value: V
  label: string
  /** The number of records for this entry. */
  count?: number
  /** A remark below the label, in a choice that is shown as tiles. */
  note?: string
  disabled?: boolean
}

/** A choice of one among several entries, for tabs and pickers. */
export interface Choice<V = string> {
  readonly entries: readonly Entry<V>[]
  readonly selected: V | null
  /** Chooses an entry. null returns to the initial one. */
  pick(value: V | null): void
  /** The text of a picker, if it isn't the label of the chosen entry. */
  readonly label?: string
  /** The request that loads the entries. Its state explains why there are none. */
  readonly source?: Load<unknown>
}

interface Start<V> {
  /** The entry for which the page was opened. If it isn't offered, nothing is chosen. */
  asked?: V | null
  /** The initial entry, if it is offered. */
  initial?: () => V | null | undefined
  source?: Load<unknown>
  /** Holds the user's choice, for forms that store it in a draft. */
  picked?: Ref<V | null>
  /** The record that the entries belong to, such as a shift. When it changes, the choice is reset. */
  of?: () => unknown
  /**
   * Whether an entry has ended since it was chosen, such as the running shift. The initial entry then takes its place,
   * so that a page with the running shift goes on with the next one.
   */
  hasEnded?: (value: V, chosenAt: Date) => boolean
  /** Keeps the first chosen entry, such as the shift for which a form was opened, when another one becomes the initial one. */
  stays?: boolean
}

const choices = shallowReactive(new Set<{ page: unknown, source: Load<unknown> }>())

export function useSource(source: Load<unknown> | undefined) {
  if (!source) return
  const ofPage = { page: useOpenPage(), source }
  choices.add(ofPage)
  onScopeDispose(() => choices.delete(ofPage))
  reloadWithPage(source)
}

/** The requests that load the entries of all choices on this page. Other requests may wait for such a choice. */
export function useSources() {
  const page = useOpenPage()
  const sourceThatIs = (state: Load<unknown>['state']) =>
    [...choices].find(choice => choice.page === page && choice.source.state === state)?.source
  return {
    /**
     * The failed request that explains why `load` has no data, or old data: `load` itself or, while it waits for a
     * choice, the request for the entries of the choice.
     */
    failureOf: (load: Load<unknown>) => {
      if (load.error) return load
      return load.state === 'idle' ? sourceThatIs('failed') : undefined
    },
    /** Whether a request is running, or waits for a choice whose entries are still loading. */
    isComing: ({ state }: Load<unknown>) => state === 'loading' || (state === 'idle' && sourceThatIs('loading') !== undefined),
  }
}

/**
 * A choice in a form: empty until the user picks an entry, unless `asked` or `initial` names one. The entries may
 * load later.
 *
 *     const kind = useChoice(() => kinds.data, { source: kinds, picked })
 */
export const useChoice = <V>(entries: () => readonly Entry<V>[], start: Start<NoInfer<V>> = {}) => createChoice(entries, start)

/**
 * A choice between views of a page. By default the first entry is chosen.
 *
 *     const tab = useTabs(() => [{ value: 'mine', label: t('…') }, …])
 */
export const useTabs = <V>(entries: () => readonly Entry<V>[], start: Start<NoInfer<V>> = {}) =>
  createChoice(entries, start, offered => offered[0])

function createChoice<V>(
  entries: () => readonly Entry<V>[],
  { asked, initial, source, picked = shallowRef(null), of, hasEnded = () => false, stays }: Start<V>,
  fallback?: (offered: readonly V[]) => V | undefined,
): Choice<V> {
  const offered = computed(entries)
  const openedAt = now()
  const pickedAt = shallowRef(openedAt)
  const isOver = (value: V | null, chosenAt: Date) => !stays && value !== null && hasEnded(value, chosenAt)
  const selected = computed(() => {
    const values = offered.value.filter(entry => !entry.disabled).map(entry => entry.value)
    const isOffered = (value: V | null | undefined) => value != null && values.includes(value)
    const isPickedOver = isOver(picked.value, pickedAt.value)
    if (isOffered(picked.value) && !isPickedOver) return picked.value
    // Once the user's choice has ended, the page goes on with the next entry, not with the one for which it was opened.
    if (asked != null && asked !== '' && !isPickedOver && !isOver(asked, openedAt)) return isOffered(asked) ? asked : null
    const first = initial?.()
    return isOffered(first) ? first! : fallback?.(values) ?? null
  })
  const choice: Choice<V> = {
    source,
    get entries() { return offered.value },
    get selected() { return selected.value },
    pick: value => {
      pickedAt.value = now()
      picked.value = value
    },
  }
  // Also watches `picked`, since the same entry can be selected again after a reset.
  if (stays) watch([selected, picked], ([chosen]) => { if (chosen !== null) choice.pick(chosen) }, { immediate: true })
  if (of) watch(of, () => { picked.value = null }, { flush: 'sync' })
  useSource(source)
  return choice
}

/**
 * Adds the number of records to each entry once these numbers are known. `getOther` returns the number for entries that
 * `counts` leaves out, or undefined if it is unknown. Default: 0.
 */
export function addCounts<C extends Choice>(
  choice: C,
  counts: () => Readonly<Record<string, number>> | undefined,
  getOther: () => number | undefined = () => 0,
): C {
  const counted = computed(() => {
    const known = counts()
    return known ? choice.entries.map(entry => ({ ...entry, count: known[entry.value] ?? getOther() })) : choice.entries
  })
  return extend(choice, { get entries() { return counted.value } })
}
