import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { firstPageLoaded, isAppDebugEnabled, startPages, startSession } from '@/core'
import { followFront, followNetwork, records, showTheme } from '@/platform'
import { initLocale } from '@/texts'
import '@/theme/tokens.css'
import App from './App.vue'
import { noteFailures } from './failures'

/** Starts the app on the pages that are declared by now. */
export async function startApp() {
  showTheme()
  followFront()
  followNetwork()

  const app = createApp(App)
  app.use(createPinia())
  noteFailures(app)
  if (isAppDebugEnabled) (await import('@/features/settings/debug')).watchApp()
  startPages()
  startSession()
  await Promise.all([initLocale(), firstPageLoaded()])
  app.mount('#app')

  void records.removeExpired()
}
