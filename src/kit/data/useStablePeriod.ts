import { watch } from 'vue'
import type { Choice } from './useChoice'

/** Keeps the shift or day for which a form was opened, even if the next one begins while the user fills it in. */
export function useStablePeriod(period: Choice) {
  watch(() => period.selected, begun => { if (begun) period.pick(begun) }, { immediate: true })
}
