/*
 * Checks how a resource loads, shares, keeps and drops its data. The back end of these tests
 * answers by hand: each request waits in asked until the test calls answer or fail, so responses
 * can come late or in the wrong order. mills() builds a resource whose key is a park, and a change
 * of that key leads to a new request. The callbacks for the end of a session are collected in
 * resets, and the storage of the phone is a map. Both are emptied before each test.
 */
import { ref, type Ref } from 'vue'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { UserDataName } from '@/core'
import { answered, online } from '@/platform'
import { createResource } from '../resource'
import { settled, slowBackEnd } from './inPage'

const { resets } = vi.hoisted(() => ({ resets: [] as (() => void)[] }))
vi.mock('@/core', () => ({ onSessionEnd: (reset: () => void) => resets.push(reset) }))

const phone = new Map<string, unknown>()
vi.mock('@/platform', async () => ({
  ...(await import('./inPage')).platform,
  storage: {
    get: (key: string) => phone.get(key),
    set: (key: string, value: unknown) => phone.set(key, value),
    remove: (key: string) => phone.delete(key),
  },
}))

beforeEach(() => {
  // Emptied in place, because the mock of onSessionEnd pushes to this very array.
  resets.length = 0
  phone.clear()
})

function mills({ persist }: { persist?: UserDataName } = {}) {
  const park = ref<string | null>('west')
  const { load, asked } = slowBackEnd<string[], [string]>()
  const resource = createResource({ key: () => park.value, load, empty: [], persist })
  const endSession = () => {
    // The key goes first, so that the resets run when there is no user to load anything for.
    park.value = null
    for (const reset of resets) reset()
  }
  return { park, asked, resource, endSession }
}

describe('a resource', () => {
  it('is requested once for simultaneous callers', async () => {
    const { asked, resource } = mills()
    // Even reload joins the request that is already running. Once that is answered, load uses the
    // data it has, and only reload asks again.
    const all = Promise.all([resource.load(), resource.reload(), resource.load()])
    asked[0]!.answer(['mill 1'])
    await all
    await resource.load()
    expect([asked.length, resource.data]).toEqual([1, ['mill 1']])
    void resource.reload()
    expect(asked.length).toBe(2)
  })

  it('loads for a new key, and never uses the response for another one', async () => {
    const { park, asked, resource } = mills()
    park.value = 'east'
    // Answered without waiting, so the change of the key must send its request at once. The
    // response for "west" arrives last and must not replace that for "east".
    asked[1]!.answer(['mill 9'])
    asked[0]!.answer(['mill 1'])
    await settled()
    expect([asked.map(({ by }) => by[0]), resource.data]).toEqual([['west', 'east'], ['mill 9']])
  })

  it.each([
    ['the phone is back online', online, 0],
    ['another request gets a response', answered, 1],
  ])('that failed is requested again when %s', async (_, connected, hour) => {
    vi.spyOn(performance, 'now').mockReturnValue(hour * 3_600_000)
    const { asked, resource } = mills()
    asked[0]!.fail(new Error('no network'))
    await settled()
    expect(resource.state).toBe('failed')
    const connection = connected as Ref<boolean>
    // Set to false and settled first, so that the change to true is noticed whatever the value was
    // before.
    connection.value = false
    await settled()
    connection.value = true
    await settled()
    asked[1]!.answer(['mill 1'])
    await settled()
    expect(resource.data).toEqual(['mill 1'])
  })

  it('keeps nothing for the next user, not even the response to a running request', async () => {
    const { park, asked, resource, endSession } = mills()
    asked[0]!.answer(['those of the former user'])
    await settled()
    void resource.reload()
    // The second request is still open when the session ends. Its answer comes after the same key
    // is back, so the key alone can't show that it is outdated. A third request is sent for the
    // new user.
    endSession()
    park.value = 'west'
    asked[1]!.answer(['those of the former user'])
    await settled()
    expect([resource.state, resource.data, asked.length]).toEqual(['loading', [], 3])
  })

  it('keeps its old data if a refresh fails, and retries after a first failure', async () => {
    const { asked, resource } = mills()
    asked[0]!.fail(new Error('offline'))
    await settled()
    expect(resource.state).toBe('failed')
    // After a failure without data load asks again, although it wouldn't once data has arrived.
    void resource.load()
    asked[1]!.answer(['mill 1'])
    await settled()
    void resource.reload()
    asked[2]!.fail(new Error('offline'))
    await settled()
    // A failed refresh sets error but leaves the state at "ready", so a page can go on showing
    // what it has.
    expect([resource.state, resource.data, resource.error]).toEqual(['ready', ['mill 1'], new Error('offline')])
  })

  it('shows the data stored on the phone while it reloads', async () => {
    const first = mills({ persist: 'forum' })
    first.asked[0]!.answer(['mill 1'])
    await settled()

    // A second resource with the same persist name finds the data that the first one stored. It is
    // ready and busy at once.
    const { park, asked, resource } = mills({ persist: 'forum' })
    expect([resource.state, resource.data, resource.busy]).toEqual(['ready', ['mill 1'], true])
    asked[0]!.fail(new Error('offline'))
    await settled()
    expect([resource.data, resource.error]).toEqual([['mill 1'], new Error('offline')])
    park.value = 'east'
    // The stored data belongs to "west". For another key the resource starts empty instead of
    // showing it.
    expect([resource.state, resource.data]).toEqual(['loading', []])
  })
})
