import { effectScope, watch } from 'vue'
import { onSessionEnd } from '@/core'
import { keepOnPhone } from './keepOnPhone'
import { createLoader, type Loader, type Request } from './loader'
import { retries } from './retries'

interface ResourceRequest<K, T> extends Request<K, T> {
  /** The name under which the phone keeps the latest answer: the next start of the app shows it while it asks anew. */
  persist?: string
}

/**
 * Reference data that all pages share. It loads when it is first used and again when its key changes,
 * and goes with the session of its user. Whoever asks while a request is under way waits for its answer.
 */
export function createResource<K, T>({ persist, ...request }: ResourceRequest<K, T>): Loader<T> {
  const resource = createLoader(request)
  const { reload } = resource
  resource.reload = () => resource.busy ? resource.load() : reload()
  onSessionEnd(resource.clear)

  const untilTheAppEnds = effectScope(true)
  untilTheAppEnds.run(() => {
    if (persist) keepOnPhone(resource, persist)
    watch(() => resource.key, key => { if (key) void resource.reload() }, { immediate: true, flush: 'sync' })
    watch(retries, () => { if (resource.error) void resource.reload() })
  })
  return resource
}
