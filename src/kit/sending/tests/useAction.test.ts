/*
 * Runs `useAction` with the spinner and page work reduced to plain calls.
 */
import { expect, it, vi } from 'vitest'
import { useAction } from '../useAction'

// Nothing is caught here, so an error inside the action fails the test.
vi.mock('@/core', async original => ({ ...await original<object>(), protect: async (run: () => Promise<unknown>) => { await run(); return true } }))
vi.mock('@/platform', async original => ({ ...await original<object>(), showToast() {} }))
vi.mock('../useSpinner', () => ({ useSpinner: () => (run: () => unknown) => run() }))
vi.mock('../usePageWork', () => ({ usePageWork: () => (run: () => unknown) => run() }))

it('an action accepts a record that contains itself', async () => {
  const film: { id: string, collection?: object } = { id: '7001' }
  // This cycle can't become JSON; `subjectOf` gets by with the id '7001'.
  film.collection = { films: [film] }
  const remove = vi.fn(async (_: typeof film) => {})
  await useAction(remove)(film)
  expect(remove).toHaveBeenCalledWith(film)
})
