import { createPinia } from 'pinia'
import { createApp, watch } from 'vue'
import { chooseBackEnd, declareRest, firstPageLoaded, isAppDebugEnabled, startPages, startSession, topPage, useSystemStore } from '@/core'
import { afterPaint, dropStrayTaps, followFront, followNetwork, followTime, followTouches, limitScaleOnFocus, records, showTheme } from '@/platform'
import { initLocale } from '@/texts'
import '@/theme/tokens.css'
import App from './App.vue'
import { logUnhandledErrors } from './failures'

const minute = 60_000
const hour = 60 * minute

/** Starts the app. Only the home page and those of the account are declared yet; the other pages follow after the first paint. */
export async function startApp() {
  showTheme()
  followFront()
  followNetwork()
  followTouches()
  followTime()
  dropStrayTaps()
  limitScaleOnFocus()

  const app = createApp(App)
  app.use(createPinia())
  logUnhandledErrors(app)
  if (isAppDebugEnabled) (await import('@/features/settings/debug')).watchApp()
  await chooseBackEnd()
  await startPages()
  startSession()
  await Promise.all([initLocale(topPage.value?.page.texts), firstPageLoaded()])
  app.mount('#app')
  afterPaint(() => {
    void declareRest().catch(() => {}) // A failure is ignored: the pages load again when the user opens one of them.
  })

  // The first cleaning waits a minute: it needs the back end's time, which comes with the first response.
  setTimeout(records.removeExpired, minute)
  setInterval(records.removeExpired, hour)
  void signedIn().then(() => import('@/kit/sending/returnToForm')).then(({ tellOfAwaitedForms }) => tellOfAwaitedForms())
}

/**
 * Resolves once a user is signed in. Parts that only signed-in users need load afterwards, so that the login page
 * appears sooner.
 */
const signedIn = () => new Promise<void>(resolve => {
  const system = useSystemStore()
  watch(() => system.sessionInfo, info => { if (info) resolve() }, { immediate: true })
})
