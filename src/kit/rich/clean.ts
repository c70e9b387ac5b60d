import purify from 'dompurify'
import { onBackEnd } from '@/core'

/**
 * The options for removing unsafe content. Besides scripts, this removes form controls that could imitate the app,
 * and names that could clash with its page.
 */
const unsafe = {
  USE_PROFILES: { html: true },
  FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'dialog'],
  FORBID_ATTR: ['class', 'popover', 'tabindex'],
  ALLOW_DATA_ATTR: false,
  SANITIZE_NAMED_PROPS: true, // Puts a prefix before the ids in the content, so that they don't clash with ids of the app.
}

const namePrefix = 'user-content-'

/** Finds the target of a link such as "#part". */
export const findPart = (text: Element, name: string) =>
  [...text.querySelectorAll('[id], [name]')].find(part =>
    [part.id, part.getAttribute('name')].some(own => own && [own, encodeURIComponent(own)].includes(namePrefix + name)))

/** Cleans HTML so that nothing in it can run. Adds the host of the back end to addresses that have none. */
export function clean(html: string): DocumentFragment {
  const content = purify.sanitize(html, { ...unsafe, RETURN_DOM_FRAGMENT: true })!
  for (const name of ['src', 'href', 'poster']) {
    for (const element of content.querySelectorAll(`[${name}]`)) element.setAttribute(name, onBackEnd(element.getAttribute(name)!))
  }
  for (const picture of content.querySelectorAll<HTMLImageElement>('img[usemap]')) picture.useMap = picture.useMap.replace('#', `#${namePrefix}`)
  return content
}
