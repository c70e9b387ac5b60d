import { effectScope, watch } from 'vue'
import { onSessionEnd, type UserDataName } from '@/core'
import { currentTime } from '@/platform'
import { keepOnPhone } from './keepOnPhone'
import { createLoader, type Loader, type Request } from './loader'
import { renewIfOutdated } from './renewal'
import { retries } from './retries'

interface ResourceRequest<K, T> extends Request<K, T> {
  /** The storage key for the latest response. The next start of the app shows it while it reloads. */
  persist?: UserDataName
}

/**
 * Reference data that all pages share. It loads at its first use and when its key changes, and is cleared at the end
 * of the session. Calls during a request wait for its response.
 */
export function createResource<K, T>({ persist, ...request }: ResourceRequest<K, T>): Loader<T> {
  const resource = createLoader(request)
  const { reload, renew } = resource
  resource.reload = () => resource.busy ? resource.load() : reload()
  resource.renew = () => resource.busy ? resource.load() : renew()
  onSessionEnd(resource.clear)

  const untilTheAppEnds = effectScope(true)
  untilTheAppEnds.run(() => {
    if (persist) keepOnPhone(resource, persist)
    watch(() => resource.key, key => { if (key) void resource.reload() }, { immediate: true, flush: 'sync' })
    watch(retries, () => { if (resource.error) void resource.reload() })
    watch(() => currentTime(), () => { if (resource.error) renewIfOutdated(resource) })
  })
  return resource
}
