import './pages'
import { startApp } from '@/app/start'

startApp()
