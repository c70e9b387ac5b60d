import { computed, nextTick, ref, watch } from 'vue'
import { apiGet, flag, onPulldownRefresh, protect, showError, usePageShown, useSystemStore } from '@/core'
import { noteChange, useReloadPage, useShiftStore } from '@/kit'
import { inFront } from '@/platform'
import { useHomeModuleStore } from './folds/store'
import { homeOf } from './homes'
import { sectionOf } from './sections'

const pollEvery = 5_000

/** The cards on the signed-in user's home. */
export function useHome() {
  const system = useSystemStore()
  const shifts = useShiftStore()
  const folds = useHomeModuleStore()
  const shown = usePageShown()

  const cards = computed(() => homeOf(system.currentRole, system.isHQGLYRole)
    .filter(({ section, permissions }) => sectionOf(section) && (!permissions || system.checkAuth(permissions))))
  const more = computed(() => cards.value.map(({ section }) => sectionOf(section)?.more).find(page => page))

  const needRefreshKey = ref(0)
  const reloadPage = useReloadPage()

  /** Returns the cards to the newest period. */
  async function startAnew() {
    void folds.initialize()
    needRefreshKey.value++
    await nextTick()
  }

  onPulldownRefresh(async () => {
    // The rights of a user who manages dormitories can change from day to day, so they are loaded again.
    if (system.isHQGLYRole || !system.sessionProfileReady) await protect(system.reloadSessionInfo)
    await startAnew()
    noteChange() // Makes the cards out of view reload once the user scrolls to them.
    await reloadPage()
    const { error } = shifts.schedules
    if (error) showError(error)
  })

  // If another page is on top when the app returns to the foreground, the cards keep the periods that the user has chosen.
  watch([inFront, shown], ([, isShown], [wasInFront]) => { if (isShown && !wasInFront) void startAnew() })

  /** Asks the back end every few seconds whether the repair worker's tasks have changed. */
  watch(() => shown.value && system.currentRole === 'XSWXG_USER', (asking, _, stop) => {
    if (!asking) return
    const timer = setInterval(async () => {
      const changed = await apiGet('admin/pushApp/isRefresh', flag).catch(() => false)
      if (changed) noteChange()
    }, pollEvery)
    stop(() => clearInterval(timer))
  }, { immediate: true })

  return { cards, more, needRefreshKey }
}
