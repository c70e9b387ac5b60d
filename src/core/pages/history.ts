import { address, type Note } from '@/platform'
import { toAddress } from './address'
import type { Stack } from './stack'

interface Pages {
  stack: () => Stack
  /** The user went back. Returns true to leave the app. */
  onBack: () => boolean
  /** The user followed a link within the app or typed an address. */
  onLink: (address: string) => void
}

/** The pages to open at the start: those before a reload, else the one of the link. */
export const startingAddresses = () => address.note()?.pages ?? [address.current()]

/**
 * Keeps the browser's history in step with the page stack. Entry 0 is a placeholder before the first page, so that
 * the phone's back button reaches the app there, too. Returns the function to call after a change of the stack.
 */
export function startHistory({ stack, onBack, onLink }: Pages) {
  const start = address.note()
  let depth = start?.depth ?? 0
  /** Ids of the pages behind the history entries that this run of the app wrote, including entries ahead. */
  const written: (number | undefined)[] = []
  let travelling = false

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
    if (travelling) return
    const pages = stack()

    const agreed = countAgreeing(pages)
    const farthest = Math.min(agreed + 1, pages.length)
    if (depth > farthest) return travel(farthest - depth)
    if (depth > agreed) write(address.replace, pages)

    while (depth < pages.length) {
      // The user has stepped back, but the page stays open, so the history steps forward again.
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

  follow()
  return follow
}
