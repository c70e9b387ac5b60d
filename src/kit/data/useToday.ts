import { computed } from 'vue'
import { usePageShown } from '@/core'
import { now } from '@/platform'

/** The time at which the page was last opened or seen again, so that a page left open over the end of a month goes on to the new one. */
export function useToday() {
  const shown = usePageShown()
  return computed(() => {
    void shown.value
    return now()
  })
}
