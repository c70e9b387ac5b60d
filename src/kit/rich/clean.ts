import purify from 'dompurify'
import { apiBaseUrl } from '@/core'

/** Besides scripts, removes form controls that could imitate the app, and names that could clash with its page. */
const unsafe = {
  USE_PROFILES: { html: true },
  FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'dialog'],
  FORBID_ATTR: ['class', 'popover', 'tabindex'],
  ALLOW_DATA_ATTR: false,
  SANITIZE_NAMED_PROPS: true, // Prefixes the names of targets, so that they don't clash with names of the app.
}

/** Finds the target of a link such as "#part". */
export const findPart = (text: Element, name: string) =>
  [...text.querySelectorAll('[id], [name]')].find(part =>
    [part.id, part.getAttribute('name')].some(own => own && [own, encodeURIComponent(own)].includes(`user-content-${name}`)))

/** Cleans HTML so that nothing in it can run. Addresses without a host are completed with that of the back end. */
export function clean(html: string): DocumentFragment {
  const content = purify.sanitize(html, { ...unsafe, RETURN_DOM_FRAGMENT: true })!
  for (const name of ['src', 'href', 'poster']) {
    for (const element of content.querySelectorAll(`[${name}^="/"]:not([${name}^="//"])`)) {
      element.setAttribute(name, apiBaseUrl + element.getAttribute(name))
    }
  }
  return content
}
