import { computed, shallowReactive, shallowRef } from 'vue'
import type { Query } from './address'
import type { AnyPage } from './declaration'
import type { Layer } from './layers'

export interface OpenPage {
  readonly id: number
  readonly page: AnyPage
  readonly query: Query
  /**
   * Data from the page that opened this one, besides the query. A page with data can't be opened again from its
   * address alone.
   */
  readonly data?: unknown
  /** Passes the result to the page that opened this one. */
  readonly answer?: (result: unknown) => void
  /** Runs once, after the page has closed. */
  readonly onClosed?: () => void
  /** Handlers of the back button, newest last. A handler that returns true keeps the page open. */
  readonly backHandlers: (() => boolean)[]
  /** Components shown over the page, newest last. */
  readonly layers: Layer[]
}

export type Stack = readonly OpenPage[]

const pages = shallowRef<Stack>([])

/** The open pages. The user sees the last one. */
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
