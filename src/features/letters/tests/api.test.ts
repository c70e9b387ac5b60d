/*
 * Checks with a mocked `apiGet` which listed letters count as the writer's own: 3 names a
 * colleague and drops out, while 1 names nobody and stays.
 */
import { expect, it, vi } from 'vitest'
import type { Reader } from '@/core'
import { findEqualLetters } from '../api'

const records = [
  { id: 3, title: '食堂', createByName: '王强' },
  { id: 2, title: '食堂', createByName: '李娜' },
  { id: 1, title: '食堂' },
]
vi.mock('@/core', async importActual => ({
  ...await importActual<object>(),
  // The real reader still runs, so the records pass through `pageOf` and `readLetter`.
  apiGet: async (_: unknown, read: Reader<unknown>) => read({ records }),
}))

it('a public letter of a colleague isn\'t taken for the writer\'s own, even in a list without the texts', async () => {
  expect(await findEqualLetters('chairman', { title: '食堂', info: '菜太咸' }, '李娜')).toEqual(['2', '1'])
})
