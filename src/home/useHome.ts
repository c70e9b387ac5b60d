import { computed, ref, watch } from 'vue'
import { apiGet, flag, onPulldownRefresh, protect, showError, usePageShown, useSystemStore } from '@/core'
import { changes, staleAfter, useFactoryStore, useShiftStore } from '@/kit'
import { currentTime, inFront, now } from '@/platform'
import { triggerRefresh } from './cards/refresh'
import { useHomeModuleStore } from './folds/store'
import { homeOf, parkHomes } from './homes'
import { card, notice } from './homes/card'
import { sectionOf } from './sections'

/** The last card of every home. */
const life = card('HomeMyLife')

const pollEvery = 5_000

/** The cards of the signed-in user's home, and the times when they reload. */
export function useHome() {
  const system = useSystemStore()
  const shifts = useShiftStore()
  const folds = useHomeModuleStore()
  const shown = usePageShown()

  const cards = computed(() => {
    const home = [...homeOf(system.currentRole, system.isHQGLYRole), life]
    const visibleCards = home.filter(({ section, permissions }) => sectionOf(section) && (!permissions || system.checkAuth(permissions)))
    if (visibleCards.some(({ section }) => section === notice.section)) return visibleCards
    // The newest notice follows the top card.
    const top = visibleCards.findIndex(({ section }) => section.startsWith('HomeTopSection')) + 1
    return [...visibleCards.slice(0, top), notice, ...visibleCards.slice(top)]
  })
  const more = computed(() => cards.value.map(({ section }) => sectionOf(section)?.more).find(page => page))

  const needRefreshKey = ref(0)

  async function refresh() {
    void folds.initialize()
    if (parkHomes.some(role => role === system.currentRole)) void useFactoryStore().factories.reload()
    await shifts.loadShiftSchedule(true)
    needRefreshKey.value++
  }

  onPulldownRefresh(async () => {
    // The permissions of a logistics administrator can change from day to day.
    if (system.isHQGLYRole || !system.sessionProfileReady) await protect(system.reloadSessionInfo)
    await refresh()
    const { error } = shifts.schedules
    if (error) showError(error)
  })

  /** The user was in another app, or on another page, since the home was last visible. */
  let wasInBackground = false
  let lastSeen = now().getTime()
  let seenChanges = changes.value
  watch([inFront, shown, changes], ([front, isShown, latest], [, wasShown]) => {
    if (wasShown) lastSeen = now().getTime()
    const isOutdated = latest !== seenChanges || now().getTime() - lastSeen > staleAfter
    if (isShown && wasInBackground) void refresh()
    // Keeps the shifts that the user had chosen, and reloads their figures.
    else if (isShown && isOutdated) triggerRefresh()
    if (isShown) seenChanges = latest
    if (isShown || !front) wasInBackground = !front
  })

  // Loads the next shift on a home that stays open, even after a failed request. If the shifts could never be loaded,
  // the cards show the error until the user refreshes.
  watch(() => currentTime(), () => { if (shown.value && shifts.schedules.state !== 'failed') void shifts.loadShiftSchedule() })

  /** The back end reports whether a repair worker's tasks have changed. The cards then reload and keep the chosen shifts. */
  watch(() => shown.value && system.currentRole === 'XSWXG_USER', (asking, _, stop) => {
    if (!asking) return
    const timer = setInterval(async () => {
      const changed = await apiGet('admin/pushApp/isRefresh', flag).catch(() => false)
      if (changed) triggerRefresh('repair')
    }, pollEvery)
    stop(() => clearInterval(timer))
  }, { immediate: true })

  return { cards, more, needRefreshKey }
}
