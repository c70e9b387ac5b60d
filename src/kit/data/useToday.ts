import { computed } from 'vue'
import { currentTime, now } from '@/platform'

const halfHour = computed(() => Math.floor(currentTime('seconds').getTime() / 1_800_000))
const today = computed(() => {
  void halfHour.value
  return now()
})

/**
 * The present time, updated every half hour. All shifts, days and months begin at such a time, so what depends on it
 * follows the running one.
 */
export const useToday = () => today
