/** Every piece of the kit with sample data: `npx vite`, then /tests/gallery/?dark&ug#/gallery/table */
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import App from '@/app/App.vue'
import { definePage, startPages } from '@/core'
import { storage } from '@/platform'
import { initLocale } from '@/texts'
import '@/theme/tokens.css'

const asked = new URLSearchParams(location.search)
storage.set('currentLang', asked.has('ug') ? 'ug-CN' : 'zh-CN')
document.documentElement.dataset.theme = asked.has('dark') ? 'dark' : 'light'
await initLocale()

const parts = { pieces: () => import('./Pieces.vue'), table: () => import('./Table.vue'), repairs: () => import('./Repairs.vue'), charts: () => import('./Charts.vue'), form: () => import('./Form.vue') }
for (const [name, load] of Object.entries(parts)) definePage(`gallery/${name}`, { title: { text: name }, open: true, entry: true, load })

const app = createApp(App).use(createPinia())
startPages()
app.mount('#app')
