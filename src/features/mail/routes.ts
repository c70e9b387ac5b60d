/*
 * Defines the three pages for letters to the chairman, each imported only when it is loaded; the
 * detail page takes an `id` in its query.
 */
import { definePage } from '@/core'

export const chairmanMail = definePage('mod/main/chairmanMail', { title: 'mail', load: () => import('./pages/Mail.vue'), entry: true })
export const mailHistory = definePage('mod/chairmanMail/chairmanMailHistory', {
  title: 'chairmanMail_module.history',
  load: () => import('./pages/MailHistory.vue'),
})
export const mailDetail = definePage<'id'>('mod/chairmanMail/chairmanMailDetail', {
  title: 'chairmanMail_module.detail',
  load: () => import('./pages/MailDetail.vue'),
})
