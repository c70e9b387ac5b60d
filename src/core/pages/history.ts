import { address, type Note } from '@/platform'
import { toAddress } from './address'
import type { Stack } from './stack'

interface Pages {
  stack: () => Stack
  /** Called when the user goes back. Returns true to leave the app. */
  onBack: () => boolean
  /** Called when the user follows a link within the app or types an address. */
  onLink: (address: string) => void
}

/** The addresses of the pages to open at the start: those that were open before a reload, else the one in the browser. */
export const startingAddresses = () => address.note()?.pages ?? [address.current()]

/**
 * Keeps the browser's history in step with the open pages. Entry 0 is a placeholder before the first page, so that
 * the app receives the phone's back button on that page, too. Returns the function to call after a page opens or
 * closes.
 */
export function startHistory({ stack, onBack, onLink }: Pages) {
  const start = address.note()
  let depth = start?.depth ?? 0
  /** The id of the page behind each history entry that this run of the app wrote, including entries ahead of the current one. */
  const written: (number | undefined)[] = []
  let travelling = false
  let isReady = false

  if (!start) {
    const { page, query } = stack()[0]!
    const first = toAddress(page, query)
    address.replace(first, { depth, pages: [first] })
  } else if (start.pages.length === depth) written.push(undefined, ...stack().map(page => page.id))

  address.onMove(() => {
    const reached = address.note()
    if (!reached) {
      depth += 1
      written.length = depth
      onLink(address.current())
    } else {
      const steppedBack = !travelling && reached.depth < stack().length
      depth = reached.depth
      travelling = false
      if (steppedBack && onBack()) return
    }
    follow()
  })

  function follow() {
    if (!isReady || travelling) return
    const pages = stack()

    const agreed = countAgreeing(pages)
    const farthest = Math.min(agreed + 1, pages.length)
    if (depth > farthest) return travel(farthest - depth)
    if (depth > agreed) write(address.replace, pages)

    while (depth < pages.length) {
      // The user stepped back, but the page stayed open, so the history steps forward again.
      if (written[depth + 1] === pages[depth]!.id) return travel(1)
      depth += 1
      written.length = depth
      write(address.add, pages)
    }
  }

  const countAgreeing = (pages: Stack) => {
    const differing = pages.findIndex((page, place) => place >= depth || written[place + 1] !== page.id)
    return differing < 0 ? pages.length : differing
  }

  function travel(steps: number) {
    travelling = true
    address.move(steps)
  }

  function write(how: (path: string, note: Note) => void, pages: Stack) {
    const upTo = pages.slice(0, depth)
    const top = upTo.at(-1)!
    written[depth] = top.id
    how(toAddress(top.page, top.query), {
      depth,
      pages: upTo.filter(page => page.data === undefined).map(page => toAddress(page.page, page.query)),
    })
  }

  address.whenReady(() => {
    isReady = true
    follow()
  })
  return follow
}
