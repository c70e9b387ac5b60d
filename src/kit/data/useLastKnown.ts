import { computed, type ComputedRef } from 'vue'

/**
 * Keeps a value of the last response while the next one loads, until `of` changes.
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
