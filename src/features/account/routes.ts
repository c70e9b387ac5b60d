import { definePage } from '@/core'

export const login = definePage<'redirect'>('mod/main/login', {
  title: 'login',
  load: () => import('./pages/Login.vue'),
  open: true,
  texts: 'login',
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

export const forgetPassword = definePage<'phone'>('mod/account/forgetPassword', {
  title: 'forgot_password',
  load: () => import('./pages/ForgetPassword.vue'),
  open: true,
})

/**
 * Signs in the user of another app, which opens this page with a token. The query key `redirect` names the page to
 * open next; all unknown query keys are passed on to that page.
 */
export const sso = definePage<string>('mod/auth/sso', {
  title: 'sso_login',
  load: () => import('./pages/SsoLogin.vue'),
  open: true,
  entry: true,
})

export const userAgreement = definePage('mod/agreement/user', {
  title: 'agreement_module.userAgreement',
  load: () => import('./pages/Agreement.vue'),
  props: { name: 'user' },
  open: true,
})

export const privacyPolicy = definePage('mod/agreement/privacy', {
  title: 'agreement_module.privacyPolicy',
  load: () => import('./pages/Agreement.vue'),
  props: { name: 'privacy' },
  open: true,
})

// Pages about the user's growth level and points

export const accountLevel = definePage('mod/account/accountLevel', {
  title: 'account.accountLevel',
  load: () => import('./pages/Growth.vue'),
})
export const growthDetail = definePage('mod/account/accountLevelDetail', {
  title: 'growthValueDetail',
  load: () => import('./pages/GrowthDetail.vue'),
})
export const growthRules = definePage('mod/account/accountLevelRule', {
  title: 'levelRules',
  load: () => import('./pages/GrowthRules.vue'),
})
