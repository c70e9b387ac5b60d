import { definePage } from '@/core'

/** `parkId` selects one of the user's parks. */
export const checkIn = definePage<'parkId'>('mod/mylife/checkIn', {
  title: 'checkInApplication_module.title',
  load: () => import('./pages/CheckIn.vue'),
})

const ofStay = (path: string, title: 'checkOutApplication_module.title' | 'home_top_section.changeRoom', of: 'checkOut' | 'roomChange') =>
  definePage<'parkId' | 'parkCode'>(path, { title, load: () => import('./pages/OfStay.vue'), props: { of } })

export const checkOut = ofStay('mod/mylife/checkOut', 'checkOutApplication_module.title', 'checkOut')
export const roomChange = ofStay('mod/mylife/changeRoom', 'home_top_section.changeRoom', 'roomChange')

const history = (path: string, of: 'checkIn' | 'checkOut' | 'roomChange') => definePage(path, {
  title: 'checkInApplication_module.historyRecord',
  load: () => import('./pages/OwnRequests.vue'),
  props: { of },
})

export const checkInHistory = history('mod/mylife/checkInHistory', 'checkIn')
export const checkOutHistory = history('mod/mylife/checkOutHistory', 'checkOut')
export const roomChangeHistory = history('mod/mylife/changeRoomHistory', 'roomChange')

// For administrators. `source` is the kind: 1 check-in, 2 check-out, 3 room change.

/** The approved requests of a month, with tabs for those to be handled and those handled. */
export const agreedRequests = definePage<'source' | 'yearMonth'>('mod/HQGLY/application/appliRoomList', {
  title: { text: '' },
  load: () => import('./pages/AgreedRequests.vue'),
})

/** Requests that wait for a decision */
export const requestTasks = definePage<'source'>('mod/HQGLY/application/applicationRoom', {
  title: { text: '' },
  load: () => import('./pages/RequestTasks.vue'),
})
