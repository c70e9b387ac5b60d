import type { Page } from '@playwright/test'
import { HOUR, MINUTE } from '@mill/clock'
import { expect, test } from './fixture'

/** Tall enough to load all cards of the home page. */
const size = { width: 390, height: 6000 }

/** The shifts and days that the cards of the home page select first. */
const shiftsOn = (phone: Page) => phone.getByRole('button', { name: /^\d\d-\d\d( [早晚])?$/ }).allTextContents()

test.use({ start: '2025-06-18 21:50:00' })

for (const user of ['xsgdz', 'xshsg', 'yqz']) {
  test(`the home page of ${user} shows the running shift, also if the phone's clock is wrong`, async ({ signIn }) => {
    const phone = await signIn(user, { size })
    await expect.poll(async () => (await shiftsOn(phone)).length).toBeGreaterThan(1)
    await phone.waitForLoadState('networkidle')
    const running = await shiftsOn(phone)
    expect(running.join()).toContain('06-18 早')
    for (const clockAhead of [15 * MINUTE, -24 * HOUR]) {
      const wrong = await signIn(user, { clockAhead, size })
      await expect.poll(() => shiftsOn(wrong), `${clockAhead / MINUTE} minutes ahead`).toEqual(running)
    }
  })
}
