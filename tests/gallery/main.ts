/** Shared components with sample data: `npx vite`, then /tests/gallery/?dark&ug#/gallery/table */
import '@/platform/olderPhones'
import type { Component } from 'vue'
import { startApp } from '@/app/start'
import { definePage } from '@/core'
import { addMoreIcons } from '@/theme/moreIcons'
import { storage } from '@/platform'
import '@/features/account/routes'
import './home'

const query = new URLSearchParams(location.search)
storage.set('currentLang', query.has('ug') ? 'ug-CN' : 'zh-CN')
storage.set('isDark', query.has('dark'))

/** Each component beside this file is a page. Its address is its name in lower case. */
const parts = import.meta.glob<{ default: Component }>('./*.vue')
for (const [file, load] of Object.entries(parts)) {
  const name = file.slice(2, -4).toLowerCase()
  definePage(`gallery/${name}`, { title: { text: name }, open: true, entry: true, load })
}

addMoreIcons()
startApp()
