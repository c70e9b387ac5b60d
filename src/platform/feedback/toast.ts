import { readonly, shallowRef, watch } from 'vue'
import { inFront } from '../front'

interface Toast {
  text: string
  icon?: 'success'
  /** Milliseconds for which the message is shown. */
  duration: number
}

const current = shallowRef<Toast>()
let timer: ReturnType<typeof setTimeout> | undefined
let shownAt = 0

export const toast = readonly(current)

/**
 * Shows a short message on top of the app. It stays visible when the page changes. The default duration depends on the
 * length of the text. While the app is in the background, the message waits until the user returns.
 */
export function showToast(text: string, { icon, duration = timeToRead(text) }: Partial<Omit<Toast, 'text'>> = {}) {
  current.value = { text, icon, duration }
}

watch([current, inFront], ([shown, isInFront]) => {
  clearTimeout(timer)
  if (!shown || !isInFront) return
  shownAt = performance.now()
  timer = setTimeout(() => { current.value = undefined }, shown.duration)
}, { flush: 'sync' })

/** Removes a toast at a tap, once it has been visible for a second. */
export function tapPastToast() {
  if (performance.now() - shownAt > 1000) current.value = undefined
}

const timeToRead = (text: string) => Math.min(5000, Math.max(1500, text.length * 100))
