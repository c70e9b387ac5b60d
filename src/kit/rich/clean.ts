import purify from 'dompurify'
import { apiBaseUrl } from '@/core'

/** Beside what could run: controls that pretend to be the app's, and names that reach into its page. */
const unsafe = {
  USE_PROFILES: { html: true },
  FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'dialog'],
  FORBID_ATTR: ['class', 'popover', 'tabindex'],
  ALLOW_DATA_ATTR: false,
  SANITIZE_NAMED_PROPS: true, // parts of a text keep their names, with a prefix that nothing of the app has
}

/** The part of a text that a link such as "#part" leads to. */
export const findPart = (text: Element, name: string) =>
  [...text.querySelectorAll('[id], [name]')].find(part =>
    [part.id, part.getAttribute('name')].some(own => own && [own, encodeURIComponent(own)].includes(`user-content-${name}`)))

/** What of a text may be shown: nothing in it can run, and addresses without a host lead to the back end. */
export function clean(html: string): DocumentFragment {
  const content = purify.sanitize(html, { ...unsafe, RETURN_DOM_FRAGMENT: true })!
  for (const name of ['src', 'href', 'poster']) {
    for (const element of content.querySelectorAll(`[${name}^="/"]:not([${name}^="//"])`)) {
      element.setAttribute(name, apiBaseUrl + element.getAttribute(name))
    }
  }
  return content
}
