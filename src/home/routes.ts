/*
 * Defines the pages for the home and its notices, whose components are imported only when load is
 * called.
 */
import { definePage } from '@/core'

export const home = definePage('mod/main/home', {
  title: 'home',
  async load() {
    // Both parts start at once, and the page waits for the slower one. If either rejects, load
    // rejects too.
    const [page] = await Promise.all([import('./pages/Home.vue'), import('./firstCard').then(({ loadFirstCard }) => loadFirstCard())])
    return page
  },
  texts: 'home',
  entry: true,
})

export const notificationList = definePage('mod/message/notificationList', {
  title: 'notificationTitle',
  load: () => import('./notices/NoticeList.vue'),
})

export const notificationDetail = definePage<'id'>('mod/message/notificationDetail', {
  title: 'notificationDetail',
  load: () => import('./notices/NoticeDetail.vue'),
})
