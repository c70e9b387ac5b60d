/*
 * Runs a log on a fake storage that holds one value, so `getAll` reads back what `add` wrote,
 * whatever shape was there before.
 */
import { expect, it, vi } from 'vitest'
import { keptLog } from '../keptLog'

/**
 * Vitest moves `vi.mock` above the imports, so the state its factory uses is hoisted too.
 */
const phone = vi.hoisted(() => ({ kept: undefined as unknown }))
vi.mock('@/platform', () => ({ storage: { get: () => phone.kept, set: (_: string, value: unknown) => { phone.kept = value } } }))

it.each([
  [undefined, []],
  ['[{"msg":"one"}]', [{ msg: 'one' }]],
  ['a line', []],
  [{ msg: 'one' }, [{ msg: 'one' }]],
  [[{ msg: 'one' }, null, 'two'], [{ msg: 'one' }]],
  [7, []],
])('a log stored as %j can be read and continued', (kept, entries) => {
  phone.kept = kept
  const log = keptLog<object>('log')
  expect(log.getAll()).toEqual(entries)
  log.add({ msg: 'new' })
  expect(log.getAll()).toEqual([...entries, { msg: 'new' }])
})
