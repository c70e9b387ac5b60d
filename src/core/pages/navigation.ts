import { userAbort } from '../errors'
import { asQuery, fromAddress, toAddress, type Query, type QueryOf } from './address'
import { pageAt, type AnyPage, type Page } from './declaration'
import { isOpen, newPage, pageToOpen, putOnTop, replaceTop, setStack, stack, takeOut, type OpenPage } from './stack'

/** Opens a page over the current one. */
export function navigateTo<Keys extends string>(page: Page<Keys>, query?: QueryOf<NoInfer<Keys>>) {
  if (mayOpen(page, asQuery(query))) putOnTop(pageToOpen(page, asQuery(query)))
}

/** Replaces the current page. */
export function redirectTo<Keys extends string>(page: Page<Keys>, query?: QueryOf<NoInfer<Keys>>) {
  if (mayOpen(page, asQuery(query))) replaceTop(pageToOpen(page, asQuery(query)))
}

/** Closes all pages and opens a new one. */
export function reLaunch<Keys extends string>(page: Page<Keys>, query?: QueryOf<NoInfer<Keys>>) {
  if (mayOpen(page, asQuery(query))) setStack([pageToOpen(page, asQuery(query))])
}

/** Opens a page and resolves with its result. Rejects if the page closes without a result. */
export function invokeTo<Keys extends string, Result>(page: Page<Keys, Result>, query?: QueryOf<NoInfer<Keys>>, data?: unknown) {
  return new Promise<Result>((resolve, reject) => {
    const cancel = () => reject(userAbort())
    if (!mayOpen(page, asQuery(query))) return cancel()
    putOnTop(newPage(page, asQuery(query), { data, answer: result => resolve(result as Result), onClosed: cancel }))
  })
}

/** Goes back to the open page with the address `target`, or opens that page if it isn't open. */
export function returnTo(target: string) {
  const place = stack.value.findLastIndex(({ page, query }) => toAddress(page, query) === target)
  if (place >= 0) return setStack(stack.value.slice(0, place + 1))
  const { path, query } = fromAddress(target)
  const page = pageAt(path)
  if (page) navigateTo(page as Page<string>, query)
}

/** Closes a page. If no other page is open, the home page replaces it, unless the back button leaves the app from this page. */
export function closePage(page: OpenPage) {
  if (!isOpen(page)) return
  if (stack.value.length > 1) takeOut(page)
  else if (!page.page.entry) setStack([pageToOpen(homePage())])
}

export const homePage = () => pageAt('mod/main/home')!

/** Milliseconds within which two taps on the same link open one page. */
export const doubleTap = 500
let latest = { address: '', at: -doubleTap }

function mayOpen(page: AnyPage, query: Query) {
  const address = toAddress(page, query)
  const at = performance.now()
  if (address === latest.address && at - latest.at < doubleTap) return false
  latest = { address, at }
  return true
}
