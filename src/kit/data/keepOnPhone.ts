import { watch } from 'vue'
import { onSessionEnd } from '@/core'
import { storage } from '@/platform'
import type { Loader } from './loader'

/** How its data is kept, where that isn't as it comes. */
interface Packing<T, Kept> {
  pack: (data: T) => Kept
  /** Nothing where it isn't for this user. */
  unpack: (kept: Kept) => T | undefined
}

const names = new Set<string>()

/** How many answers of one loader the phone keeps: the newest for each of so many keys, such as boards and searches. */
const mostKept = 12

/**
 * Keeps the latest answers of a loader: the next start of the app shows them while it asks anew. They go with the session
 * of their user.
 */
export function keepOnPhone<T, Kept = T>(loader: Loader<T>, name: string, packing?: Packing<T, Kept>) {
  const { pack, unpack } = packing ?? { pack: (data: T) => data, unpack: (kept: T) => kept } as unknown as Packing<T, Kept>
  if (!names.has(name)) onSessionEnd(() => storage.remove(name))
  names.add(name)

  function answers() {
    const kept = storage.get<{ key: string, data: Kept }[]>(name)
    return Array.isArray(kept) ? kept : []
  }

  watch(() => loader.key, key => {
    const kept = key ? answers().find(answer => answer.key === key) : undefined
    const data = kept && unpack(kept.data)
    if (data) loader.restore(data)
  }, { immediate: true, flush: 'sync' })
  watch(() => loader.data, data => {
    const { key, state } = loader
    if (state !== 'ready' || !key) return
    storage.set(name, [{ key, data: pack(data) }, ...answers().filter(answer => answer.key !== key)].slice(0, mostKept))
  })
}
