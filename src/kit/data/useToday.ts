import { shallowRef, watch } from 'vue'
import { usePageShown } from '@/core'
import { now } from '@/platform'

/** Goes on when the page is seen again: who left it open over the end of a month finds the new one. */
export function useToday() {
  const today = shallowRef(now())
  watch(usePageShown(), () => { today.value = now() })
  return today
}
