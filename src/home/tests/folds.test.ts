/*
 * Tests how the folds of home cards are read, kept on the phone and sent to the back end. The
 * mocks replace session, network and storage, and fake timers drive the delays. `start` builds a
 * new store over the same storage, so a second call in one test acts as a restart of the app.
 * `sent` condenses the posted batches for comparison.
 */
import { createPinia, setActivePinia } from 'pinia'
import { shallowRef } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import type { Reader } from '@/core'
import { storage } from '@/platform'
import { moduleCodes } from '../moduleCodes'
import { readFoldedCodes } from '../folds/reply'
import { useHomeModuleStore } from '../folds/store'

interface Batch { data: { moduleList: { moduleCode: string, hideFlag: number }[] } }

/**
 * The mock factories run before the imports are ready, so the object they share is hoisted as
 * well. `user` becomes a ref in `beforeEach`, when `shallowRef` can be used.
 */
const core = vi.hoisted(() => ({
  user: undefined as unknown as { value: object | null },
  ends: new Set<() => void>(),
  farewell: undefined as unknown as () => Promise<void>,
  get: vi.fn(),
  post: vi.fn(),
}))

vi.mock('@/core', () => ({
  // Passes the reply through the caller's own reader, so the tests supply raw replies instead of
  // parsed codes.
  apiGet: async (url: string, read: Reader<unknown>) => read(await core.get(url)),
  apiPost: core.post,
  beforeLogout: (send: () => Promise<void>) => { core.farewell = send },
  onSessionEnd: (reset: () => void) => core.ends.add(reset),
  useSystemStore: () => ({ get sessionInfo() { return core.user.value } }),
}))

vi.mock('@/platform', async () => {
  // This Map outlives a Pinia instance, which lets a second `start` find what the first one
  // stored.
  const kept = new Map()
  return {
    now: () => new Date(),
    inFront: shallowRef(true),
    storage: {
      get: (key: string) => kept.get(key),
      set: (key: string, value: unknown) => kept.set(key, value),
      remove: (key: string) => kept.delete(key),
    },
  }
})

/** Starts the app. `server` lists the codes of the folded cards that the back end has stored. */
async function start(...server: string[]) {
  core.get.mockResolvedValue({ hiddenModuleCodes: server })
  setActivePinia(createPinia())
  const store = useHomeModuleStore()
  // Lets the requests made at the start settle without moving the clock.
  await vi.advanceTimersByTimeAsync(0)
  return { ...store, folded: () => moduleCodes.filter(store.isModuleHidden) }
}

/**
 * A new object each time triggers the shallow ref even if the same user signs in again.
 */
const signIn = (userId: string) => { core.user.value = { tenantId: '1', userId } }
function signOut() {
  core.user.value = null
  for (const end of core.ends) end()
}
/**
 * Turns a batch into its length and its folded codes: with 387 codes and one fold, `[387,
 * 'DCG_GRANDSTAND']`.
 */
const sent = () => (core.post.mock.calls as [Batch][]).map(([{ data }]) =>
  [data.moduleList.length, ...data.moduleList.filter(({ hideFlag }) => hideFlag).map(({ moduleCode }) => moduleCode)])

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockReturnValue()
  core.user ??= shallowRef(null)
  // Drops the callbacks of stores from earlier tests, so that `signOut` resets just those of the
  // current one.
  core.ends.clear()
  core.post.mockReset().mockResolvedValue(undefined)
  core.get.mockReset()
  signIn('5')
  // Vitest runs a function returned from `beforeEach` as the cleanup after the test.
  return signOut
})

test('a fold applies at once and is sent ten seconds after the last one', async () => {
  const { folded, setModuleHidden } = await start('WXG_MY_WATCH')
  expect(folded()).toEqual(['WXG_MY_WATCH'])
  setModuleHidden('DCG_GRANDSTAND', true)
  await vi.advanceTimersByTimeAsync(9_000)
  setModuleHidden('WXG_MY_WATCH', false)
  expect(folded()).toEqual(['DCG_GRANDSTAND'])
  // The change at 9 s restarted the wait, so nothing has left at 18.999 s. The one batch that
  // follows carries the final state.
  await vi.advanceTimersByTimeAsync(9_999)
  expect(sent()).toEqual([])
  await vi.advanceTimersByTimeAsync(60_000)
  expect(sent()).toEqual([[moduleCodes.length, 'DCG_GRANDSTAND']])
})

test('a fold made offline survives a restart, wins over the server\'s response, and is sent later', async () => {
  core.post.mockRejectedValue(new Error('offline'))
  const before = await start()
  before.setModuleHidden('DCG_GRANDSTAND', true)
  await vi.advanceTimersByTimeAsync(25_000)
  expect(sent()).toHaveLength(2)

  // The server lists no folds here, so the fold can come from the phone's storage alone.
  const again = await start()
  expect(again.folded()).toEqual(['DCG_GRANDSTAND'])
  core.post.mockResolvedValue(undefined)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(sent().at(-1)).toEqual([moduleCodes.length, 'DCG_GRANDSTAND'])
})

test('a response overtaken by a later change has no effect', async () => {
  const { folded, setModuleHidden, initialize, flushPendingChanges } = await start()
  await vi.advanceTimersByTimeAsync(5_000)
  let answer!: (reply: unknown) => void
  // Holds back this one response until `answer` is called, so that the fold is made and sent
  // between the request and its reply.
  core.get.mockReturnValueOnce(new Promise(resolve => { answer = resolve }))
  const asked = initialize()
  setModuleHidden('DCG_GRANDSTAND', true)
  await flushPendingChanges()
  answer([])
  await asked
  expect(folded()).toEqual(['DCG_GRANDSTAND'])
})

test('a fold made meanwhile on another phone is kept', async () => {
  const { folded, setModuleHidden } = await start()
  core.get.mockResolvedValue({ hiddenModuleCodes: ['WXG_MY_WATCH'] })
  setModuleHidden('DCG_GRANDSTAND', true)
  // A batch has a flag for every code, so sending just this phone's state would undo the other
  // phone's fold.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(sent()[0]!.slice(1).sort()).toEqual(['DCG_GRANDSTAND', 'WXG_MY_WATCH'])
  expect(folded().sort()).toEqual(['DCG_GRANDSTAND', 'WXG_MY_WATCH'])
})

test('a change made during sending is sent afterwards', async () => {
  const { setModuleHidden } = await start()
  setModuleHidden('DCG_GRANDSTAND', true)
  // The change comes while the first batch is under way. That batch still reports the fold, and
  // the second reports none.
  core.post.mockImplementationOnce(async () => setModuleHidden('DCG_GRANDSTAND', false))
  await vi.advanceTimersByTimeAsync(30_000)
  expect(sent()).toEqual([[moduleCodes.length, 'DCG_GRANDSTAND'], [moduleCodes.length]])
})

test('the last folds are restored after a logout', async () => {
  const { setModuleHidden } = await start()
  setModuleHidden('DCG_GRANDSTAND', true)
  // No time passes here, so the batch comes from the logout handler and not from the ten-second
  // wait.
  await core.farewell()
  expect(sent()).toEqual([[moduleCodes.length, 'DCG_GRANDSTAND']])
})

test('the next user of the phone starts with own folds', async () => {
  const { folded, setModuleHidden } = await start()
  setModuleHidden('DCG_GRANDSTAND', true)
  signOut()
  core.get.mockResolvedValue(['WXG_MY_WATCH'])
  signIn('6')
  // Long enough for the first user's waiting change to go out under the second user, which must
  // not happen.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(folded()).toEqual(['WXG_MY_WATCH'])
  expect(sent()).toEqual([])
})

// Codes are trimmed, and duplicates and unknown ones dropped. An empty list means that nothing is
// folded, whereas `undefined` means that the reply holds no list.
test.each([
  [{ data: { hideModuleCodes: [{ module_code: 'WXG_MY_WATCH' }] } }, ['WXG_MY_WATCH']],
  [['DCG_GRANDSTAND', ' DCG_GRANDSTAND ', { code: 'unknown' }, null], ['DCG_GRANDSTAND']],
  [[{ moduleCode: 'WXG_MY_WATCH ', hideFlag: 1 }, { moduleCode: 'DCG_GRANDSTAND', hideFlag: 0 }], ['WXG_MY_WATCH']],
  [{ data: { data: { list: [] } } }, []],
  [{ total: 3 }, undefined],
  [null, undefined],
])('the folded codes are read from %j', (reply, codes) => expect(readFoldedCodes(reply)).toEqual(codes))

test.each([
  ['an earlier app has stored', ['WXG_MY_WATCH', 'GONE_LONG_AGO'], [{ moduleCode: 'DCG_GRANDSTAND', hidden: true, changedAt: 1 }, null, 'x'], ['DCG_GRANDSTAND', 'WXG_MY_WATCH']],
  ['can\'t be read', { known: 1 }, 'text', []],
])('the home page works with data that %s', async (_, codes, queue, folded) => {
  // The stored data must be in place before the session of its user begins.
  signOut()
  storage.set('zel-home-hidden-modules:1:5', codes)
  storage.set('zel-home-hidden-module-queue:1:5', queue)
  signIn('5')
  core.get.mockRejectedValue(new Error('offline'))
  setActivePinia(createPinia())
  const store = useHomeModuleStore()
  // Nothing is awaited before this check, so the stored folds must apply as soon as the store
  // exists.
  expect(moduleCodes.filter(store.isModuleHidden)).toEqual(folded)
})
