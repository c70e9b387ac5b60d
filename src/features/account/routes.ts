import { definePage } from '@/core'

export const login = definePage('mod/main/login', {
  title: 'login',
  load: () => import('./pages/Login.vue'),
  open: true,
  entry: true,
})
