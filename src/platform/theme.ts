import { afterPaint } from './screen'
import { storage } from './storage'

/** Light, unless the phone keeps another choice. */
export function showTheme() {
  const root = document.documentElement
  root.dataset.theme = storage.get('isDark') === true ? 'dark' : 'light'
  afterPaint(() => { // the phone's status bar goes on where our title bar ends
    const bar = getComputedStyle(root).getPropertyValue('--color-card')
    document.querySelector('meta[name=theme-color]')?.setAttribute('content', bar)
  })
}
