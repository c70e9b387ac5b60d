import '@/platform/olderPhones'
import { restOfPages } from '@/core'
import '@/features/account/routes'
import '@/home/routes'
import { startApp } from './start'

restOfPages(() => import('./features'))

startApp().catch(error => {
  console.error('[app]', error)
  document.documentElement.className = 'stuck' // Makes index.html show a button to try again.
})
