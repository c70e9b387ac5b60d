import './pages'
import { startApp } from '@/app/start'
import { addMoreIcons } from '@/kit/icons/more'

addMoreIcons()
startApp()
