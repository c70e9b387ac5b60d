import { readonly, shallowRef } from 'vue'

interface Toast { text: string, icon?: 'success' }

const current = shallowRef<Toast>()
let timer: ReturnType<typeof setTimeout> | undefined
let shownAt = 0

export const toast = readonly(current)

/** Shows a short message over everything. It survives a change of page, and longer texts stay longer. */
export function showToast(text: string, { icon, duration = timeToRead(text) }: { icon?: Toast['icon'], duration?: number } = {}) {
  clearTimeout(timer)
  current.value = { text, icon }
  shownAt = performance.now()
  timer = setTimeout(() => { current.value = undefined }, duration)
}

/** Removes a toast at a tap, once it has been visible for a second. */
export function tapPastToast() {
  if (performance.now() - shownAt > 1000) current.value = undefined
}

const timeToRead = (text: string) => Math.min(5000, Math.max(1500, text.length * 100))
