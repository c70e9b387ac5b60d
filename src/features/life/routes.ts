/*
 * Defines three pages by their path, the key of their title and a function that imports their
 * component. Since `load` is a function, importing these definitions doesn't load the components
 * themselves.
 */
import { definePage } from '@/core'

export const contacts = definePage('mod/mylife/logisticsStaffContact', {
  title: 'logistics_staff_module.title',
  load: () => import('./pages/Contacts.vue'),
})

/** The query key `parkId` selects one of the user's parks. */
export const recharge = definePage<'parkId'>('mod/mylife/recharge', {
  title: 'mylife_module.recharge',
  load: () => import('./pages/Recharge.vue'),
})

export const doorPasswords = definePage('mod/account/accountRoomKey', {
  title: 'me_module.dormitoryKeyPassword',
  load: () => import('./pages/DoorPasswords.vue'),
})
