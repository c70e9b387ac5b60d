import '@/platform/olderPhones'
import { startApp } from './start'

import.meta.glob(['../home/routes.ts', '../features/*/routes.ts'], { eager: true })

startApp()
