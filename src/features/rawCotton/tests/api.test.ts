/*
 * Checks findOrdered against canned replies: it is given an order and the ids of plates known
 * before, and must return the ids of new plates that fit.
 */
import { expect, it, vi } from 'vitest'
import { findOrdered } from '../api'

/**
 * The mock factory is moved above the imports, so the object it reads has to be hoisted as well.
 */
const replies = vi.hoisted((): Record<string, unknown> => ({}))
vi.mock('@/core', async importActual => ({
  ...await importActual<object>(),
  // Replies are looked up by address alone, so parameters don't matter, and the caller's own read
  // function still runs on them.
  apiGet: async (asked: string | { url: string }, read: (reply: unknown) => unknown) => read(replies[typeof asked === 'string' ? asked : asked.url]),
}))

it.each([
  [{ employeeName: '马强' }, ['8']],
  [{}, ['8']],
  [{ employeeName: '李伟' }, []],
])('of the plates since an order, one with the details %j gives %j', async (recordInfo, found) => {
  replies['mesmultidata/plucker/records'] = [{ id: 8, name: '3号抓棉机' }, { id: 7, name: '3号抓棉机' }]
  // Plate 7 needs no details here because its id is passed as already known. Details without a
  // name still count as a match.
  replies['mesmultidata/plucker/records/8'] = { recordInfo }
  expect(await findOrdered({ employeeName: '马强' }, ['7'])).toEqual(found)
})
