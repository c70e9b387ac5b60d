import { watch } from 'vue'
import type { UserDataName } from '@/core'
import { storage } from '@/platform'
import type { Loader } from './loader'

/** Converts data that can't be stored as it is. */
interface Packing<T, Kept> {
  pack: (data: T) => Kept
  /** Returns undefined if the data belongs to another user. */
  unpack: (kept: Kept) => T | undefined
}

/** The number of responses that are stored for a loader, one for each key. A key is for example a tab or a search text. */
const mostStoredResponses = 12

/**
 * Stores the latest responses of a loader on the phone. The next start of the app shows them while it reloads. They
 * are deleted at the end of the session.
 */
export function keepOnPhone<T, Kept = T>(loader: Loader<T>, name: UserDataName, packing?: Packing<T, Kept>) {
  const { pack, unpack } = packing ?? { pack: (data: T) => data, unpack: (kept: T) => kept } as unknown as Packing<T, Kept>

  function readStored() {
    const kept = storage.get<{ key: string, data: Kept }[]>(name)
    return Array.isArray(kept) ? kept : []
  }

  watch(() => loader.key, key => {
    const kept = key ? readStored().find(answer => answer.key === key) : undefined
    const data = kept && unpack(kept.data)
    if (data) loader.restore(data)
  }, { immediate: true, flush: 'sync' })
  watch(() => loader.data, data => {
    const { key, state } = loader
    if (state !== 'ready' || !key) return
    storage.set(name, [{ key, data: pack(data) }, ...readStored().filter(answer => answer.key !== key)].slice(0, mostStoredResponses))
  })
}
