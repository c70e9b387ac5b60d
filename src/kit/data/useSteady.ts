import { watch } from 'vue'
import type { Choice } from './useChoice'

/** A form stays with the shift or day that it was begun for: one that begins meanwhile doesn't take its place. */
export function useSteady(period: Choice) {
  watch(() => period.selected, begun => { if (begun) period.pick(begun) }, { immediate: true })
}
