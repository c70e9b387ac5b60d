import { onScopeDispose, watch } from 'vue'
import { createLoader, type Load, type Request } from './loader'

/**
 * Loads what a component shows. A new key loads by itself; without a key nothing is asked.
 *
 *     const breaks = useLoad({ key: () => shift.params, load: getBreaks, empty: [] })
 */
export function useLoad<K, T>(request: Request<K, T>): Load<T> {
  const loader = createLoader(request)
  watch(() => loader.key, key => { if (key !== null && !loader.running) void loader.ask() }, { immediate: true })
  onScopeDispose(loader.clear)

  return {
    get data() { return loader.data },
    get state() { return loader.state },
    get error() { return loader.error },
    get busy() { return loader.running !== null },
    reload: () => loader.ask().then(() => {}, () => {}),
  }
}
