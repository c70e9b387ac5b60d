import { onScopeDispose } from 'vue'

/**
 * Kinds of records that other people may change while the user looks at them on a page. When the user leaves such a
 * page, the home cards with these records reload.
 */
export type HomeRefreshType = 'repair' | 'checkPoint' | 'wiping' | 'roving'

type Reload = () => unknown

const sections = new Set<{ type?: HomeRefreshType, reload: Reload }>()

/**
 * Reloads the home cards that show this kind of record, or all cards if `type` is missing. Pages with such records
 * call this function when the user leaves them.
 */
export function triggerRefresh(type?: HomeRefreshType) {
  for (const section of [...sections]) if (!type || section.type === type) section.reload()
}

/** Calls `refresh` whenever `triggerRefresh` is called for this type, until the component is unmounted. */
export function useHomeRefreshEvent(type: HomeRefreshType | undefined, refresh: () => Promise<unknown>) {
  const section = { type, reload: oneAtATime(refresh) }
  sections.add(section)
  onScopeDispose(() => sections.delete(section))
}

/**
 * Returns a function that never runs `action` twice at the same time. Calls at the same moment start a single run.
 * Calls during a run start one more run after it.
 */
function oneAtATime(action: () => Promise<unknown>): Reload {
  let running = false
  let again = false
  return async () => {
    again = true
    if (running) return
    running = true
    await null
    while (again) {
      again = false
      await action().catch(error => console.error('[home]', error))
    }
    running = false
  }
}
