import '@/platform/olderPhones'
import './features'
import { startApp } from './start'

startApp().catch(error => {
  console.error('[app]', error)
  document.documentElement.className = 'stuck' // index.html offers another try
})
