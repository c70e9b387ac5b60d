import type { Page } from '@playwright/test'

type Finger = 'right' | 'none' | 'wrong'

declare global {
  interface Window { finger?: Finger }
}

/**
 * Adds a fingerprint sensor to the phone shell around the app. The sensor appears 3 seconds after the start. The
 * returned function sets what the sensor reports; at first it accepts the finger.
 */
export async function addSensor(page: Page) {
  await page.context().addInitScript(() => {
    const support: typeof window.zelSupport = {
      syscall0ByJs({ magic, complete }) {
        if (magic === 430) return { recognized: true, async: false, result: { ok: true, data: true } }
        if (magic !== 431) return { recognized: false, async: false }
        const { finger = 'right' } = window
        setTimeout(() => complete(finger === 'wrong' ? { ok: false, msg: 'too many attempts' } : { ok: true, data: finger === 'right' }))
        return { recognized: true, async: true }
      },
    }
    setTimeout(() => { window.zelSupport = support }, 3000)
  })
  await page.reload()
  return (finger: Finger) => page.evaluate(next => { window.finger = next }, finger)
}
