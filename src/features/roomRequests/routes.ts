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

// Pages for administrators. `source` selects the kind of request: 1 to move in, 2 to move out, 3 to change the room.

/** The approved requests of a month. One tab shows those that still have to be handled, the other those that are done. */
export const agreedRequests = definePage<'source' | 'yearMonth'>('mod/HQGLY/application/appliRoomList', {
  title: { text: '' },
  load: () => import('./pages/AgreedRequests.vue'),
})

/** The requests that wait for the administrator's decision */
export const requestTasks = definePage<'source'>('mod/HQGLY/application/applicationRoom', {
  title: { text: '' },
  load: () => import('./pages/RequestTasks.vue'),
})
