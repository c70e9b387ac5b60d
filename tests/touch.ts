import { expect, type Page } from '@playwright/test'

type Finger = [x: number, y: number]

/** `at` tells when each touch is made, in seconds, where a busy machine mustn't slow the fingers. */
async function fingersOn(page: Page, at?: () => number) {
  const phone = await page.context().newCDPSession(page)
  return (type: 'touchStart' | 'touchMove' | 'touchEnd', ...fingers: Finger[]) =>
    phone.send('Input.dispatchTouchEvent', { type, touchPoints: fingers.map(([x, y], id) => ({ x, y, id })), timestamp: at?.() })
}

/** Moves a finger down from a place. */
export async function pull(page: Page, [x, y]: Finger, pixels: number) {
  const touch = await fingersOn(page)
  await touch('touchStart', [x, y])
  for (let moved = 20; moved <= pixels; moved += 20) await touch('touchMove', [x, y + moved])
  await touch('touchEnd')
}

/** Pulls the page down, far enough to refresh it. */
export const pullDown = (page: Page) => pull(page, [200, 300], 200)

/** Flings what is in the middle of the screen upwards. */
export async function fling(page: Page) {
  const touch = await fingersOn(page)
  await touch('touchStart', [200, 700])
  for (let y = 660; y > 250; y -= 40) {
    void touch('touchMove', [200, y])
    await page.waitForTimeout(16)
  }
  await touch('touchEnd')
}

/** Moves a finger upwards and, where `rest` says so, keeps it there for a while before it leaves. */
export async function swipeUp(page: Page, pixels: number, rest = 0) {
  let time = Date.now() / 1000
  const touch = await fingersOn(page, () => time += 0.015)
  await touch('touchStart', [150, 500])
  for (let part = 1; part <= 4; part++) await touch('touchMove', [150, 500 - pixels * part / 4])
  await page.waitForTimeout(rest)
  time += rest / 1000
  await touch('touchEnd')
}

/** Spreads two fingers in the middle of the screen to twice their distance. */
export async function zoomIn(page: Page) {
  const touch = await fingersOn(page)
  await touch('touchStart', [150, 400], [250, 400])
  for (let apart = 60; apart <= 100; apart += 10) await touch('touchMove', [200 - apart, 400], [200 + apart, 400])
  await touch('touchEnd')
}

/** Taps twice at once, as a trembling finger does. */
export async function doubleTap(page: Page, x: number, y: number) {
  await page.evaluate(() => Reflect.deleteProperty(MouseEvent.prototype, 'timeStamp'))
  const touch = await fingersOn(page)
  for (const type of ['touchStart', 'touchEnd', 'touchStart', 'touchEnd'] as const) await touch(type, ...type === 'touchStart' ? [[x, y] as Finger] : [])
}

/** The page that the user sees. Those below it stay mounted. */
export const onTop = (phone: Page) => phone.locator('.page:not([inert])')

export const tap = (phone: Page, name: string) => onTop(phone).getByRole('button', { name, exact: true }).tap()

/** A card of the home, brought into view: those further down load only then, and those above may still push it away. */
export async function homeCard(phone: Page, section: string) {
  const card = phone.locator(`[data-section="${section}"]`)
  await expect(async () => {
    await card.scrollIntoViewIfNeeded()
    await expect(card.getByRole('heading').first()).toBeInViewport({ timeout: 500 })
  }).toPass()
  return card
}

/** As a person does: two taps on it in a moment count as one. */
export async function goBack(phone: Page) {
  await phone.waitForTimeout(500)
  await tap(phone, '返回')
}

/** The second press of the back button leaves the page, not the sending. */
export async function leaveWhileSending(phone: Page) {
  await phone.goBack()
  await expect(message(phone)).toHaveText('正在提交中，请稍候')
  await phone.waitForTimeout(400)
  await phone.goBack()
}

/** Questions, forms and editors stand over the page. */
export const answer = (phone: Page, name: string) => phone.getByRole('dialog').getByRole('button', { name, exact: true }).tap()

/** Picks what the phone shows right now from its album. */
export async function choosePhoto(phone: Page, button: string) {
  const chooser = phone.waitForEvent('filechooser')
  await tap(phone, button)
  await answer(phone, '选择图片')
  await (await chooser).setFiles({ name: 'screen.png', mimeType: 'image/png', buffer: await phone.screenshot() })
}

/** Where a form takes nothing but pictures of the album. */
export async function choosePicture(phone: Page) {
  const chooser = phone.waitForEvent('filechooser')
  await tap(phone, '从相册选择')
  await (await chooser).setFiles({ name: 'screen.png', mimeType: 'image/png', buffer: await phone.screenshot() })
}

/** A photo of a fault can be marked before it is taken over. */
export async function addPhoto(phone: Page) {
  await choosePhoto(phone, '相册选图片/视频')
  await answer(phone, '完成')
}

/** The latest message over the page. A wheel may still turn below it. */
export const message = (phone: Page) => phone.getByRole('status').last()

/** The texts under the fields of a form that are wrong or missing. */
export const faults = (phone: Page) => phone.getByRole('alert')

/** The app goes behind others, or comes back. */
export const show = (page: Page, state: DocumentVisibilityState) => page.evaluate(state => {
  Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
  document.dispatchEvent(new Event('visibilitychange'))
}, state)
