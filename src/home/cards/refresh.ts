import { onScopeDispose } from 'vue'

/**
 * Kinds of records that other people change while the user looks at them on a page. After the user's own changes the
 * home reloads without these.
 */
export type HomeRefreshType = 'repair' | 'checkPoint' | 'wiping' | 'roving'

type Reload = () => unknown

const sections = new Set<{ type?: HomeRefreshType, reload: Reload }>()

/**
 * Reloads the home sections that show this type of record, or all sections without a type. Pages with such records
 * call it when they close.
 */
export function triggerRefresh(type?: HomeRefreshType) {
  for (const section of [...sections]) if (!type || section.type === type) section.reload()
}

/** Reloads a section whenever `type` is triggered, until the component is unmounted. */
export function useHomeRefreshEvent(type: HomeRefreshType | undefined, refresh: () => Promise<unknown>) {
  const section = { type, reload: oneAtATime(refresh) }
  sections.add(section)
  onScopeDispose(() => sections.delete(section))
}

/** Runs an action one at a time. Calls at the same moment cause one run. Calls during a run cause one more run after it. */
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
