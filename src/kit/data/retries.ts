import { shallowRef, watch } from 'vue'
import { answered, online } from '@/platform'

/**
 * A counter that grows when all failed requests should be repeated, such as when the connection is back: they usually
 * failed for the same reason.
 */
export const retries = shallowRef(0)

const [shortestPause, longestPause] = [5_000, 60_000]
let pause = shortestPause
let retriedAt = -Infinity

/** Any response shows that the connection is back. The pause grows while requests keep failing in between. */
watch(() => online.value && answered.value, isBack => {
  const passed = performance.now() - retriedAt
  if (!isBack || passed < pause) return
  pause = passed < 2 * longestPause ? Math.min(2 * pause, longestPause) : shortestPause
  retriedAt = performance.now()
  retries.value++
})
