import type { Page } from '@playwright/test'
import type { Measure } from '../../../tests/measure'

async function startHome(page: Page) {
  await page.goto('')
  await page.locator('.tiles:not([aria-busy=true]) .figure').first().waitFor()
}

/** Opens the app once in another page, so that the storage and the cache are filled before the measurement. */
async function startBefore(page: Page) {
  const former = await page.context().newPage()
  await startHome(former)
  await former.waitForTimeout(1000)
  await former.close()
}

/** Empties the cache, as if a new version of the app had just been installed. */
async function clearCache(page: Page) {
  const tools = await page.context().newCDPSession(page)
  await tools.send('Network.clearBrowserCache')
}

export default [
  {
    name: 'start of a signed-in user without a cache, until the first card has its figures',
    user: 'xswxg',
    async prepare(page) {
      await startBefore(page)
      await clearCache(page)
    },
    run: startHome,
  },
  {
    name: 'start of a signed-in user with a cache, until the first card has its figures',
    user: 'xswxg',
    prepare: startBefore,
    run: startHome,
  },
  {
    name: 'a home of fourteen cards, until its first ones and the tab bar answer',
    user: 'yzbz',
    isInGallery: true,
    async run(page) {
      await page.goto('tests/gallery/#/mod/main/home')
      const [top, last] = ['HomeTopSection/YZBZ', 'HomeCheckInByShift'].map(id => page.locator(`[data-section="${id}"]`))
      await top!.getByRole('row').nth(1).waitFor()
      if (await last!.getByRole('heading').count()) throw new Error('The last card was loaded before anybody needed it')
      await page.getByRole('button', { name: '我的' }).tap()
      await page.getByText('退出登录').waitFor()
    },
  },
] satisfies Measure[]
