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
  document.documentElement.dataset.theme = dark.value ? 'dark' : 'light'
}
