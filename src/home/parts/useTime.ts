import { onScopeDispose, ref } from 'vue'
import { now } from '@/platform'

/** The time, for what changes with it by itself. */
export function useTime() {
  const time = ref(now())
  const clock = setInterval(() => { time.value = now() }, 20_000)
  onScopeDispose(() => clearInterval(clock))
  return time
}
