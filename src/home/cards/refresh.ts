import { onScopeDispose } from 'vue'

/** The records that other people change while the user looks at them on a page. The home renews by itself after the user's own changes. */
export type HomeRefreshType = 'repair' | 'checkPoint' | 'wiping' | 'roving'

type Reload = () => unknown

const sections = new Set<{ type?: HomeRefreshType, reload: Reload }>()

/** Loads the home's sections of a type again. Called by a page that showed such records, when it goes away. Without a type all load. */
export function triggerRefresh(type?: HomeRefreshType) {
  for (const section of [...sections]) if (!type || section.type === type) section.reload()
}

/** Loads a section again whenever `type` is triggered, for as long as the section lives. */
export function useHomeRefreshEvent(type: HomeRefreshType | undefined, refresh: () => Promise<unknown>) {
  const section = { type, reload: oneAtATime(refresh) }
  sections.add(section)
  onScopeDispose(() => sections.delete(section))
}

/** Calls that come together make one run, and those during a run one more after it. */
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
