/*
 * Defines three timed journeys through the account pages: a cold start, a login, and a visit to a
 * page and back. Where a journey needs a starting state, `prepare` builds it and `run` holds just
 * the steps from there on. The login journey carries its form function from one to the other in
 * `sendForm`.
 */
import type { Page } from '@playwright/test'
import type { Measure } from '../../../../tests/measure'
import { openLogin } from './loginForm'

const loginForm = (page: Page) => page.getByPlaceholder('账号名').waitFor()
const tabBar = (page: Page) => page.getByRole('navigation').first().waitFor()

/**
 * `prepare` sets this and `run` calls it, so the captcha is already being recorded when `run`
 * starts.
 */
let sendForm: () => Promise<void>

export default [
  {
    name: 'cold start to the login form',
    run: async page => {
      await page.goto('')
      await loginForm(page)
    },
  },
  {
    name: 'login to a usable home',
    async prepare(page) {
      await page.addInitScript(() => localStorage.setItem('zel-first-login-done', 'true'))
      await page.goto('')
      await loginForm(page)
      await page.getByText('阅读并同意').tap()
      const signIn = await openLogin(page)
      sendForm = () => signIn('xswxg', 'mill1234')
      await page.waitForTimeout(3000) // A user takes at least this long to type.
    },
    run: async page => {
      await sendForm()
      await tabBar(page)
    },
  },
  {
    name: 'opening and leaving a page',
    user: 'xswxg',
    async prepare(page) {
      await page.goto('#/mod/main/me')
      await page.getByText('修改密码').waitFor()
    },
    run: async page => {
      await page.getByText('修改密码').tap()
      await page.getByPlaceholder('设置新密码').waitFor()
      await page.goBack()
      // The logout button belongs to the first page, so seeing it proves that the way back has
      // finished.
      await page.getByText('退出登录').waitFor()
    },
  },
] satisfies Measure[]
