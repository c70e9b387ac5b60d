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

/**
 * The size of the pages that the back end sends: the requested one, or a smaller one. Either the back end tells it, or
 * the first page holds fewer rows although others follow.
 */
function sizeOf({ records, total, size = 0 }: Page<unknown>, asked: PageNumber) {
  const told = size > 0 && size >= records.length ? Math.min(size, asked.size) : asked.size
  const isCut = asked.current === 1 && records.length > 0 && records.length < Math.min(told, total ?? 0)
  return isCut ? records.length : told
}

/** Returns the texts and numbers of a row, to compare it. Records inside the row are left out, since they may refer to it. */
const textOf = (row: unknown) => Object.values(row as object).filter(value => typeof value !== 'object').join('\n')

/** Whether a page repeats the one before. Some back ends ignore the number of the page, and would be asked for ever. */
const isRepeated = (records: readonly unknown[], before: readonly unknown[]) =>
  records.length > 0 && records.map(textOf).join('\n') === before.map(textOf).join('\n')

/** Whether more rows may follow a page. If the back end sends no length, a full page means that there may be another one. */
export function isFollowed(page: Page<unknown>, asked: PageNumber) {
  const { records, total, pages } = page
  const size = sizeOf(page, asked)
  if (total) return total > asked.current * size
  return pages ? asked.current < pages : records.length >= size
}

/** Loads a whole list. Usually a single page of `size` rows holds it, but some back ends send smaller pages. */
export async function getAllRows<Row>(load: (page: PageNumber) => Promise<Page<Row>>, size: number): Promise<Row[]> {
  let page: PageNumber = { current: 1, size }
  let last = await load(page)
  const rows = [...last.records]
  while (last.records.length && isFollowed(last, page)) {
    page = { current: page.current + 1, size: sizeOf(last, page) }
    const next = await load(page)
    if (isRepeated(next.records, last.records)) break
    rows.push(...next.records)
    last = next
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
    let loaded = await getPage([], { current: 1, size: Math.max(first, Math.ceil(shown / then) * then) }, asked, { shown })
    while (loaded.next && loaded.rows.length < shown) loaded = await loaded.next()
    return loaded
  }

  async function getPage(
    before: readonly Row[],
    page: PageNumber,
    asked: K,
    { shown = 0, last = [] }: { shown?: number, last?: readonly Row[] },
  ): Promise<Rows<Row>> {
    const reply = await load(page, asked) as Partial<Page<Row>> | null
    const records = reply?.records ?? []
    if (isRepeated(records, last)) return { rows: before, total: reply?.total || before.length, next: null }
    // Some back ends limit the size of a page. Others follow then, although the page holds fewer rows than requested.
    const isLimited = records.length > 0 && records.length < shown
    const sent = { ...reply, records, size: isLimited ? records.length : reply?.size }
    // Rows that were added meanwhile push others to the next page, so the phone gets them twice.
    const known = new Set(before.map(keyOf))
    const rows = [...before, ...records.filter(row => !keyOf(row) || !known.has(keyOf(row)))]
    return listOf(rows, sent, page, asked)
  }

  function listOf(rows: readonly Row[], last: Page<Row>, page: PageNumber, asked: K): Rows<Row> {
    if (!isFollowed(last, page)) return { rows, total: last.total || rows.length, next: null }
    const sent = sizeOf(last, page)
    const loaded = page.current * sent
    const size = sent >= then && loaded % then === 0 ? then : sent
    const following = { current: loaded / size + 1, size }
    return { rows, total: last.total || undefined, next: () => getPage(rows, following, asked, { last: last.records }) }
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
