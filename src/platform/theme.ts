import { afterPaint } from './screen'
import { storage } from './storage'

/** Applies the stored theme; the default is light. */
export function showTheme() {
  const root = document.documentElement
  root.dataset.theme = storage.get('isDark') === true ? 'dark' : 'light'
  afterPaint(() => { // Gives the phone's status bar the colour of the app's title bar.
    const bar = getComputedStyle(root).getPropertyValue('--color-card')
    document.querySelector('meta[name=theme-color]')?.setAttribute('content', bar)
  })
}
