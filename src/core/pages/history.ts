import { address, type Note } from '@/platform'
import { toAddress } from './address'
import type { Stack } from './stack'

interface Pages {
  stack: () => Stack
  /** The user went back; true when he leaves the app. */
  onBack: () => boolean
  /** The user followed a link within the app, or typed an address. */
  onLink: (address: string) => void
}

/** The pages to open at the start: those of before a reload, else the one that the link names. */
export const startingAddresses = () => address.note()?.pages ?? [address.current()]

/**
 * Lets the browser's history follow the page stack: entry 0 stands for the world outside, so that the phone's back
 * button reaches us on the first page too, and each further entry for one page. Returns the function to call when the
 * stack has changed.
 */
export function startHistory({ stack, onBack, onLink }: Pages) {
  const start = address.note()
  let depth = start?.depth ?? 0
  /** Ids of the pages behind the entries, those ahead of us included, as far as this run of the app wrote them. */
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
      if (written[depth + 1] === pages[depth]!.id) return travel(1) // the user stepped back, but the page stays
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
