import '@/platform/olderPhones'
import './features'
import { startApp } from './start'

startApp()
