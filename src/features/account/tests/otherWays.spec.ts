/*
 * Tests the ways into the app other than typing a known password: fingerprint, hand-over from
 * another app, SMS code and imported developer accounts. Each test drives the real pages and
 * prepares or inspects the simulated back end through `world`, which writes tokens, holds
 * passwords and SMS codes, moves the clock and interrupts requests. The fingerprint tests add a
 * sensor to the shell first, because the sensor script takes effect with a reload. Most checks end
 * with the address, which shows whether the user got in.
 */
import type { Page } from '@playwright/test'
import { people, personBy } from '@mill/world/people/people'
import { writeHandover } from '@mill/world/session/tokens'
import { accounts } from '@mill/world/session/accounts'
import { smsCodes } from '@mill/world/session/smsCodes'
import { expect, test } from '../../../../tests/fixture'
import { message, onTop } from '../../../../tests/touch'
import { addSensor } from './finger'
import { openLogin } from './loginForm'

const isAtHome = (page: Page) => expect(page).toHaveURL(/#\/mod\/main\/home$/)
const isAtLogin = (page: Page) => expect(page).toHaveURL(/#\/mod\/main\/login$/)

/**
 * Uses the settings page, where the first tap opens a question and the second one confirms it.
 */
async function signOut(page: Page) {
  await page.goto('#/mod/settings/settings')
  await page.getByRole('button', { name: '退出登录' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
}

// Goes through the whole life of a fingerprint login: refused activation, activation, automatic
// and manual use, and its end through a password change. The order matters, because the app asks
// without a tap just once after each start.
test('a fingerprint logs in its owner once the password has confirmed it, until the password changes', async ({ signIn }) => {
  const page = await signIn('xswxg', { at: 'mod/settings/bioSettings', hasShell: true })
  const feel = await addSensor(page)
  const toggle = page.getByRole('switch')
  const prove = async (password: string) => {
    await page.getByPlaceholder('请输入密码').fill(password)
    await page.getByPlaceholder('请输入密码').press('Enter')
  }

  await toggle.tap()
  await prove('mill12345')
  await expect(message(page)).toHaveText('用户名或密码错误')
  // From now on the sensor reports an error, so the correct password alone must not turn the
  // switch on.
  await feel('wrong')
  await prove('mill1234')
  await expect(message(page)).toHaveText('指纹验证失败')
  await expect(toggle).not.toBeChecked()
  await feel('right')
  await toggle.tap()
  await prove('mill1234')
  await expect(message(page)).toHaveText('指纹登录已开启')
  await expect(toggle).toBeChecked()

  await signOut(page)
  // After its start the app has asked for the fingerprint without a tap and signed the user in. After the next logout
  // it doesn't ask again.
  await isAtHome(page)
  await signOut(page)
  await isAtLogin(page)
  // With `none` the sensor works but reports no match, which must leave the user on the login
  // page.
  await feel('none')
  await page.getByRole('button', { name: '使用指纹快速登录' }).tap()
  await isAtLogin(page)
  await feel('right')
  await page.getByRole('button', { name: '使用指纹快速登录' }).tap()
  await isAtHome(page)
  await signOut(page)
  await isAtLogin(page)
  // The reload counts as a new start, which allows one more request without a tap.
  await page.reload()
  await isAtHome(page) // After a restart the app asks for the fingerprint without a tap again.
  await expect.poll(() => page.evaluate(() => localStorage.getItem('savedLoginAccount'))).toContain('xswxg')

  await page.goto('#/mod/account/changePassword')
  await page.getByPlaceholder('请输入旧密码').fill('mill1234')
  await page.getByPlaceholder('设置新密码').fill('spindle12')
  await page.getByPlaceholder('确认新密码').fill('spindle12')
  await page.getByRole('button', { name: '确认', exact: true }).tap()
  await expect(message(page)).toHaveText('修改成功')
  await signOut(page)
  await isAtLogin(page)
  // A password change inside the app removes the fingerprint login at once; no failed attempt is
  // needed first.
  await expect(page.getByRole('button', { name: '使用指纹快速登录' })).toBeHidden()
})

test('a fingerprint is removed after the first refusal if the password was changed elsewhere', async ({ signIn, world }) => {
  const page = await signIn('xswxg', { at: 'mod/settings/bioSettings', hasShell: true })
  await addSensor(page)
  await page.getByRole('switch').tap()
  await page.getByPlaceholder('请输入密码').fill('mill1234')
  await page.getByPlaceholder('请输入密码').press('Enter')
  await expect(page.getByRole('switch')).toBeChecked()
  // Changes the password directly in the world, so the app isn't told and still holds the old one.
  accounts(world).passwords.set(personBy(world, 'username', 'xswxg')!.userId, 'spindle12')
  // The first logout after a start triggers the automatic request. The sensor accepts the finger
  // by default, so the app tries the old password and is refused.
  await signOut(page)
  await expect(message(page)).toHaveText('密码已更改，请用新密码登录，再重新开启指纹登录')
  await expect(page.getByRole('button', { name: '使用指纹快速登录' })).toBeHidden()
})

test('another app can hand its user over, and the token doesn\'t stay in the address', async ({ openApp, world }) => {
  // Both values are encoded, because `redirect` has a query of its own and `from` contains `&`.
  // Unencoded, "看板 1&2" would be cut off after the 1.
  const link = (token: string, redirect: string) =>
    `mod/auth/sso?token=${token}&redirect=${encodeURIComponent(redirect)}&from=${encodeURIComponent('看板 1&2')}`
  const page = await openApp({ at: link(writeHandover(world, 'xswxg'), 'mod/account/changePassword?id=3') })
  // The token has to leave the address while the hand-over page is still open, before the target
  // page appears.
  await expect(page).toHaveURL(/#\/mod\/auth\/sso\?redirect=/)
  // The target keeps its own `id=3`, gains `isSso=true` and receives the unknown key `from`.
  await expect(page).toHaveURL(/#\/mod\/account\/changePassword\?id=3&isSso=true&from=%E7%9C%8B%E6%9D%BF%201%262$/)
  // The history state can hold addresses too. The text "oken" finds both `token` and `ssoToken`.
  expect(await page.evaluate(() => JSON.stringify(history.state))).not.toContain('oken')

  // A browser reads a path that starts with two slashes as another host. Such a target is dropped
  // and the user lands on the home page.
  const hostile = await openApp({ at: link(writeHandover(world, 'first'), '//evil.example/mod/main/me') })
  await isAtHome(hostile)

  // A token may also come with the address of an ordinary page. It is used and removed there,
  // while `isSso=true` stays.
  const direct = await openApp({ at: `mod/main/me?isSso=true&ssoToken=${writeHandover(world, 'xsdcg')}` })
  await expect(direct).toHaveURL(/#\/mod\/main\/me\?isSso=true$/)
  await expect(direct.getByText(personBy(world, 'username', 'xsdcg')!.workCode)).toBeVisible()
})

test('a hand-over while somebody else is signed in never goes on as that person, nor with an open page', async ({ signIn, world }) => {
  const page = await signIn('xswxg', { at: 'mod/main/me' })
  // Changes just the hash, so the running app keeps its session and open pages. A fresh page load
  // would hide leftovers of the earlier user.
  const follow = (token: string) => page.evaluate(to => { location.hash = to }, `#/mod/auth/sso?token=${token}&redirect=mod%2Fmain%2Fme`)
  const { workCode } = personBy(world, 'username', 'xswxg')!
  await expect(page.getByText(workCode)).toBeVisible()
  await follow(writeHandover(world, 'xsdcg'))
  await expect(page.getByText('登录成功！')).toBeVisible()
  // The target is the page that was already open. If it were reused as it stood, it would go on
  // showing the first user's work number.
  await expect(page.getByText(workCode)).toHaveCount(0)
  await expect(page.getByText(personBy(world, 'username', 'xsdcg')!.workCode)).toBeVisible()

  // The world has issued no such token. After the refusal, going back must not reopen the personal
  // page of the user before.
  await follow('old')
  await expect(page.getByRole('alert')).toBeVisible()
  await page.goBack()
  await isAtLogin(page)
})

test('a hand-over that the network has interrupted can be tried again, and signs nobody out', async ({ signIn, world }) => {
  const page = await signIn('xswxg', { at: 'mod/main/me' })
  const { workCode } = personBy(world, 'username', 'xsdcg')!
  // `drop` makes the request fail until the function it returns is called.
  const mend = world.switches.drop('zlSsoDecrypt')
  await page.evaluate(to => { location.hash = to }, `#/mod/auth/sso?token=${writeHandover(world, 'xsdcg')}&redirect=mod%2Fmain%2Fme`)
  await expect(page.getByRole('alert')).toHaveText('SSO 登录失败，请重试')
  // A network failure says nothing about the token, so the session of the first user has to
  // survive it.
  expect(await page.evaluate(() => localStorage.getItem('zel-session-state'))).toContain('xswxg')
  mend()
  await page.getByRole('button', { name: '重试' }).tap()
  await expect(page.getByText(workCode)).toBeVisible()

  // The result of `drop` isn't kept this time: the request goes on failing and the user gives up
  // instead of trying again.
  world.switches.drop('zlSsoDecrypt')
  await page.evaluate(to => { location.hash = to }, `#/mod/auth/sso?token=${writeHandover(world, 'xswxg')}`)
  await page.getByRole('button', { name: '返回登录页' }).tap()
  await isAtLogin(page)
})

test('a hand-over with a missing or expired token ends at the login page', async ({ openApp, world }) => {
  const missing = await openApp({ at: 'mod/auth/sso' })
  await expect(missing.getByRole('alert')).toHaveText('缺少登录凭证')
  await missing.getByRole('button', { name: '返回登录页' }).tap()
  await isAtLogin(missing)
  // The typed name marks this page, so that the last check can tell it from a newly opened login
  // page.
  await missing.getByPlaceholder('账号名').fill('xswxg')

  const token = writeHandover(world, 'xswxg')
  // The token was written before the clock moves on by 10 × 60,000 ms, so it is ten minutes old
  // when it is used.
  world.clock.advance(10 * 60_000)
  const late = await openApp({ at: `mod/auth/sso?ssoToken=${token}&redirect=mod/main/me` })
  await expect(late.getByRole('alert')).toHaveText('SSO 登录失败，请重试')
  // The app goes to the login page by itself and keeps the target, so a login there can still lead
  // to it.
  await expect(late).toHaveURL(/#\/mod\/main\/login\?redirect=mod%2Fmain%2Fme$/)
  // The tap on "返回登录页" has cancelled the timer that opens the login page. Otherwise a new page with empty fields
  // would be open.
  await expect(missing.getByPlaceholder('账号名')).toHaveValue('xswxg')
})

test('a user without a password gets an SMS code and chooses a new password', async ({ openApp, world }) => {
  const { phone } = personBy(world, 'username', 'xswxg')!
  // Picks a number that belongs to nobody: the second one is used if a person in the world already
  // has the first.
  const stranger = people(world).some(person => person.phone === '13900000000') ? '13900000001' : '13900000000'
  const page = await openApp()
  // Plants a saved login with the old password, so that the end of the test can show that the
  // reset clears it.
  await page.evaluate(() => localStorage.setItem('savedLoginAccount', '{"username":"xswxg","password":"mill1234"}'))
  await page.reload()
  await expect(page.getByPlaceholder('密码')).toHaveValue('mill1234')
  await page.getByText('忘记密码？').tap()
  await page.getByPlaceholder('手机号').fill(stranger)
  await page.getByRole('button', { name: '获取验证码' }).tap()
  await expect(message(page)).toHaveText(`${stranger} 手机号未注册`)

  await page.getByPlaceholder('手机号').fill(phone)
  await page.getByRole('button', { name: '获取验证码' }).tap()
  await expect(page.getByRole('button', { name: /^\d+s$/ })).toBeVisible()
  await page.getByPlaceholder('设置新密码').fill('spindle12')
  await page.getByPlaceholder('确认新密码').fill('spindle12')
  const send = async (code: string) => {
    // Placeholders match by substring, so "验证码" would also fit the captcha field "请输入验证码" of the
    // login page. The search is therefore limited to the top page.
    await onTop(page).getByPlaceholder('验证码').fill(code)
    await page.getByRole('button', { name: '确认', exact: true }).tap()
  }
  await send('0000')
  await expect(message(page)).toHaveText('验证码错误')
  // A wrong attempt doesn't use up the SMS code: the latest one still works afterwards.
  await send(smsCodes(world).at(-1)!.code)
  await expect(message(page)).toHaveText('设置新密码成功')

  await isAtLogin(page)
  await expect(page.getByPlaceholder('账号名')).toHaveValue('xswxg')
  // The name stays for convenience, but the saved password is no longer valid and must not be
  // filled in.
  await expect(page.getByPlaceholder('密码')).toHaveValue('')
  await page.getByText('阅读并同意', { exact: true }).tap()
  await (await openLogin(page))('xswxg', 'spindle12')
  await isAtHome(page)
})

test('a developer logs in to own accounts with one tap', async ({ openApp }) => {
  const page = await openApp()
  // The entry is set before a reload, so the login page finds it when it starts.
  await page.evaluate(() => localStorage.setItem('zel-quick-login-enabled', 'true'))
  await page.reload()
  await page.getByText('阅读并同意', { exact: true }).tap()
  await page.getByRole('button', { name: '导入账号' }).tap()
  await page.getByRole('textbox').last().fill(JSON.stringify({
    production: [{ username: 'xswxg', password: 'mill1234', name: '细纱维修工' }, { username: 'xsdcg', name: '细纱挡车工' }],
  }))
  await page.getByRole('button', { name: '确定' }).tap()
  // The imported list is stored on the phone, but the password must not be readable in it.
  expect(await page.evaluate(() => localStorage.getItem('zel-quick-login-accounts'))).not.toContain('mill1234')

  await page.getByRole('button', { name: '全部角色' }).tap()
  // The button shows the role and its number of accounts. Each of the two imported accounts has
  // its own role, so this filter leaves one.
  await page.getByRole('button', { name: '细纱维修工 1' }).tap()
  await expect(page.getByRole('button', { name: 'xsdcg' })).toBeHidden()
  await page.getByRole('button', { name: 'xswxg' }).tap()
  await isAtHome(page)
})
