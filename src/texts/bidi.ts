import type { Directive } from 'vue'
import { locale } from './locale'

type Direction = 'ltr' | 'rtl'

const latin = /[A-Za-z0-9@#:%._+~?=/-]/

/** v-bidi keeps work numbers, phone numbers and versions readable between Uyghur texts; v-bidi:auto looks at the content. */
export const bidi: Directive<HTMLElement, string | undefined, never, Direction | 'auto'> = (element, { arg = 'ltr', value }) => {
  const direction = locale.value !== 'ug-CN' ? ''
    : arg !== 'auto' ? arg
    : latin.test(value ?? element.textContent ?? '') ? 'ltr' : 'rtl'

  element.dir = direction
  Object.assign(element.style, {
    direction,
    unicodeBidi: direction && 'isolate',
    textAlign: direction && (direction === 'ltr' ? 'left' : 'right'),
  })
}
