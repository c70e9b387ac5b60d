/*
 * Opens web viewer pages as a signed-in user and checks three outcomes: the address is framed,
 * fails to load, or is refused without a frame.
 */
import { expect, test } from '../../../../tests/fixture'

const viewer = (url: string) => `mod/common/webViewer?title=说明&url=${encodeURIComponent(url)}`

test('a web page is shown with its title, and can\'t access the app', async ({ signIn, mill }) => {
  const phone = await signIn('xszz', { at: viewer(`${mill.url}logo.svg`) })
  await expect(phone.getByRole('heading', { name: '说明' })).toBeVisible()
  await expect(phone.getByRole('status')).toBeHidden()
  // The main frame comes first, so the second is the embedded page.
  const [, shown] = phone.frames()
  expect(shown!.url()).toBe(`${mill.url}logo.svg`)
  // An opaque origin reads as the string 'null', so the browser keeps the framed page from
  // reaching into the app.
  expect(await shown!.evaluate(() => self.origin)).toBe('null')
})

test('a title encoded twice is readable, and an unreachable page shows an error', async ({ signIn, world }) => {
  // Decoding the query once still leaves percent signs in this title.
  const phone = await signIn('xszz', { at: `mod/mylife/serviceVoiceWebview?title=${encodeURIComponent(encodeURIComponent('意见箱'))}&url=http%3A%2F%2Flocalhost%3A9%2F` })
  await expect(phone.getByRole('heading', { name: '意见箱' })).toBeVisible()
  await expect(phone.getByText('页面加载失败')).toBeVisible()
  world.faults.splice(0)
})

test('an address that isn\'t a web page is refused', async ({ signIn }) => {
  const phone = await signIn('xszz', { at: viewer('javascript:top.harmed=1') })
  await expect(phone.getByText('打开链接失败')).toBeVisible()
  // Only the app's own frame exists.
  expect(phone.frames()).toHaveLength(1)
})
