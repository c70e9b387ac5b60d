import type { Page } from '@playwright/test'

/** Pulls the page down with a finger, far enough to refresh it. */
export async function pullDown(page: Page) {
  const phone = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    phone.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 200, y }] : [] })
  await touch('touchStart', 300)
  for (let y = 320; y <= 500; y += 20) await touch('touchMove', y)
  await touch('touchEnd')
}
