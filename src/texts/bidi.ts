import type { Directive } from 'vue'
import { locale } from './locale'

type Direction = 'ltr' | 'rtl'

const latin = /[A-Za-z0-9@#:%._+~?=/-]/

/** `v-bidi` keeps work numbers, phone numbers and versions readable among Uyghur texts. `v-bidi:auto` follows the content. */
export const vBidi: Directive<HTMLElement, string | undefined, never, Direction | 'auto'> = (element, { arg = 'ltr', value }) => {
  if (locale.value !== 'ug-CN') return
  const byContent = () => latin.test(value ?? element.textContent ?? '') ? 'ltr' : 'rtl'
  const direction = arg === 'auto' ? byContent() : arg

  element.dir = direction
  element.style.unicodeBidi = 'isolate'
  element.style.textAlign = direction === 'ltr' ? 'left' : 'right'
}
