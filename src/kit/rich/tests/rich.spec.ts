/*
 * Opens the gallery page, taps contents by their visible text and checks what the page then shows
 * or passes to `window.open`. Tests about links replace `window.open` before the tap, so the
 * address is caught and no page opens.
 */
import { expect, test } from '../../../../tests/gallery'

// Tests of the formatted contents in tests/gallery/Rich.vue.

test('a text can\'t run scripts, cover the page or disguise a link', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/rich' })
  await phone.getByText('您好').tap()
  await phone.getByText('危险链接').tap()
  expect(await phone.evaluate(() => 'harmed' in window)).toBe(false)
  await expect(phone.locator('iframe, script:not([src])')).toHaveCount(0)
  await expect(phone.getByRole('heading', { name: 'Rich' })).toBeInViewport()

  // Not awaited here, because the promise resolves only after a later tap. It keeps the first
  // address, so if the first link tapped opened anything, that address would fail the match below.
  const opened = phone.evaluate(() => new Promise(resolve => { window.open = link => { resolve(link); return null } }))
  await phone.getByText('危险链接').tap()
  await phone.getByText('安全链接').tap()
  expect(await opened).toMatch(/^http.*\/logo.svg$/)
})

test('a link opens the address as written, or a part of its text', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/rich' })
  // A promise resolves once, so each expected link needs its own call before the tap.
  const nextOpened = () => phone.evaluate(() => new Promise(resolve => { window.open = link => { resolve(link); return null } }))
  const opened = nextOpened()
  await phone.getByText('到最后').tap()
  await expect(phone.getByText('温度<a5，湿度>60%')).toBeInViewport()
  await phone.getByText('外部链接').tap()
  expect(await opened).toBe('http://www.example.com/a')
  const openedByPicture = nextOpened()
  // `force` skips the wait for the picture itself to receive the tap, which the links above it
  // would prevent.
  await phone.locator('.rich img[usemap]').tap({ force: true }) // The links lie over the picture.
  expect(await openedByPicture).toBe('https://example.com/plan')
})

test('a tapped picture opens in full size', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/rich' })
  await phone.locator('.rich').first().locator('img').tap()
  await expect(phone.getByText('1 / 1')).toBeVisible()
  await phone.goBack()
  await expect(phone.getByText('1 / 1')).toBeHidden()
})

test('safe content of a text keeps its lines and its formatting', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/rich' })
  const text = phone.locator('.card', { hasText: 'JSON' }).locator('.rich')
  // Splitting at runs of line breaks ignores blank lines between blocks.
  expect((await text.innerText()).split(/\n+/)).toEqual(['车间通知', '请按时交接班', '早班', '09:30', '作废'])
  await expect(text.getByText('作废')).toHaveCSS('text-align', /center/)
  await expect(text.getByText('作废')).toHaveCSS('text-decoration', /line-through/)
})
