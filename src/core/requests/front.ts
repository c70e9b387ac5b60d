import { watch } from 'vue'
import { inFront } from '@/platform'

const timeToSettle = 1200
const recentlyFor = 8000

let returnedAt = -recentlyFor
watch(inFront, front => { if (front) returnedAt = performance.now() }, { flush: 'sync' })

/** Whether the app is in the background, or was until some seconds ago. */
export const returnedLately = () => !inFront.value || performance.now() - returnedAt < recentlyFor

/** Resolves when the app is in the foreground. With `settled` it also gives the phone's network time to wake up. */
export async function onceInFront({ settled = false } = {}) {
  if (!inFront.value) {
    await new Promise<void>(resolve => {
      const stop = watch(inFront, () => { stop(); resolve() })
    })
  }
  if (settled) await new Promise(resolve => setTimeout(resolve, timeToSettle))
}
