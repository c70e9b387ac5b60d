import { definePage } from '@/core'

export const login = definePage('mod/main/login', {
  title: 'login',
  load: () => import('./pages/Login.vue'),
  open: true,
  entry: true,
})

export const me = definePage('mod/main/me', {
  title: 'my',
  load: () => import('./pages/Me.vue'),
  entry: true,
})

export const changePassword = definePage('mod/account/changePassword', {
  title: 'changePassword',
  load: () => import('./pages/ChangePassword.vue'),
})

export const forgetPassword = definePage<'phone'>('mod/account/forgetPassword', { title: 'forgot_password', open: true })

export const userAgreement = definePage('mod/agreement/user', {
  title: 'agreement_module.userAgreement',
  load: () => import('./pages/UserAgreement.vue'),
  open: true,
})

export const privacyPolicy = definePage('mod/agreement/privacy', {
  title: 'agreement_module.privacyPolicy',
  load: () => import('./pages/PrivacyPolicy.vue'),
  open: true,
})
