import { computed, type ComputedRef } from 'vue'

/**
 * Keeps in view what an answer has told beside the rows asked for, while the next one is on its way:
 * until `of` changes, on which it depends.
 *
 *     const counts = useLastKnown(() => load.state === 'ready' ? load.data.counts : undefined, () => shift.selected)
 */
export function useLastKnown<T>(known: () => T | undefined, of: () => unknown): ComputedRef<T | undefined> {
  const last = computed<{ value?: T, of?: unknown }>(last => {
    const value = known()
    return value === undefined ? last ?? {} : { value, of: of() }
  })
  return computed(() => last.value.of === of() ? last.value.value : undefined)
}
