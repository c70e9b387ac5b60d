/*
 * Plays successive starts of the app to check which back end `backEndOfShell` returns. `start`
 * loads the modules afresh, as a restart would, while `phone.stored` lives on like the phone's
 * storage, so the order of the starts within a test matters.
 */
import { beforeEach, expect, test, vi } from 'vitest'

const phone = vi.hoisted(() => ({ stored: new Map<string, unknown>(), reload: vi.fn() }))
vi.mock('../device', () => ({ isInShell: true }))
vi.mock('../version', () => ({ reloadApp: phone.reload }))
vi.mock('../storage', () => ({
  storage: {
    get: (key: string) => phone.stored.get(key),
    set: (key: string, value: unknown) => phone.stored.set(key, value),
  },
}))

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('window', {})
  phone.reload.mockReset()
})

/** Starts the app in a phone shell that names its back end after a while, if at all. */
async function start(shell?: { env: string, after: number }) {
  vi.resetModules()
  window.zelSupport = undefined
  const { backEndOfShell } = await import('../support')
  if (shell) setTimeout(() => Object.assign(window, { zelSupport: { backEnd: () => ({ env: shell.env }) } }), shell.after)
  const known = backEndOfShell()
  // Outlasts the 80 checks of 100 ms, 8 seconds in all, after which `partOfShell` gives up on a
  // silent shell.
  await vi.advanceTimersByTimeAsync(10_000)
  return (await known).env
}

test('a known back end stays when the shell is silent, and changes only when the shell names another one', async () => {
  expect(await start({ env: 'test', after: 3000 })).toBe('test')
  expect(await start()).toBe('test')
  expect(await start({ env: 'test', after: 3000 })).toBe('test')
  expect(phone.reload).not.toHaveBeenCalled()
  // The stored answer is returned at once. "prod" is stored when the shell names it 3 seconds
  // later, and counts from the next start.
  expect(await start({ env: 'prod', after: 3000 })).toBe('test')
  expect(phone.reload).toHaveBeenCalledOnce()
  expect(await start()).toBe('prod')
})

test('only the first start waits for a shell that never comes', async () => {
  phone.stored.clear()
  await start()
  const { backEndOfShell } = await import('../support')
  // The silent first start has stored {}, which counts as an earlier answer. If the call still
  // waited, "waiting" would win the race.
  expect(await Promise.race([backEndOfShell(), 'waiting'])).toEqual({})
})
