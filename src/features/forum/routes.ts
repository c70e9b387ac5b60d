import { definePage } from '@/core'

export const forum = definePage('mod/main/forum', { title: 'forum', load: () => import('@/home/pages/ComingTab.vue'), entry: true })
