import { watch } from 'vue'
import { inFront } from '@/platform'

const timeToSettle = 1200
const timeOfDoubt = 8000

let returnedAt = -timeOfDoubt
watch(inFront, front => { if (front) returnedAt = performance.now() }, { flush: 'sync' })

/** Whether the app is behind others, or was until a moment ago. */
export const returnedLately = () => !inFront.value || performance.now() - returnedAt < timeOfDoubt

/** Resolves when the user has the app before him; settled, when the phone's network had time to wake up as well. */
export async function onceInFront({ settled = false } = {}) {
  if (!inFront.value) {
    await new Promise<void>(resolve => {
      const stop = watch(inFront, () => { stop(); resolve() })
    })
  }
  if (settled) await new Promise(resolve => setTimeout(resolve, timeToSettle))
}
