import '@/platform/olderPhones'
import { startApp } from './start'

import.meta.glob(['../home/{routes,home}.ts', '../features/*/{routes,home}.ts'], { eager: true })

startApp()
