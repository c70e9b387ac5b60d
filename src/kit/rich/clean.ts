import purify from 'dompurify'
import { apiBaseUrl } from '@/core'

const elements = [
  'p', 'div', 'span', 'br', 'hr', 'h1', 'h2', 'h3', 'h4', 'h5', 'h6', 'blockquote', 'pre', 'code', 'ul', 'ol', 'li', 'a',
  'strong', 'b', 'em', 'i', 'u', 's', 'del', 'sub', 'sup', 'font', 'img', 'video', 'source', 'table', 'thead', 'tbody', 'tr', 'th', 'td',
]
const attributes = ['style', 'color', 'href', 'src', 'poster', 'controls', 'alt', 'width', 'height', 'colspan', 'rowspan']

/** What of a text may be shown: nothing in it can run, and addresses without a host lead to the back end. */
export function clean(html: string): DocumentFragment {
  const content = purify.sanitize(html, { ALLOWED_TAGS: elements, ALLOWED_ATTR: attributes, RETURN_DOM_FRAGMENT: true })!
  for (const name of ['src', 'href', 'poster']) {
    for (const element of content.querySelectorAll(`[${name}^="/"]:not([${name}^="//"])`)) {
      element.setAttribute(name, apiBaseUrl + element.getAttribute(name))
    }
  }
  return content
}
