/*
 * Tests the WeChat login from the gallery page, with a stub in place of the phone shell. The first
 * login has to tie the WeChat user to a phone number by SMS code; the second, with the same WeChat
 * reply, goes straight to the home page.
 */
import type { Page } from '@playwright/test'
import { personBy } from '@mill/world/people/people'
import { smsCodes } from '@mill/world/session/smsCodes'
import { expect, test } from '../../../../tests/gallery'

// Tests of sign-in methods that the app doesn't offer at present. The gallery page "Logins" shows these methods.

const isAtHome = (page: Page) => expect(page).toHaveURL(/#\/mod\/main\/home$/)

test('a new WeChat user needs a code at the first login only', async ({ openApp, world }) => {
  const { phone } = personBy(world, 'username', 'xswxg')!
  const page = await openApp({ at: 'gallery/logins' })
  const askWechat = async () => {
    // The stub lives in the window and is lost on a reload, so each attempt installs it again.
    await page.evaluate(() => {
      window.zelRuntime = {
        askWechat: async () => 'wx-1',
        versions: () => ({ shell: '1.0', resources: '1.0' }),
      } as typeof window.zelRuntime
    })
    await page.getByRole('button', { name: 'WeChat' }).tap()
  }
  await page.getByText('阅读并同意', { exact: true }).tap()
  await askWechat()
  const sheet = page.getByRole('dialog')
  await expect(sheet).toContainText('棉花朵朵')
  await sheet.getByPlaceholder('手机号').fill(phone)
  await sheet.getByRole('button', { name: '获取验证码' }).tap()
  // The tap doesn't wait for the back end, so the code is read once the world has written it.
  await expect.poll(() => smsCodes(world).length).toBe(1)
  await sheet.getByPlaceholder('验证码').fill(smsCodes(world)[0]!.code)
  await sheet.getByRole('button', { name: '确定' }).tap()
  await isAtHome(page)

  await page.goto('#/gallery/logins')
  // Going to another hash doesn't restart the app, so a reload is needed for a fresh start.
  await page.reload()
  await askWechat()
  await isAtHome(page)
})
