import { readonly, shallowRef, watch } from 'vue'
import { now } from '../clock'
import { inFront } from '../front'

interface Toast {
  text: string
  icon?: 'success'
  /** Milliseconds for which the message is shown. */
  duration: number
}

const current = shallowRef<Toast>()
let timer: ReturnType<typeof setTimeout> | undefined
/** The message that the user has seen, and the time at which it appeared. */
let seen: Toast | undefined
let seenAt = 0
const hasBeenSeenFor = (ms: number) => now().getTime() - seenAt > ms

export const toast = readonly(current)

/**
 * Shows a short message on top of the app. It stays visible when the page changes. The default duration depends on the
 * length of the text. A message that comes while the app is in the background waits until the user returns.
 */
export function showToast(text: string, { icon, duration = timeToRead(text) }: Partial<Omit<Toast, 'text'>> = {}) {
  current.value = { text, icon, duration }
}

watch([current, inFront], ([shown, isInFront]) => {
  const end = () => { current.value = undefined }
  if (shown && shown === seen) {
    if (hasBeenSeenFor(shown.duration)) end() // A locked phone may have stopped the timer.
    return
  }
  clearTimeout(timer)
  seen = isInFront ? shown : undefined
  if (!seen) return
  seenAt = now().getTime()
  timer = setTimeout(end, seen.duration)
}, { flush: 'sync' })

/** Removes a toast at a tap, once it has been visible for a second. */
export function tapPastToast() {
  if (hasBeenSeenFor(1000)) current.value = undefined
}

const timeToRead = (text: string) => Math.min(5000, Math.max(1500, text.length * 100))
