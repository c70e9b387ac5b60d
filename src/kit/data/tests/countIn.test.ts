/*
 * Checks that countIn tells a count of 0, for an entry that a loaded list leaves out, from
 * undefined, for a missing list or a missing field.
 */
import { expect, test } from 'vitest'
import { countIn } from '../countIn'

test.each<[string, { id: string, total?: number }[] | undefined, number | undefined]>([
  ['is that of the wanted entry', [{ id: 'b', total: 1 }, { id: 'a', total: 2 }], 2],
  ['is 0 if the list leaves the entry out', [{ id: 'b', total: 1 }], 0],
  ['is unknown if the entry comes without it', [{ id: 'a' }], undefined],
  ['is unknown without a list', undefined, undefined],
])('a count in a list %s', (_, entries, count) => {
  expect(countIn(entries, ({ id }) => id === 'a', 'total')).toBe(count)
})
