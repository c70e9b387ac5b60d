import { onScopeDispose } from 'vue'

/** What a page can have changed that sections of the home show. */
export type HomeRefreshType =
  | 'repair' | 'checkPoint' | 'shiftNote'
  | 'wiping'
  | 'dormitory'
  | 'roving' | 'rollerAbnormal' | 'rollerRegrind'
  | 'dailyWorkRecord' | 'dustCleaningRecord' | 'cottonPlate'

type Reload = () => unknown

const sections = new Set<{ type?: HomeRefreshType, reload: Reload }>()

/** Called by a page that changed something, when it goes away: the home's sections that show it load again. Without a type all do. */
export function triggerRefresh(type?: HomeRefreshType) {
  for (const section of [...sections]) if (!type || section.type === type) section.reload()
}

/** Loads a section again whenever a page triggers `type`, for as long as the section lives. */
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
