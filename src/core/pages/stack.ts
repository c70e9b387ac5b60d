import { computed, shallowReactive, shallowRef } from 'vue'
import { toAddress, type Query } from './address'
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
/** Closed pages whose tasks still need their fields and data. */
const closedPages = shallowRef<Stack>([])
/** The number of running tasks of each page, such as sending a form. */
const tasks = new Map<OpenPage, number>()

/** The open pages. The user sees the last one. */
export const stack = computed(() => pages.value)
export const topPage = computed(() => pages.value.at(-1))
/**
 * All mounted pages, in the order in which they were created. A page never changes its place in the document when another
 * one closes or opens again, since it would lose its scroll positions.
 */
export const mountedPages = computed(() => [...closedPages.value, ...pages.value].sort((a, b) => a.id - b.id))

export const isOpen = (page: OpenPage) => pages.value.includes(page)

let lastId = 0

export const newPage = (
  page: AnyPage,
  query: Query = {},
  opener: Pick<OpenPage, 'data' | 'answer' | 'onClosed'> = {},
): OpenPage => ({ id: ++lastId, page, query, backHandlers: [], layers: shallowReactive([]), ...opener })

export function setStack(next: Stack) {
  const closed = pages.value.filter(page => !next.includes(page))
  closedPages.value = [...closedPages.value, ...closed].filter(page => tasks.has(page) && !next.includes(page))
  pages.value = next
  for (const page of closed) page.onClosed?.()
}

/** Runs a task that needs the fields and data of its page. If the user closes the page, it stays mounted until then. */
export async function keepMounted<T>(page: OpenPage, task: () => Promise<T> | T): Promise<T> {
  tasks.set(page, (tasks.get(page) ?? 0) + 1)
  try {
    return await task()
  } finally {
    const others = (tasks.get(page) ?? 0) - 1
    if (others > 0) tasks.set(page, others)
    else releasePage(page)
  }
}

function releasePage(page: OpenPage) {
  tasks.delete(page)
  if (closedPages.value.includes(page)) closedPages.value = closedPages.value.filter(other => other !== page)
}

/** Removes all closed pages, and those that close from now on, without waiting for their tasks. */
export const releasePages = () => [...tasks.keys()].forEach(releasePage)

/** Returns a page to open. If it was closed and still runs a task, it appears again as the user has left it. */
export const pageToOpen = (page: AnyPage, query: Query = {}) =>
  closedPages.value.find(closed => !closed.onClosed && closed.page === page && toAddress(page, closed.query) === toAddress(page, query))
  ?? newPage(page, query)

export const putOnTop = (page: OpenPage) => setStack([...pages.value, page])
export const replaceTop = (page: OpenPage) => setStack([...pages.value.slice(0, -1), page])
export const takeOut = (page: OpenPage) => setStack(pages.value.filter(other => other !== page))
