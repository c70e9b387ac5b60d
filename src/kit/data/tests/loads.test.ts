/*
 * Tests how requests turn into what a page shows: single responses in useLoad, growing lists in
 * usePages, and constant or remembered values in useDict and useLastKnown. An effect scope plays
 * the page, and the shared refs in `page` play its visibility. slowBackEnd queues requests in
 * `asked` in the order of sending, so a test can answer or fail them in any order. A typical test
 * changes a ref, awaits nextTick so that watchers send their requests, answers, awaits `settled`
 * so that promise callbacks run, and then compares the text from `told`.
 */
import { computed, nextTick, ref } from 'vue'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { Reader } from '@/core'
import { followTime } from '@/platform'
import { noteChange } from '../changes'
import { useDict } from '../useDict'
import { useLastKnown } from '../useLastKnown'
import { retryFailed, useLoad } from '../useLoad'
import { getAllRows, isFollowed, usePages, type Page, type PageNumber } from '../usePages'
import { inPage, page, settled, slowBackEnd } from './inPage'

/**
 * Hoisted because the mock factory below, which runs before the rest of the module, refers to it.
 */
const { getDict } = vi.hoisted(() => ({ getDict: vi.fn() }))
// The readers stay real, so responses pass through the same parsing as in the app. Visibility and
// requests are replaced.
vi.mock('@/core', async () => ({
  ...await vi.importActual<object>('@/core/requests/readers'),
  useOpenPage: () => page,
  usePageShown: () => page.shown,
  // A covered page also counts as out of view, whatever its scroll position.
  useInView: () => computed(() => page.shown.value && page.inView.value),
  onSessionEnd() {},
  path: String.raw,
  apiGet: async (url: string, read: Reader<unknown>) => read(await getDict(url)),
}))

// `page` is shared by all tests here, so one that fails while its page is covered would otherwise
// keep later loads from starting.
beforeEach(() => { page.shown.value = true })

/**
 * Opens a page with one load whose key is the shift. A null shift means that there is nothing to
 * request yet.
 */
function open(first: string | null = 'early') {
  const shift = ref(first)
  const { load, asked } = slowBackEnd<string[], [string]>()
  const [breaks, scope] = inPage(() => useLoad({ key: () => shift.value, load, empty: [] }))
  // The array prints as its joined entries, so empty data leaves a gap: a failure without data
  // reads "failed", two spaces, then the error.
  const told = () => `${breaks.state} ${breaks.data} ${breaks.error ?? ''}`.trim()
  return { shift, asked, breaks, scope, told }
}

describe('useLoad', () => {
  it('sends its request as soon as there is a key', async () => {
    const { shift, asked, told } = open(null)
    expect([told(), asked.length]).toEqual(['idle', 0])
    shift.value = 'early'
    await nextTick()
    expect([told(), asked[0]!.by[0]]).toEqual(['loading', 'early'])
    asked[0]!.answer(['12 breaks'])
    await settled()
    expect(told()).toBe('ready 12 breaks')
  })

  it('never shows the data of one choice under the name of another', async () => {
    const { shift, asked, told } = open()
    asked[0]!.answer(['12 breaks'])
    await settled()
    shift.value = 'late'
    // Read before nextTick on purpose: the state has to follow the key at once, not only after a
    // watcher has run. Otherwise the early data would show for a moment as that of the late shift.
    expect(told()).toBe('loading')
    await nextTick()
    shift.value = 'earlier'
    await nextTick()
    // Request 2 belongs to the current key and request 1 to the one left behind. The older one
    // answers last, and must not overwrite the newer data.
    asked[2]!.answer(['3 breaks'])
    await settled()
    asked[1]!.answer(['late ones'])
    await settled()
    expect(told()).toBe('ready 3 breaks')
    shift.value = null
    expect(told()).toBe('idle')
  })

  it('shows cached data of an earlier choice at once, and reloads it', async () => {
    const { shift, asked, breaks, told } = open()
    asked[0]!.answer(['12 breaks'])
    await settled()
    shift.value = 'late'
    await nextTick()
    expect(told()).toBe('loading')
    shift.value = 'early'
    await nextTick()
    // `state` tells whether there is data to show, `busy` whether a request is under way. Cached
    // data is therefore "ready" and busy at the same time.
    expect([told(), breaks.busy]).toEqual(['ready 12 breaks', true])
    asked[2]!.answer(['14 breaks'])
    await settled()
    expect(told()).toBe('ready 14 breaks')
  })

  it('reloads data that changed while there was no key', async () => {
    const { shift, asked, told } = open()
    asked[0]!.answer(['12 breaks'])
    await settled()
    shift.value = null
    await nextTick()
    // The change comes while no key is set, so nothing can be requested now. The load has to fetch
    // again when "early" returns, though it has an answer for it.
    noteChange()
    await nextTick()
    shift.value = 'early'
    await nextTick()
    asked[1]!.answer(['14 breaks'])
    await settled()
    expect(told()).toBe('ready 14 breaks')
  })

  it('keeps a response that arrived after its choice was left', async () => {
    const { shift, asked, breaks, told } = open()
    shift.value = 'late'
    await nextTick()
    asked[0]!.answer(['12 breaks'])
    await settled()
    // The answer for "early" must not show under "late". It goes to the cache, from where it
    // appears as soon as the key returns.
    expect(told()).toBe('loading')
    shift.value = 'early'
    await nextTick()
    expect([told(), breaks.busy]).toEqual(['ready 12 breaks', true])
  })

  it('keeps its data during a reload, even if that fails', async () => {
    const { asked, breaks, told } = open()
    asked[0]!.answer(['old'])
    await settled()
    const reloaded = breaks.reload()
    expect([told(), breaks.busy]).toEqual(['ready old', true])
    asked[1]!.fail(new Error('no network'))
    // The promise of a reload resolves even if its request fails. The failure is found in `error`,
    // next to the old data, so callers that use `void` cause no unhandled rejection.
    await reloaded
    expect([told(), breaks.busy]).toEqual(['ready old Error: no network', false])
    void breaks.reload()
    asked[2]!.answer(['new'])
    await settled()
    expect(told()).toBe('ready new')
  })

  it('shows a growing part of a response at once, but never in place of older data', async () => {
    // Holds the resolvers of the final responses, so the test decides when a load that has already
    // shown a part gets complete.
    const rest: ((data: string[]) => void)[] = []
    const [tasks] = inPage(() => useLoad<true, string[]>({
      load: async (_, show) => {
        await Promise.resolve()
        show([])
        show(['of this shift'])
        return new Promise(answer => rest.push(answer))
      },
      empty: [],
    }))
    await settled()
    // The part counts as "ready" data while `busy` stays true until the whole response is there.
    expect([tasks.state, tasks.data, tasks.busy]).toEqual(['ready', ['of this shift'], true])
    const all = ['of this shift', 'of the last shift']
    rest[0]!(all)
    await settled()
    expect([tasks.data, tasks.busy]).toEqual([all, false])
    // This reload calls `show` with one entry again, but the two loaded ones stay. Replacing them
    // would make the list shrink and grow with each refresh.
    void tasks.reload()
    await settled()
    expect(tasks.data).toEqual(all)
  })

  it('separates a failure from an empty response, and retries together with all other failed loads', async () => {
    const [{ asked, breaks, told }, other] = [open(), open()]
    asked[0]!.fail(new Error('busy'))
    other.asked[0]!.fail(new Error('busy'))
    await settled()
    // The state is "failed" and not "ready" with an empty list, so a page can tell an error from
    // having no entries.
    expect(told()).toBe('failed  Error: busy')
    // Only the first load is passed, yet the other page's load must start again too.
    retryFailed(breaks)
    await nextTick()
    expect([told(), other.told(), asked.length]).toEqual(['loading', 'loading', 2])
    // A response without a value falls back to `empty`, so readers of `data` get an array.
    asked[1]!.answer(undefined!)
    await settled()
    expect([breaks.state, breaks.data]).toEqual(['ready', []])
  })

  it('resolves a reload with the response to the last request', async () => {
    const { asked, breaks, told } = open()
    // The first request is still open here, and the reload sends a second one beside it. Its
    // answer counts even though the first request's answer arrives after it.
    void breaks.reload()
    asked[1]!.answer(['after the grab'])
    asked[0]!.answer(['before the grab'])
    await settled()
    expect(told()).toBe('ready after the grab')
  })

  it('sends one request if the shift changes and the page refreshes at once', async () => {
    const { shift, asked, breaks } = open()
    shift.value = 'late'
    // The reload runs before the watcher of the key does. It already uses "late", and the watcher
    // then must not send the same request again.
    void breaks.reload()
    await nextTick()
    expect(asked.map(({ by }) => by[0])).toEqual(['early', 'late'])
  })

  it('waits while another page covers it, and doesn\'t reload on a quick return', async () => {
    const { shift, asked } = open()
    asked[0]!.answer([])
    page.shown.value = false
    await settled()
    shift.value = 'late'
    await nextTick()
    // The key changed while the page was covered, so the request for "late" is put off until the
    // page shows again.
    expect(asked.length).toBe(1)
    page.shown.value = true
    await nextTick()
    expect(asked.length).toBe(2)
    asked[1]!.answer([])
    await settled()
    page.shown.value = false
    await nextTick()
    page.shown.value = true
    await nextTick()
    // The page was away for a few milliseconds only, and its data belongs to the current key, so
    // nothing is sent.
    expect(asked.length).toBe(2)
  })

  it('reloads data in view every few minutes, and sooner after a failure, without hiding the error', async () => {
    // Only these two are faked: `settled` needs the real setTimeout, and would hang with a faked
    // one.
    vi.useFakeTimers({ toFake: ['Date', 'setInterval'] })
    // Has to come after the timers are faked, so that the clock it drives follows the faked time.
    followTime()
    const { asked, told } = open()
    const parks = slowBackEnd<string, []>()
    inPage(() => useLoad({ load: parks.load, lasting: true }))
    asked[0]!.fail(new Error('no network'))
    parks.asked[0]!.fail(new Error('busy'))
    await settled()
    vi.advanceTimersByTime(45_000)
    await nextTick()
    // After 45 seconds both failed loads have tried again. The old error stays visible while the
    // new request is open, so the message doesn't flicker.
    expect([told(), asked.length, parks.asked.length]).toEqual(['failed  Error: no network', 2, 2])
    parks.asked[1]!.answer('Aksu')
    asked[1]!.answer(['12 breaks'])
    await settled()
    vi.advanceTimersByTime(60_000)
    await nextTick()
    // One minute after a success is too early for a refresh.
    expect([told(), asked.length]).toEqual(['ready 12 breaks', 2])
    vi.advanceTimersByTime(180_000)
    await nextTick()
    // Four minutes after it, the breaks are requested again, but not the parks: with `lasting`,
    // data that has arrived isn't refreshed by time.
    expect([asked.length, parks.asked.length]).toEqual([3, 2])
    page.shown.value = false
    await nextTick()
    // Ten minutes pass on a covered page without a request.
    vi.advanceTimersByTime(600_000)
    await nextTick()
    expect(asked.length).toBe(3)
    vi.useRealTimers()
  })

  it('asks for a missing picture only once more, and again when the user returns', async () => {
    vi.useFakeTimers({ toFake: ['Date', 'setInterval'] })
    followTime()
    const picture = slowBackEnd<string, []>()
    inPage(() => useLoad({ load: picture.load, lasting: true }))
    // Fails the latest request and moves the clock by 31 seconds, twice for each minute given. If
    // no new request was sent, it rejects the same promise again, which has no effect. Returns the
    // number of requests so far.
    const failFor = async (minutes: number) => {
      for (let step = 0; step < minutes * 2; step++) {
        picture.asked.at(-1)!.fail(new Error('gone'))
        await settled()
        vi.advanceTimersByTime(31_000)
        await nextTick()
      }
      return picture.asked.length
    }
    // The first request and one retry, in 20 steps or more than ten minutes.
    expect(await failFor(10)).toBe(2)
    page.shown.value = false
    await nextTick()
    page.shown.value = true
    await nextTick()
    // The return to the page sends the third request, and its failure again allows a single retry,
    // the fourth.
    expect(await failFor(10)).toBe(4)
    vi.useRealTimers()
  })

  it('reloads data that was hidden for a while, unless it never changes', async () => {
    // setInterval isn't faked here, so the reload below comes from the return to the page and not
    // from a periodic refresh.
    vi.useFakeTimers({ toFake: ['Date'] })
    const { asked, told } = open()
    const picture = slowBackEnd<string, []>()
    inPage(() => useLoad({ load: picture.load, lasting: true }))
    asked[0]!.answer(['12 breaks'])
    picture.asked[0]!.answer('photo')
    await settled()
    page.shown.value = false
    await nextTick()
    vi.advanceTimersByTime(3600_000)
    page.shown.value = true
    await nextTick()
    // After an hour away the old breaks show at once while request 2 runs. The picture, loaded
    // with `lasting`, isn't requested again.
    expect([told(), asked.length, picture.asked.length]).toEqual(['ready 12 breaks', 2, 1])
    asked[1]!.answer(['31 breaks'])
    await settled()
    expect(told()).toBe('ready 31 breaks')
    vi.useRealTimers()
  })

  it('reloads data that the user has changed, also on a covered page once the user returns', async () => {
    const { asked, told } = open()
    asked[0]!.answer(['a fault'])
    await settled()
    noteChange()
    await nextTick()
    expect([told(), asked.length]).toEqual(['ready a fault', 2])
    asked[1]!.answer([])
    await settled()
    page.shown.value = false
    await nextTick()
    noteChange()
    await nextTick()
    // A change on a covered page is only remembered. The reload follows on return, however short
    // the absence was.
    expect(asked.length).toBe(2)
    page.shown.value = true
    await nextTick()
    expect(asked.length).toBe(3)
  })

  it('reloads when the user returns to the page, but not when the user scrolls back to a card', async () => {
    vi.useFakeTimers({ toFake: ['Date'] })
    const { asked } = open()
    asked[0]!.answer(['12 breaks'])
    await settled()
    // Hides the page or the card by the given ref, moves the clock by 10 seconds and shows it
    // again. Returns the number of requests so far.
    async function leaveFor10Seconds(visible: typeof page.shown) {
      visible.value = false
      await nextTick()
      vi.setSystemTime(Date.now() + 10_000)
      visible.value = true
      await nextTick()
      return asked.length
    }
    // The two calls run one after the other on the same load, so the 1 says that scrolling sent
    // nothing, and the 2 that the return to the page did.
    expect([await leaveFor10Seconds(page.inView), await leaveFor10Seconds(page.shown)]).toEqual([1, 2])
    vi.useRealTimers()
  })

  it('ignores responses after its page has closed', async () => {
    const { asked, breaks, scope } = open()
    // Stopping the scope stands for leaving the page while its request is open.
    scope.stop()
    asked[0]!.answer(['late'])
    await settled()
    expect(breaks.data).toEqual([])
  })
})

it('constant data is requested once, but again after a failure', async () => {
  // Each call opens a new page, so an answer that is reused must come from outside the page.
  const open = async () => {
    const [dict] = inPage(() => useDict('fault'))
    await settled()
    return dict.label(1)
  }
  getDict.mockRejectedValueOnce(new Error('no network')).mockResolvedValueOnce(null).mockResolvedValue([{ value: '1', label: '断头多' }])
  // The failure and the null are not kept, so the second and third page ask again. The fourth
  // takes the third's entries, which makes three requests for four pages. The number 1 also finds
  // the entry with the text value "1".
  expect([await open(), await open(), await open(), await open()]).toEqual([undefined, undefined, '断头多', '断头多'])
  expect(getDict).toHaveBeenCalledTimes(3)
})

it('a response stays in view until its key changes', () => {
  const [shift, counts] = [ref('early'), ref<number>()]
  const known = useLastKnown(() => counts.value, () => shift.value)
  // Each pair is a response and its key. The 3 outlives a missing response under "early", is
  // dropped when the key becomes "late", and the 5 is then kept in the same way.
  const told = [[3, 'early'], [undefined, 'early'], [undefined, 'late'], [5, 'late'], [undefined, 'late']] as const
  expect(told.map(([count, of]) => {
    [shift.value, counts.value] = [of, count]
    return known.value
  })).toEqual([3, 3, undefined, 5, 5])
})

describe('usePages', () => {
  interface Task { taskId: number }

  // Both ends are included: tasks(21, 30) makes ten rows.
  const tasks = (from: number, to: number): Task[] =>
    Array.from({ length: to - from + 1 }, (_, place) => ({ taskId: from + place }))

  function openList() {
    const tab = ref('all')
    const { load, asked } = slowBackEnd<Page<Task>, [PageNumber, string]>()
    const [list] = inPage(() => usePages({ key: () => tab.value, load, rowKey: 'taskId' }))
    // Sums up the rows shown, the total, whether more follow, and the state of the request for the
    // next page, which is separate from the state of the list.
    const told = () => `${list.data.length} of ${list.total}, ${list.hasMore ? 'more' : 'end'}, ${list.moreState}`
    return { tab, asked, list, told }
  }

  /** Loads two pages of a list with 33 rows, and requests them again. */
  async function reloadThirtyRows() {
    const opened = openList()
    const { asked, list } = opened
    asked[0]!.answer({ records: tasks(1, 20), total: 33 })
    await settled()
    void list.more()
    asked[1]!.answer({ records: tasks(21, 30), total: 33 })
    await settled()
    void list.reload()
    return opened
  }

  it('loads 20 rows first and then 10 at a time', async () => {
    const { asked, list, told } = openList()
    asked[0]!.answer({ records: tasks(1, 20), total: 33 })
    await settled()
    expect(told()).toBe('20 of 33, more, idle')
    void list.more()
    void list.more()
    // The second call finds a page already loading and sends nothing, as the list of requests
    // below confirms.
    expect(told()).toBe('20 of 33, more, loading')
    asked[1]!.answer({ records: tasks(21, 30), total: 33 })
    await settled()
    void list.more()
    asked[2]!.answer({ records: tasks(31, 33), total: 33 })
    await settled()
    expect(told()).toBe('33 of 33, end, idle')
    void list.more()
    // The first 20 rows equal two pages of 10, so the next request is for page 3 of size 10, which
    // starts at row 21. The last call of `more` adds no request, as the list has ended.
    expect(asked.map(({ by: [{ current, size }] }) => [current, size])).toEqual([[1, 20], [3, 10], [4, 10]])
  })

  it('is empty if the back end sends null for no rows', async () => {
    const { asked, list, told } = openList()
    asked[0]!.answer({ records: null!, total: null! })
    await settled()
    expect([list.state, told()]).toEqual(['ready', '0 of 0, end, idle'])
  })

  // `rows` is the number of rows received, the other fields are what the back end tells about the
  // length. A total above 0 decides first: 3 pages of 10 reach 30, so the 4 in `pages` doesn't
  // matter. A total of 0 beside 20 rows counts as unknown, and then a full page means that more
  // may follow, measured by the size that the back end reports, if it does.
  it.each<[string, PageNumber, Omit<Page<Task>, 'records'> & { rows: number }, boolean]>([
    ['the total is larger', { current: 1, size: 20 }, { rows: 20, total: 21 }, true],
    ['the total is reached', { current: 3, size: 10 }, { rows: 10, total: 30, pages: 4 }, false],
    ['there are further pages', { current: 1, size: 20 }, { rows: 20, pages: 2 }, true],
    ['it was the last of the pages', { current: 1, size: 20 }, { rows: 20, pages: 1 }, false],
    ['the length is unknown, and the page is full', { current: 1, size: 20 }, { rows: 20, total: 0 }, true],
    ['the length is unknown, and a smaller page is full', { current: 1, size: 20 }, { rows: 10, size: 10 }, true],
    ['the size is missing', { current: 1, size: 20 }, { rows: 10, total: 10, size: 0 }, false],
    ['the size isn\'t the requested one', { current: 1, size: 20 }, { rows: 20, total: 69, size: 100 }, true],
    ['the length is unknown, and the page isn\'t full', { current: 3, size: 10 }, { rows: 9, pages: 0 }, false],
  ])('recognises whether more rows follow if %s', (_, page, { rows, ...length }, more) => {
    expect(isFollowed({ records: tasks(1, rows), ...length }, page)).toBe(more)
  })

  it.each<[string, Partial<Page<Task>>, string[]]>([
    ['in one page', { total: 25 }, ['1 100']],
    ['in smaller pages', { total: 25 }, ['1 100', '2 10', '3 10']],
    ['in smaller pages with their size, but without a total', { size: 10 }, ['1 100', '2 10', '3 10']],
  ])('is loaded whole if the back end sends it %s', async (_, told, requests) => {
    // The most rows that this back end sends at once: 10 where several requests are expected,
    // otherwise 100.
    const most = requests.length > 1 ? 10 : 100
    const sent: string[] = []
    const rows = await getAllRows(async ({ current, size }) => {
      sent.push(`${current} ${size}`)
      // The offset uses the reduced size, as a back end with a limit would: page 2 of size 10
      // starts at index 10. The loader has to go on with 10 instead of 100, or it would skip rows.
      const start = (current - 1) * Math.min(size, most)
      return { ...told, records: tasks(1, 25).slice(start, start + Math.min(size, most)) }
    }, 100)
    expect([rows.length, new Set(rows).size, sent]).toEqual([25, 25, requests])
  })

  it('is loaded whole if the back end sends at most 10 rows at a time, and doesn\'t tell so', async () => {
    const { asked, list, told } = openList()
    // Ends when `more` has sent no further request. The limit of 8 stops a list that would never
    // end, while 69 rows at 10 a time need at least 7 answers.
    for (let page = 0; page < 8 && asked[page]; page++) {
      const [{ current, size }] = asked[page]!.by
      const start = (current - 1) * Math.min(size, 10)
      asked[page]!.answer({ records: tasks(1, 69).slice(start, start + Math.min(size, 10)), total: 69 })
      await settled()
      void list.more()
    }
    expect(told()).toBe('69 of 69, end, idle')
  })

  it('ends if the back end ignores the number of the page', async () => {
    const { asked, list, told } = openList()
    for (let page = 0; page < 8 && asked[page]; page++) {
      // Every answer starts at row 1 again and has no total, so each page looks full. Only the
      // lack of new rows can end the list.
      asked[page]!.answer({ records: tasks(1, asked[page]!.by[0].size) })
      await settled()
      void list.more()
    }
    expect([told(), asked.length]).toEqual(['20 of 20, end, idle', 3])
    // Each film contains itself through its series, so comparing rows by JSON.stringify would
    // throw.
    const films = tasks(1, 20).map(film => Object.assign(film, { series: { films: [film] } }))
    const load = vi.fn(async () => ({ records: films }))
    // The second call brings the same rows again, which ends the loading without adding them.
    expect([(await getAllRows(load, 20)).length, load.mock.calls.length]).toEqual([20, 2])
  })

  it('ends without a total at the first page that is not full', async () => {
    const { asked, list, told } = openList()
    asked[0]!.answer({ records: tasks(1, 20) })
    await settled()
    void list.more()
    asked[1]!.answer({ records: tasks(21, 23) })
    await settled()
    // Page 3 has 3 rows of 10, so it is the last. The total is then the number of rows loaded, 23.
    expect(told()).toBe('23 of 23, end, idle')
  })

  it('reloads all rows that it shows', async () => {
    const { asked, list, told } = await reloadThirtyRows()
    // A new row 0 has pushed the others down by one, so the same 30 places now hold rows 0 to 29.
    asked[2]!.answer({ records: tasks(0, 29), total: 34 })
    await settled()
    expect(told()).toBe('30 of 34, more, idle')
    void list.more()
    // The reload asks for all 30 rows in one page. The next page of 10 after them is number 4.
    expect(asked.slice(2).map(({ by: [{ current, size }] }) => [current, size])).toEqual([[1, 30], [4, 10]])
  })

  it('keeps all rows that it shows if the back end sends at most 20 at a time', async () => {
    const { asked, told } = await reloadThirtyRows()
    asked[2]!.answer({ records: tasks(1, 20), total: 33 })
    await settled()
    // Only 20 of the 30 rows have been renewed, but the list doesn't shrink to them, which would
    // make a scrolled page jump.
    expect(told()).toBe('30 of 33, more, idle')
    asked[3]!.answer({ records: tasks(21, 30), total: 33 })
    await settled()
    expect(told()).toBe('30 of 33, more, idle')
    // The list asks for the rest, rows 21 to 30, by itself: no call of `more` comes before the
    // last request.
    expect(asked.map(({ by: [{ current, size }] }) => [current, size])).toEqual([[1, 20], [3, 10], [1, 30], [3, 10]])
  })

  it.each([7, 15])('shows all rows of a back end that sends at most %i at a time, also rows without an id', async most => {
    const { asked, list, told } = openList()
    // Without a taskId, all these rows have the same key, undefined. They must not be dropped as
    // duplicates of each other.
    const all = tasks(1, 33).map(({ taskId: place }) => ({ place }) as unknown as Task)
    for (let page = 0; page < 5 && asked[page]; page++) {
      const [{ current, size }] = asked[page]!.by
      // The back end reduces the size and reports the reduced one. With 7 at a time, 33 rows take
      // five answers, the most that the loop gives.
      const sent = Math.min(size, most)
      asked[page]!.answer({ records: all.slice((current - 1) * sent, current * sent), size: sent })
      await settled()
      void list.more()
    }
    expect(told()).toBe('33 of 33, end, idle')
    expect(list.data).toEqual(all)
  })

  it('shows no row twice if new rows were added at the top', async () => {
    const { asked, list } = openList()
    asked[0]!.answer({ records: tasks(1, 20), total: 25 })
    await settled()
    void list.more()
    // Row 20 has moved to the second page, as a row was added above it. It comes twice but is
    // shown once.
    asked[1]!.answer({ records: tasks(20, 25), total: 26 })
    await settled()
    expect(list.data).toEqual(tasks(1, 25))
  })

  it('keeps its rows if a later page fails, and requests the same one again', async () => {
    const { asked, list, told } = openList()
    asked[0]!.answer({ records: tasks(1, 20), total: 25 })
    await settled()
    void list.more()
    asked[1]!.fail(new Error('no network'))
    await settled()
    expect(told()).toBe('20 of 25, more, failed')
    void list.more()
    // The failed page hasn't moved the position, so the retry asks for page 3 again and leaves no
    // gap.
    expect(asked[2]!.by[0]).toEqual({ current: 3, size: 10 })
  })

  it.each(['another tab', 'a reload'])('ignores a page that was loading at %s', async what => {
    const { tab, asked, list, told } = openList()
    asked[0]!.answer({ records: tasks(1, 20), total: 25 })
    await settled()
    void list.more()
    if (what === 'a reload') void list.reload()
    else tab.value = 'mine'
    await nextTick()
    // This page belongs to the list before the switch or reload. Adding it would mix old rows into
    // the new list, whose first page is request 2.
    asked[1]!.answer({ records: tasks(21, 25), total: 25 })
    await settled()
    asked[2]!.answer({ records: tasks(1, 2), total: 2 })
    await settled()
    expect(told()).toBe('2 of 2, end, idle')
  })
})
