/*
 * Tests the password login and the life of a session, from the first login through token renewal
 * to logout. Most tests start at the login form through openLogin, which also reads the captcha,
 * while others begin with a signed-in user or a hand-over token. The `world` stands in for the
 * back end: its switches drop, lose, fail or alter replies, and its clock moves hours within
 * moments. Reloads occur throughout, because what the app remembers in localStorage has to survive
 * them.
 */
import type { Page } from '@playwright/test'
import { HOUR, MINUTE } from '@mill/clock'
import { personBy } from '@mill/world/people/people'
import { tokenLives, writeHandover } from '@mill/world/session/tokens'
import { expect, test } from '../../../../tests/fixture'
import { message, pullDown, setVisibility } from '../../../../tests/touch'
import { openLogin } from './loginForm'

const isAtHome = (page: Page) => expect(page).toHaveURL(/#\/mod\/main\/home$/)
const isAtLogin = (page: Page) => expect(page).toHaveURL(/#\/mod\/main\/login$/)

test('the login page explains errors, accepts valid users and remembers them', async ({ openApp }) => {
  const page = await openApp()
  const signIn = await openLogin(page)

  await signIn('xswxg', 'mill1234')
  // Consent is checked before anything else, so even correct details are held back at this point.
  await expect(message(page)).toHaveText('请先阅读并同意协议和隐私政策')
  await page.getByText('阅读并同意', { exact: true }).tap()
  await signIn('xswxg', 'mill1234', '')
  await expect(message(page)).toHaveText('验证码错误')
  await signIn('xswxg', 'mill12345')
  await expect(message(page)).toHaveText('用户名或密码错误')
  await signIn('locked', 'mill1234')
  await expect(message(page)).toHaveText('用户帐号已被锁定')

  await signIn('xswxg', 'mill1234')
  await isAtHome(page)
  await page.reload()
  await isAtHome(page)

  // Removes the session but leaves the saved login, so the form comes up already filled in.
  await page.evaluate(() => localStorage.removeItem('zel-session-state'))
  await page.reload()
  await isAtLogin(page)
  const password = page.getByPlaceholder('密码')
  await expect(password).toHaveValue('mill1234')
  // A remembered password can't be revealed, otherwise anyone holding the phone could read it.
  await expect(page.getByRole('button', { name: '显示密码' })).toBeHidden()
  await password.press('End')
  // One Backspace clears all eight characters of the remembered password, not just the last, so
  // its parts can't be edited.
  await password.press('Backspace')
  await expect(password).toHaveValue('')
  await page.getByRole('button', { name: '登 录', exact: true }).tap()
  await expect(message(page)).toHaveText('请输入密码')
  await password.pressSequentially('xy')
  await expect(password).toHaveValue('xy')

  await page.reload()
  // The reload has filled in the remembered password again, and Enter sends the form without a
  // captcha.
  await password.press('Enter')
  await expect(message(page)).toHaveText('验证码错误')
  // Typing replaces the remembered password: the field holds "xy", not "mill1234xy".
  await password.pressSequentially('xy')
  await expect(password).toHaveValue('xy')
})

test('a user with an initial password has to choose a new one first', async ({ openApp, world }) => {
  const page = await openApp()
  const signIn = await openLogin(page)
  await page.getByText('阅读并同意', { exact: true }).tap()
  await signIn('first', 'mill1234')
  await page.getByRole('button', { name: '立即修改' }).tap()
  await expect(page).toHaveURL(/changePassword/)
  // A reload must not be a way around the compulsory change.
  await page.reload()
  await expect(page).toHaveURL(/changePassword/)

  const change = async (password: string, repeated = password) => {
    await page.getByPlaceholder('设置新密码').fill(password)
    await page.getByPlaceholder('确认新密码').fill(repeated)
    await page.getByRole('button', { name: '确认', exact: true }).tap()
  }
  // Each attempt passes the rule before it and breaks the next: six characters are too short,
  // eight digits lack letters, and the last pair differs.
  await change('short1')
  await expect(message(page)).toHaveText('新密码长度需不低于8位')
  await change('12345678')
  await expect(message(page)).toHaveText('新密码格式不正确')
  await change('spindle12', 'spindle21')
  await expect(message(page)).toHaveText('两次输入的新密码不一致')

  const oldPassword = page.getByPlaceholder('请输入旧密码')
  await expect(oldPassword).toBeHidden()
  // The request fails here, so the form has to stay usable for another attempt with the same
  // password.
  const mend = world.switches.drop('admin/user/password')
  await change('spindle12')
  await expect(message(page)).toContainText('网络')
  mend()
  // Now the change succeeds but its answer is lost. The app has to find that out and let the user
  // in instead of reporting a failure.
  const findAnswers = world.switches.lose('admin/user/password')
  await change('spindle12')
  await isAtHome(page)
  findAnswers()

  // Some back ends go on reporting a first login.
  world.switches.change(user => ({ ...user as object, firstLogin: true }), 'admin/user/info')
  // The wait begins before the reload, or the reply could arrive unnoticed.
  const profile = page.waitForResponse(/admin\/user\/info/)
  await page.reload()
  await profile
  await isAtHome(page)
  await page.goto('#/mod/settings/settings')
  await page.getByRole('button', { name: '退出登录' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
  // The remembered login has to follow the change, or the form would offer the old password.
  await expect(page.getByPlaceholder('密码')).toHaveValue('spindle12')

  // A colleague who uses the same phone still has the initial password.
  await (await openLogin(page))('xswxg', 'mill1234')
  // The altered profile reports a first login for this user too. That `first` has already changed
  // the password must not silence the prompt for somebody else.
  await expect(page.getByRole('button', { name: '立即修改' })).toBeVisible()
})

test('an initial password that the mill can\'t change doesn\'t keep the user out', async ({ openApp, world }) => {
  const page = await openApp()
  const signIn = await openLogin(page)
  await page.getByText('阅读并同意', { exact: true }).tap()
  await signIn('first', 'mill1234')
  await page.getByRole('button', { name: '立即修改' }).tap()
  // A 404 is an answer, unlike a dropped request: the password can't be changed here, so the user
  // may go on with the old one.
  world.switches.fail('admin/user/password', 'Not Found', 404)
  await page.getByPlaceholder('设置新密码').fill('spindle12')
  await page.getByPlaceholder('确认新密码').fill('spindle12')
  await page.getByRole('button', { name: '确认', exact: true }).tap()
  await expect(page.getByText('请继续使用原密码')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).tap()
  await isAtHome(page)
  await page.reload()
  await isAtHome(page)

  await page.goto('#/mod/settings/settings')
  await page.getByRole('button', { name: '退出登录' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
  // The reload above has removed the first captcha recorder. Two recorders in one document would
  // note each drawn text twice, and the last four characters would be wrong. The prompt must not
  // return at this login.
  await (await openLogin(page))('first', 'mill1234')
  await isAtHome(page)
})

test('a session lasts as long as the phone is used, and ends when the back end ends it', async ({ signIn, world }) => {
  const page = await signIn('xswxg')
  await isAtHome(page)
  // Moves the clock by 13 hours; the reload then has to find a session that still works.
  world.clock.advance(13 * 3600_000)
  await page.reload()
  await isAtHome(page)

  // Now the back end itself ends the session, and the next request, made by the pull, reveals it.
  world.switches.expire()
  await pullDown(page)
  await isAtLogin(page)
  await expect(message(page)).toHaveText('登录已过期，请重新登录')
})

test.describe('a day of work', () => {
  test.use({ start: '2025-06-18 10:05:00' })
  // The short life ends within each 25-minute step, the long one (720 minutes) just before the end
  // of the loop.
  for (const life of [20 * MINUTE, 12 * HOUR]) {
    test(`ends no session, though its tokens are valid for ${life / MINUTE} minutes`, async ({ openApp, world }) => {
      // Set before the hand-over, so that the tokens of this session get the chosen life.
      tokenLives(world).access = life
      const page = await openApp({ at: `mod/auth/sso?token=${writeHandover(world, 'xswxg')}&redirect=mod%2Fmain%2Fme` })
      const number = page.getByText(personBy(world, 'username', 'xswxg')!.workCode)
      await expect(number).toBeVisible()
      world.switches.keepOnly(['access_token', 'expires_in'], 'oauth2/token') // A renewal sends no new refresh token.
      // Runs 30 times, so 30 × 25 = 750 minutes pass, which is more than either token life.
      for (let minutes = 0; minutes < 12 * 60 + 30; minutes += 25) {
        // The wait starts before the clock moves, because the advance itself triggers the request.
        // Refused replies don't count.
        const renewed = page.waitForResponse(response => response.url().includes('userLevels/mine') && response.ok())
        world.clock.advance(25 * MINUTE)
        await renewed
      }
      await expect(number).toBeVisible()

      await setVisibility(page, 'hidden')
      let renewals = 0
      page.on('request', request => { if (request.url().includes('oauth2/token')) renewals++ })
      // 13 hours outlast both token lives, so the app must renew after waking up, not while it is
      // hidden.
      world.clock.advance(13 * HOUR)
      // This is real time, which gives an unwanted renewal the chance to show up.
      await page.waitForTimeout(500)
      expect(renewals, 'while the phone sleeps').toBe(0)
      await setVisibility(page, 'visible')
      await pullDown(page)
      await page.reload()
      await expect(number).toBeVisible()
    })
  }
})

test('an old link to the login page takes a signed-in user to the home page', async ({ signIn }) => {
  await isAtHome(await signIn('xswxg', { at: 'mod/main/login' }))
})

test('a logout works without the mill, which learns of it later', async ({ signIn, world }) => {
  const page = await signIn('xswxg', { at: 'mod/main/me' })
  // Read before the logout, so that the test can later ask the back end about this very token.
  const token = await page.evaluate(() => JSON.parse(localStorage.getItem('zel-session-state')!).ticket.accessToken)
  const restore = world.switches.drop('auth/token/logout')
  await page.getByRole('button', { name: '退出登录' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await isAtLogin(page)
  // A new page in the same context shares localStorage, so it acts as the next start of the app,
  // still without a connection for the logout.
  const nextStart = await page.context().newPage()
  await nextStart.goto('')
  await isAtLogin(nextStart)
  restore()
  await nextStart.reload()
  const ask = () => page.request.get('api/admin/user/info', { headers: { authorization: `Bearer ${token}` } })
  // The late logout runs after the start, so the token is asked about until the back end refuses
  // it.
  await expect.poll(async () => (await ask()).status()).toBe(424)
})

test('the login page reports a missing connection and uses the language that is chosen on it', async ({ openApp }) => {
  const page = await openApp()
  const signIn = await openLogin(page)
  await page.getByText('阅读并同意', { exact: true }).tap()
  await page.context().setOffline(true)
  await signIn('xswxg', 'mill1234')
  await expect(message(page)).toHaveText('网络连接不可用，请检查您的网络设置')
  // A failed attempt must not empty the form.
  await expect(page.getByPlaceholder('账号名')).toHaveValue('xswxg')
  await page.context().setOffline(false)

  await page.getByRole('button', { name: 'ئۇيغۇرچە' }).tap()
  await page.getByRole('button', { name: 'جەزملەشتۈرۈش' }).tap()
  await expect(page.getByRole('button', { name: 'كىرىش', exact: true })).toBeVisible()
  // The language is chosen before any login, so it has to be kept on the phone and not in the
  // user's profile.
  await page.reload()
  await expect(page.getByRole('button', { name: 'كىرىش', exact: true })).toBeVisible()
})
