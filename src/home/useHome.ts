import { computed, ref, watch } from 'vue'
import { apiGet, flag, onPulldownRefresh, protect, showError, usePageShown, useSystemStore } from '@/core'
import { changes, staleAfter, useFactoryStore, useShiftStore } from '@/kit'
import { currentTime, inFront, now } from '@/platform'
import { triggerRefresh } from './cards/refresh'
import { useHomeModuleStore } from './folds/store'
import { homeOf, parkHomes } from './homes'
import { card, notice } from './homes/card'
import { sectionOf } from './sections'

/** The last card on every home. */
const life = card('HomeMyLife')

const pollEvery = 5_000

/** The cards on the signed-in user's home. They reload when their data may have changed. */
export function useHome() {
  const system = useSystemStore()
  const shifts = useShiftStore()
  const folds = useHomeModuleStore()
  const shown = usePageShown()

  const cards = computed(() => {
    const home = [...homeOf(system.currentRole, system.isHQGLYRole), life]
    const visibleCards = home.filter(({ section, permissions }) => sectionOf(section) && (!permissions || system.checkAuth(permissions)))
    if (visibleCards.some(({ section }) => section === notice.section)) return visibleCards
    // The card with the newest notice stands below the top card.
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
    // The rights of a user who manages dormitories can change from day to day, so they are loaded again.
    if (system.isHQGLYRole || !system.sessionProfileReady) await protect(system.reloadSessionInfo)
    await refresh()
    const { error } = shifts.schedules
    if (error) showError(error)
  })

  /** Whether the app has been in the background since the home was last visible. */
  let wasInBackground = false
  let lastSeen = now().getTime()
  let seenChanges = changes.value
  watch([inFront, shown, changes], ([front, isShown, latest], [, wasShown]) => {
    if (wasShown) lastSeen = now().getTime()
    const isOutdated = latest !== seenChanges || now().getTime() - lastSeen > staleAfter
    if (isShown && wasInBackground) void refresh()
    // Reloads the figures on the cards, but keeps the shifts that the user has chosen.
    else if (isShown && isOutdated) triggerRefresh()
    if (isShown) seenChanges = latest
    if (isShown || !front) wasInBackground = !front
  })

  // On a home that stays open, loads the next shift when it begins, even after a failed request. If no shifts were
  // ever loaded, nothing happens until the user refreshes the home.
  watch(() => currentTime(), () => { if (shown.value && shifts.schedules.state !== 'failed') void shifts.loadShiftSchedule() })

  /**
   * Asks the back end every few seconds whether the repair worker's tasks have changed. If so, the cards reload, but
   * keep the shifts that the user has chosen.
   */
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
