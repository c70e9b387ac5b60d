import { definePage } from '@/core'

export const home = definePage('mod/main/home', {
  title: 'home',
  load: async () => {
    const [page, { fetchFirstCards }] = await Promise.all([import('./pages/Home.vue'), import('./useHome')])
    fetchFirstCards()
    return page
  },
  entry: true,
})

export const notificationList = definePage('mod/message/notificationList', { title: 'notificationTitle' })
export const notificationDetail = definePage<'id'>('mod/message/notificationDetail', { title: 'notificationDetail' })
