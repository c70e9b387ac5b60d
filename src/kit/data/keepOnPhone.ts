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

/** Keeps the latest answer of a loader: the next start of the app shows it while it asks anew. It goes with the session of its user. */
export function keepOnPhone<T, Kept = T>(loader: Loader<T>, name: string, packing?: Packing<T, Kept>) {
  const { pack, unpack } = packing ?? { pack: (data: T) => data, unpack: (kept: T) => kept } as unknown as Packing<T, Kept>
  if (!names.has(name)) onSessionEnd(() => storage.remove(name))
  names.add(name)

  watch(() => loader.key, key => {
    const kept = key ? storage.get<{ key: string, data: Kept }>(name) : undefined
    const data = kept && kept.key === key ? unpack(kept.data) : undefined
    if (data) loader.restore(data)
  }, { immediate: true, flush: 'sync' })
  watch(() => loader.data, data => {
    if (loader.state === 'ready') storage.set(name, { key: loader.key, data: pack(data) })
  })
}
