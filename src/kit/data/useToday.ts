import { computed } from 'vue'
import { usePageShown } from '@/core'
import { now } from '@/platform'

/**
 * The time at which the page was last opened or became visible again. A page that stays open into the next month then
 * shows the new month.
 */
export function useToday() {
  const shown = usePageShown()
  return computed(() => {
    void shown.value
    return now()
  })
}
