import { addMoreIcons } from '@/theme/moreIcons'

/** Importing these files declares the pages and home sections of every feature. */
import.meta.glob(['../home/{routes,home}.ts', '../features/*/{routes,home}.ts'], { eager: true })

addMoreIcons()
