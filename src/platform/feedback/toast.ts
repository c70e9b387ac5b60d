import { readonly, shallowRef } from 'vue'

interface Toast { text: string, icon?: 'success' | 'error' }

const current = shallowRef<Toast>()
let timer: ReturnType<typeof setTimeout> | undefined
let shownAt = 0

export const toast = readonly(current)

/** A short message over everything. It outlives the page that sent it, and stands longer the more there is to read. */
export function showToast(text: string, { icon, duration = timeToRead(text) }: { icon?: Toast['icon'], duration?: number } = {}) {
  clearTimeout(timer)
  current.value = { text, icon }
  shownAt = performance.now()
  timer = setTimeout(() => { current.value = undefined }, duration)
}

/** Who taps on has read it, unless his finger was on its way already. */
export function tapPastToast() {
  if (performance.now() - shownAt > 1000) current.value = undefined
}

const timeToRead = (text: string) => Math.min(5000, Math.max(1500, text.length * 100))
