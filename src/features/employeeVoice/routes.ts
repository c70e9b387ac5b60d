/*
 * Defines the pages to write a letter, list the user's own and read one. Only the last takes a
 * query key, the `id` of the letter.
 */
import { definePage } from '@/core'

export const employeeVoice = definePage('mod/mylife/employeeVoice', {
  title: 'employeeVoice',
  load: () => import('./pages/EmployeeVoice.vue'),
})
export const ownLetters = definePage('mod/mylife/employeeVoiceHistory', {
  title: 'employeeVoice_module.history',
  load: () => import('./pages/Letters.vue'),
})
export const letterDetail = definePage<'id'>('mod/mylife/employeeVoiceDetail', {
  title: 'employeeVoice_module.detail',
  load: () => import('./pages/LetterDetail.vue'),
})
