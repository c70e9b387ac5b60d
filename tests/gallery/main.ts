/** Every piece of the kit with sample data: `npx vite`, then /tests/gallery/?show=table&dark&ug */
import { createApp } from 'vue'
import '@/theme/tokens.css'
import { storage } from '@/platform'
import { initLocale } from '@/texts'

const asked = new URLSearchParams(location.search)
storage.set('currentLang', asked.has('ug') ? 'ug-CN' : 'zh-CN')
document.documentElement.dataset.theme = asked.has('dark') ? 'dark' : 'light'
await initLocale()
const { default: Gallery } = await import('./Gallery.vue')
createApp(Gallery, { show: asked.get('show') }).mount('#app')
