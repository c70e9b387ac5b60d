import { readonly, ref } from 'vue'
import { storage } from './storage'

const storedUnder = 'isDark'
const dark = ref(storage.get(storedUnder) === true)

export const isDark = readonly(dark)

export function setDark(choice: boolean) {
  dark.value = choice
  storage.set(storedUnder, choice)
  showTheme()
}

export function showTheme() {
  const root = document.documentElement
  root.dataset.theme = dark.value ? 'dark' : 'light'
  // the phone's status bar goes on where our title bar ends
  const bar = getComputedStyle(root).getPropertyValue('--color-card')
  document.querySelector('meta[name=theme-color]')?.setAttribute('content', bar)
}
