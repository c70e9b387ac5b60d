import { definePage } from '@/core'

export const chairmanMail = definePage('mod/main/chairmanMail', { title: 'mail', load: () => import('@/home/pages/ComingTab.vue'), entry: true })
