import { computed, shallowRef, watch } from 'vue'
import { useSystemStore, type UserDataName } from '@/core'
import { keepOnPhone } from './keepOnPhone'
import { createLoader, type Load, type Loader, type NoKey } from './loader'
import { loadWhileShown } from './useLoad'

/** One page of a long list, as the back end sends it. */
export interface Page<Row> {
  records: Row[]
  /** The length of the whole list. Not every endpoint sends it. */
  total?: number
  /** The number of pages. Few endpoints send it. */
  pages?: number
  /** The most rows that a page has. Some back ends send fewer than requested. */
  size?: number
}

export interface PageNumber {
  current: number
  size: number
}

interface PagedRequest<K, Row> {
  key?: () => K | NoKey
  load: (page: PageNumber, key: K) => Promise<Page<Row>>
  /** The field that identifies a row. */
  rowKey: keyof Row & string
  /** The number of rows in the first request, and in each following one. */
  first?: number
  then?: number
  /** The storage key for the first rows. They show at once when the list is opened again, even offline. */
  persist?: UserDataName
}

/** A long list that loads page by page. */
export interface PagedLoad<Row> extends Load<readonly Row[]> {
  readonly rowKey: keyof Row & string
  /** The length of the whole list. Undefined if the back end doesn't tell it and more rows may follow. */
  readonly total?: number
  readonly hasMore: boolean
  /** The state of the request for the next page. */
  readonly moreState: 'idle' | 'loading' | 'failed'
  more(): Promise<void>
  /** Loads the first rows again, while `reload` refreshes all loaded rows. `clear` removes the present rows at once. */
  restart(clear?: boolean): Promise<void>
}

interface Rows<Row> {
  rows: readonly Row[]
  total?: number
  /** Loads the next page; null at the end of the list. */
  next: (() => Promise<Rows<Row>>) | null
}

/** The requested size of a page, or a smaller one that the back end tells. */
const sizeOf = ({ records, size = 0 }: Page<unknown>, asked: PageNumber) =>
  size > 0 && size >= records.length ? Math.min(size, asked.size) : asked.size

/** Whether more rows may follow a page. If the back end sends no length, a full page means that there may be another one. */
export function isFollowed(page: Page<unknown>, asked: PageNumber) {
  const { records, total, pages } = page
  const size = sizeOf(page, asked)
  if (total) return total > asked.current * size
  return pages ? asked.current < pages : records.length >= size
}

/** Loads a whole list. Usually a single page of `size` rows holds it, but some back ends send smaller pages. */
export async function getAllRows<Row>(load: (page: PageNumber) => Promise<Page<Row>>, size: number): Promise<Row[]> {
  const first = await load({ current: 1, size })
  const rows = [...first.records]
  const isCut = rows.length > 0 && rows.length < size && (first.total ?? 0) > rows.length
  let [last, page]: [Page<Row>, PageNumber] = [first, { current: 1, size: isCut ? rows.length : size }]
  while (last.records.length && isFollowed(last, page)) {
    page = { ...page, current: page.current + 1 }
    last = await load(page)
    rows.push(...last.records)
  }
  return rows
}

/**
 * Loads a long list page by page.
 *
 *     const approvals = usePages({ key: () => ({ status: tab.selected }), load: findApprovals, rowKey: 'taskId' })
 */
export function usePages<K, Row>({ key, load, rowKey, first = 20, then = 10, persist }: PagedRequest<K, Row>): PagedLoad<Row> {
  let isRestarting = false
  const list: Loader<Rows<Row>> = createLoader({ key, load: loadFirst, empty: { rows: [], total: 0, next: null } })
  if (persist) keepFirst(persist)
  loadWhileShown(list)
  const nextPage = shallowRef({ of: list.data, busy: false, failed: false })
  const more = computed(() => nextPage.value.of === list.data ? nextPage.value : { busy: false, failed: false })

  /** The key of a row as a text. Empty if the back end hasn't sent it. */
  const keyOf = (row: Row) => String(row[rowKey] ?? '')

  /** Loads the first rows. A refresh loads as many rows as are shown, so that the user keeps the position in the list. */
  async function loadFirst(asked: K) {
    const shown = isRestarting ? 0 : list.data.rows.length
    let loaded = await getPage([], { current: 1, size: Math.max(first, Math.ceil(shown / then) * then) }, asked, shown)
    while (loaded.next && loaded.rows.length < shown) loaded = await loaded.next()
    return loaded
  }

  async function getPage(before: readonly Row[], page: PageNumber, asked: K, shown = 0): Promise<Rows<Row>> {
    const reply = await load(page, asked) as Partial<Page<Row>> | null
    const records = reply?.records ?? []
    // Some back ends limit the size of a page. Others follow then, although the page holds fewer rows than requested.
    const isLimited = records.length > 0 && records.length < shown
    const sent = { ...reply, records, size: isLimited ? records.length : reply?.size }
    // Rows that were added meanwhile push others to the next page, so the phone gets them twice.
    const known = new Set(before.map(keyOf))
    const rows = [...before, ...records.filter(row => !keyOf(row) || !known.has(keyOf(row)))]
    return listOf(rows, sent, { current: page.current, size: sizeOf(sent, page) }, asked)
  }

  function listOf(rows: readonly Row[], last: Page<Row>, page: PageNumber, asked: K): Rows<Row> {
    if (!isFollowed(last, page)) return { rows, total: last.total || rows.length, next: null }
    const loaded = page.current * page.size
    const size = page.size >= then && loaded % then === 0 ? then : page.size
    const following = { current: loaded / size + 1, size }
    return { rows, total: last.total || undefined, next: () => getPage(rows, following, asked) }
  }

  function keepFirst(name: UserDataName) {
    const user = useSystemStore().sessionInfo?.userId
    keepOnPhone(list, name, {
      pack: ({ rows, total }) => ({ user, rows: rows.slice(0, first), total }),
      unpack: ({ user: owner, rows, total }) => owner === user
        ? listOf(rows, { records: [...rows], total }, { current: 1, size: first }, (key?.() ?? true) as K)
        : undefined,
    })
    watch(() => list.key, key => { if (key && !list.busy) void list.reload() }, { immediate: true })
  }

  async function loadMore() {
    const of = list.data
    if (!of.next || list.busy || more.value.busy) return
    nextPage.value = { of, busy: true, failed: false }
    const failed = await list.extend(of.next).then(() => false, () => true)
    if (nextPage.value.of === of) nextPage.value = { of, busy: false, failed }
  }

  function restart(clear = false) {
    if (clear) list.clear()
    isRestarting = true
    return list.reload().finally(() => { isRestarting = false })
  }

  return {
    rowKey,
    get data() { return list.data.rows },
    get state() { return list.state },
    get error() { return list.error },
    get busy() { return list.busy },
    get total() { return list.data.total },
    get hasMore() { return list.data.next !== null },
    get moreState() { return more.value.busy ? 'loading' : more.value.failed ? 'failed' : 'idle' },
    reload: list.reload,
    more: loadMore,
    restart,
  }
}
