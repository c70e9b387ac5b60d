import type { Page } from '@playwright/test'

/** Records the text that the captcha draws. The returned function reads its four characters. */
async function readCaptcha(page: Page) {
  await page.evaluate(() => {
    const pen = CanvasRenderingContext2D.prototype
    const { fillText } = pen
    pen.fillText = function (text, ...place) {
      document.body.dataset.drawn = (document.body.dataset.drawn ?? '') + text
      fillText.call(this, text, ...place)
    }
  })
  await page.locator('#loginCaptcha').tap()
  return () => page.evaluate(() => document.body.dataset.drawn!.slice(-4))
}

/** Opens the login page and returns a function that fills in and sends the form. */
export async function openLogin(page: Page) {
  const captcha = await readCaptcha(page)
  return async (username: string, password: string, typed?: string) => {
    await page.getByPlaceholder('账号名').fill(username)
    await page.getByPlaceholder('密码').fill(password)
    await page.getByPlaceholder('请输入验证码').fill(typed ?? await captcha())
    await page.getByRole('button', { name: '登 录', exact: true }).tap()
  }
}
