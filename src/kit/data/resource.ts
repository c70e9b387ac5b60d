import { watch } from 'vue'
import { onSessionEnd } from '@/core'
import { createLoader, type Loader, type Request } from './loader'

/**
 * Reference data that all pages share. It loads when it is first used and again when its key changes,
 * and goes with the session of its user.
 */
export function createResource<K, T>(request: Request<K, T>): Loader<T> {
  const resource = createLoader(request)
  watch(() => resource.key, key => { if (key) void resource.load() }, { immediate: true })
  onSessionEnd(resource.clear)
  return resource
}
