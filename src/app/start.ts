import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { startPages, startSession } from '@/core'
import { followFront, followNetwork, showTheme } from '@/platform'
import { initLocale } from '@/texts'
import '@/theme/tokens.css'
import App from './App.vue'

/** Starts the app on the pages that are declared by now. */
export async function startApp() {
  showTheme()
  followFront()
  followNetwork()
  await initLocale()

  const app = createApp(App)
  app.use(createPinia())
  app.config.errorHandler = error => console.error('[app]', error)
  startPages()
  startSession()
  app.mount('#app')

  void import('vant/es/icon/index.css?font')
}
