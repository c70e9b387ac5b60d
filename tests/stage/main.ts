/*
 * Registers the pages beside it, then starts the app.
 */
import './pages'
import { startApp } from '@/app/start'
import { addMoreIcons } from '@/theme/moreIcons'

addMoreIcons()
startApp()
