import { computed, shallowReactive, shallowRef } from 'vue'
import type { Query } from './address'
import type { AnyPage } from './declaration'
import type { Layer } from './layers'

/** A page in the stack. */
export interface OpenPage {
  readonly id: number
  readonly page: AnyPage
  readonly query: Query
  /** What its opener handed over; the address alone can't open such a page again. */
  readonly data?: unknown
  /** Takes the page's result to its opener. */
  readonly answer?: (result: unknown) => void
  /** Runs once, when the page has left the stack. */
  readonly onClosed?: () => void
  /** Newest last; one that returns true has dealt with the press. */
  readonly backHandlers: (() => boolean)[]
  /** What stands over it, newest last. */
  readonly layers: Layer[]
}

export type Stack = readonly OpenPage[]

const pages = shallowRef<Stack>([])

/** The open pages; the user sees the last one. */
export const stack = computed(() => pages.value)
export const topPage = computed(() => pages.value.at(-1))

let lastId = 0

export const newPage = (
  page: AnyPage,
  query: Query = {},
  opener: Pick<OpenPage, 'data' | 'answer' | 'onClosed'> = {},
): OpenPage => ({ id: ++lastId, page, query, backHandlers: [], layers: shallowReactive([]), ...opener })

export function setStack(next: Stack) {
  const closed = pages.value.filter(page => !next.includes(page))
  pages.value = next
  for (const page of closed) page.onClosed?.()
}

export const putOnTop = (page: OpenPage) => setStack([...pages.value, page])
export const replaceTop = (page: OpenPage) => setStack([...pages.value.slice(0, -1), page])
export const takeOut = (page: OpenPage) => setStack(pages.value.filter(other => other !== page))
