import { onScopeDispose } from 'vue'

/** What a page can have changed that sections of the home show. */
export type HomeRefreshType =
  | 'task' | 'repair' | 'checkPoint'
  | 'wiping' | 'wipingHandOver' | 'wipingZone'
  | 'roving' | 'rollerAbnormal' | 'rollerRegrind'
  | 'dailyWorkRecord' | 'dustCleaningRecord' | 'cottonPlate'

type Reload = () => unknown

const reloads = new Map<HomeRefreshType, Set<Reload>>()

/** Called by a page that changed something, when it goes away: the home's sections that show it load again. */
export function triggerRefresh(type: HomeRefreshType) {
  for (const reload of [...reloads.get(type) ?? []]) reload()
}

/** Loads a section again whenever a page triggers `type`, for as long as the section lives. */
export function useHomeRefreshEvent(type: HomeRefreshType, refresh: () => Promise<unknown>) {
  const reload = oneAtATime(refresh)
  const registered = reloads.get(type) ?? new Set()
  reloads.set(type, registered.add(reload))
  onScopeDispose(() => registered.delete(reload))
}

/** Calls during a run make one more run after it, however many they are. */
function oneAtATime(action: () => Promise<unknown>): Reload {
  let running = false
  let again = false
  return async () => {
    again = true
    if (running) return
    running = true
    while (again) {
      again = false
      await action().catch(error => console.error('[home]', error))
    }
    running = false
  }
}
