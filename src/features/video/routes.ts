import { definePage } from '@/core'

export const video = definePage('mod/main/video', { title: 'video', load: () => import('@/home/pages/ComingTab.vue'), entry: true })
