/** Every piece of the kit with sample data: `npx vite`, then /tests/gallery/?dark&ug#/gallery/table */
import { startApp } from '@/app/start'
import { definePage } from '@/core'
import { setDark, storage } from '@/platform'
import '@/features/account/routes'
import './home'

const asked = new URLSearchParams(location.search)
storage.set('currentLang', asked.has('ug') ? 'ug-CN' : 'zh-CN')
setDark(asked.has('dark'))

const parts = {
  pieces: () => import('./Pieces.vue'),
  table: () => import('./Table.vue'),
  list: () => import('./List.vue'),
  repairs: () => import('./Repairs.vue'),
  charts: () => import('./Charts.vue'),
  form: () => import('./Form.vue'),
  ranking: () => import('./Ranking.vue'),
  media: () => import('./Media.vue'),
  pickers: () => import('./Pickers.vue'),
  people: () => import('./People.vue'),
  rich: () => import('./Rich.vue'),
  logins: () => import('./Logins.vue'),
}
for (const [name, load] of Object.entries(parts)) definePage(`gallery/${name}`, { title: { text: name }, open: true, entry: true, load })

startApp()
