/*
 * Checks that the total of the user's reports tells a list correctly whether another page follows,
 * even if the reply lacks the number of pages or the records.
 */
import { expect, it, vi } from 'vitest'
import { getMyReports } from '../api'

const backEnd = vi.hoisted(() => ({ reply: null as object | null }))
vi.mock('@/core', async original => ({ ...await original<object>(), apiGet: async () => backEnd.reply }))

const records = (count: number) => Array.from({ length: count }, (_, place) => ({ taskId: String(place) }))

// Without a number of pages, a full page means that more may follow, and a shorter one is the end.
it.each([
  ['the response has the number of pages', { current: 1, size: 20 }, { records: records(20), pages: 1 }, false],
  ['the response has further pages', { current: 1, size: 20 }, { records: records(20), pages: 2 }, true],
  ['the number of pages is for ten rows', { current: 3, size: 10 }, { records: records(5), pages: 3 }, false],
  ['there is no number, and the page is full', { current: 1, size: 20 }, { records: records(20) }, true],
  ['there is no number, and the page isn\'t full', { current: 3, size: 10 }, { records: records(9), pages: 0 }, false],
  ['there are no reports', { current: 1, size: 20 }, null, false],
  ['the reports are null', { current: 1, size: 20 }, { records: null, pages: null }, false],
])('the end of a list of reports is recognised if %s', async (_, page, reply, more) => {
  backEnd.reply = reply
  const { total } = await getMyReports(page)
  // More rows follow if the total exceeds those up to this page: for page 3 with ten rows,
  // anything above 30.
  expect(total > page.current * page.size).toBe(more)
})
