import { expect, type Page } from '@playwright/test'

type Finger = [x: number, y: number]

/**
 * Returns a function that touches the screen. `at` gives the time of each touch in seconds, so that a busy machine
 * doesn't slow down the gesture.
 */
async function fingersOn(page: Page, at?: () => number) {
  const phone = await page.context().newCDPSession(page)
  return (type: 'touchStart' | 'touchMove' | 'touchEnd', ...fingers: Finger[]) =>
    phone.send('Input.dispatchTouchEvent', { type, touchPoints: fingers.map(([x, y], id) => ({ x, y, id })), timestamp: at?.() })
}

/** Moves a finger down by some pixels, and holds it still. Otherwise the content would scroll on and ignore the next tap. */
export async function pull(page: Page, [x, y]: Finger, pixels: number) {
  const touch = await fingersOn(page)
  await touch('touchStart', [x, y])
  for (let moved = 20; moved <= pixels; moved += 20) await touch('touchMove', [x, y + moved])
  await page.waitForTimeout(100)
  await touch('touchEnd')
}

/** Pulls the page down far enough to refresh it. */
export const pullDown = (page: Page) => pull(page, [200, 300], 200)

/** Flings the content in the middle of the screen upwards. */
export async function fling(page: Page) {
  const touch = await fingersOn(page)
  await touch('touchStart', [200, 700])
  for (let y = 660; y > 250; y -= 40) {
    void touch('touchMove', [200, y])
    await page.waitForTimeout(16)
  }
  await touch('touchEnd')
}

/** Moves a finger upwards and holds it still for `rest` milliseconds before lifting it. */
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

/** Taps twice at once, like a trembling finger. */
export async function doubleTap(page: Page, x: number, y: number) {
  await page.evaluate(() => Reflect.deleteProperty(MouseEvent.prototype, 'timeStamp'))
  let time = Date.now() / 1000
  const touch = await fingersOn(page, () => time += 0.05)
  for (const type of ['touchStart', 'touchEnd', 'touchStart', 'touchEnd'] as const) await touch(type, ...type === 'touchStart' ? [[x, y] as Finger] : [])
}

/** The page that the user sees. Pages below it stay mounted. */
export const onTop = (phone: Page) => phone.locator('.page:not([inert])')

export const tap = (phone: Page, name: string) => onTop(phone).getByRole('button', { name, exact: true }).tap()

/** Scrolls to a card of the home page: cards further down load only then, and those above may still push it away. */
export async function homeCard(phone: Page, section: string) {
  const card = phone.locator(`[data-section="${section}"]`)
  await expect(async () => {
    await card.scrollIntoViewIfNeeded()
    await expect(card.getByRole('heading').first()).toBeInViewport({ timeout: 500 })
  }).toPass()
  return card
}

/** Goes back after a pause, since two quick taps count as one. */
export async function goBack(phone: Page) {
  await phone.waitForTimeout(500)
  await tap(phone, '返回')
}

/** Leaves a page while it sends. The second press of the back button leaves the page; the request goes on. */
export async function leaveWhileSending(phone: Page) {
  await phone.goBack()
  await expect(message(phone)).toHaveText('正在提交中，请稍候')
  await phone.waitForTimeout(400)
  await phone.goBack()
}

/** Taps a button of the dialog over the page: a question, a form or an editor. */
export const answer = (phone: Page, name: string) => phone.getByRole('dialog').getByRole('button', { name, exact: true }).tap()

/**
 * Chooses a screenshot of the phone as a photo, once `openAlbum` has tapped the buttons. The wait for the album has no
 * time limit, so that the test fails with the name of a missing button.
 */
async function chooseScreenshot(phone: Page, openAlbum: () => Promise<void>) {
  const [chooser] = await Promise.all([phone.waitForEvent('filechooser', { timeout: 0 }), openAlbum()])
  await chooser.setFiles({ name: 'screen.png', mimeType: 'image/png', buffer: await phone.screenshot() })
}

/** Chooses a photo in forms that accept photos and videos. */
export const choosePhoto = (phone: Page, button: string) => chooseScreenshot(phone, async () => {
  await tap(phone, button)
  await answer(phone, '选择图片')
})

/** Chooses a photo in forms that accept only photos. `place` is the index of the field among these. */
export const choosePicture = (phone: Page, place = 0) =>
  chooseScreenshot(phone, () => onTop(phone).getByRole('button', { name: '从相册选择', exact: true }).nth(place).tap())

/** Adds a photo in forms that offer to mark it first. */
export async function addPhoto(phone: Page) {
  await choosePhoto(phone, '相册选图片/视频')
  await answer(phone, '完成')
}

/** The latest message over the page. A spinner may still be shown below it. */
export const message = (phone: Page) => phone.getByRole('status').last()

/** The error texts below the fields of a form. */
export const faults = (phone: Page) => phone.getByRole('alert')

/** Sends the app to the background or brings it back. */
export const setVisibility = (page: Page, state: DocumentVisibilityState) => page.evaluate(state => {
  Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
  document.dispatchEvent(new Event('visibilitychange'))
}, state)
