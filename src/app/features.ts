import { addMoreIcons } from '@/kit/icons/more'

/** Every feature declares its pages and home sections as it is imported. */
import.meta.glob(['../home/{routes,home}.ts', '../features/*/{routes,home}.ts'], { eager: true })

addMoreIcons()
