/*
 * Serves one build of a few pages from a local server and drives them by touch, judging the stack
 * by headings, addresses and texts. Each test gets a new browser page that begins at the stage's
 * start address, so no history carries over from one test to the next. Covered pages stay in the
 * document, so the helpers search only the section that isn't inert; otherwise a button or row of
 * a page below could match as well.
 */
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, test, type Page } from '@playwright/test'
import { serveFolder } from '@mill/appFiles'
import { buildPart } from './part'
import { slowDownTaps } from './phone'
import { pullDown } from './touch'

// Tests the page stack alone, with the few pages of tests/stage.

test.describe.configure({ mode: 'default' }) // All tests share one build.
// Playwright's tap() throws unless the context has touch enabled.
test.use({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true })

let stage: Awaited<ReturnType<typeof buildPart>>
let server: Server

test.beforeAll(async () => {
  stage = await buildPart('stage')
  // Port 0 lets the system pick a free port, so parallel runs don't collide. The tests read the
  // number from the server's address.
  server = createServer(serveFolder(stage.folder)).listen(0)
})

test.afterAll(() => {
  server.close()
  stage.remove()
})

test.beforeEach(async ({ page }) => {
  // An init script runs only on later navigations, so it has to be added before goto.
  await page.addInitScript(slowDownTaps)
  await page.goto(`http://localhost:${(server.address() as AddressInfo).port}/tests/stage/`)
})

/** The page that the user sees. */
const top = (page: Page) => page.locator('section:not([inert])')
const title = (page: Page) => top(page).getByRole('heading')
const tap = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true }).tap()

async function pressBack(page: Page) {
  await page.waitForTimeout(350) // Two presses within this time count as one.
  await page.goBack()
}

test('covered pages keep their state', async ({ page }) => {
  await tap(page, 'open')
  await top(page).getByPlaceholder('typed').fill('a half written report')
  await top(page).getByText('row 25').tap()
  await tap(page, 'open')
  await pressBack(page)
  await expect(title(page)).toHaveText('维修接单详情')
  await pressBack(page)

  // The count has risen to 2 because the list was shown again, while the typed text and the scroll
  // position show that it wasn't built anew.
  await expect(top(page).getByText('2025-06-18 10:00:00, shown 2')).toBeAttached()
  await expect(top(page).getByPlaceholder('typed')).toHaveValue('a half written report')
  await expect(top(page).getByText('row 25')).toBeInViewport()
  // Without an exact match "row 1" would also find row 10 to row 19.
  await expect(top(page).getByText('row 1', { exact: true })).not.toBeInViewport()
})

test('a reload opens the same page and those below it', async ({ page }) => {
  await tap(page, 'open')
  await top(page).getByText('row 7').tap()
  await expect(top(page).getByText('detail of 7')).toBeVisible()
  await page.reload()
  await expect(top(page).getByText('detail of 7')).toBeVisible()
  await pressBack(page)
  // After the reload the list is a new page, so its count is 1 here and not 2 as after a plain
  // return.
  await expect(top(page).getByText('2025-06-18 10:00:00, shown 1')).toBeVisible()
})

test('a double tap opens one page, and back closes a popup before the page', async ({ page }) => {
  await top(page).getByRole('button', { name: 'open' }).dblclick()
  await tap(page, 'popup')
  await expect(top(page).getByText('a popup')).toBeVisible()
  await pressBack(page)
  await expect(top(page).getByText('a popup')).toBeHidden()
  await expect(title(page)).toHaveText('维修接单区')
  // This single press has to reach the start page. Had the double tap opened two lists, the
  // heading would still be that of a list.
  await pressBack(page)
  await expect(title(page)).toHaveText('首页')
})

test('a page returns its result, and a late "back" closes it below the page that the user opened meanwhile', async ({ page }) => {
  await tap(page, 'open')
  await tap(page, 'choose')
  await tap(page, 'finish')
  await expect(top(page).getByText('chosen result of 0')).toBeVisible()

  await top(page).getByText('row 3', { exact: true }).tap()
  await tap(page, 'back later')
  await tap(page, 'open')
  // Gives the delayed "back" time to take effect while another page covers the one that asked for
  // it.
  await page.waitForTimeout(1000)
  await expect(page).toHaveURL(/#\/list$/)
  // One press lands on the list, since the detail page between the two is already gone.
  await pressBack(page)
  await expect(title(page)).toHaveText('维修接单区')
})

test('redirect and relaunch leave no page to go back to', async ({ page }) => {
  await tap(page, 'redirect')
  await expect(title(page)).toHaveText('维修接单区')
  await top(page).getByText('row 3', { exact: true }).tap()
  await tap(page, 'open')
  await tap(page, 'relaunch')
  await expect(title(page)).toHaveText('首页')
  // With nothing below, back only shows the hint about leaving, and the start page stays.
  await pressBack(page)
  await expect(page.getByRole('status')).toHaveText('再按一次退出应用')
  await expect(title(page)).toHaveText('首页')
})

test('an iPhone gets its first history entry at the first tap, since its back button skips earlier ones', async ({ browser, page }) => {
  const phone = await browser.newPage({ userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) Safari/604.1', hasTouch: true })
  await phone.goto(page.url())
  await expect(title(phone)).toHaveText('首页')
  const before = await phone.evaluate(() => history.length)
  await title(phone).tap()
  // Polls, since the entry may be added shortly after the tap has returned.
  await expect.poll(() => phone.evaluate(() => history.length)).toBe(before + 1)
  await pressBack(phone)
  await expect(phone.getByRole('status')).toHaveText('再按一次退出应用')
})

test('pulling down refreshes, and scrolling to the end loads more', async ({ page }) => {
  await tap(page, 'open')
  await expect(top(page).getByText('row 1', { exact: true })).toBeVisible()
  await pullDown(page)
  await expect(top(page).getByText('refreshed 1')).toBeVisible()

  await top(page).getByText('row 30').scrollIntoViewIfNeeded()
  // Row 60 lies below the visible part, so the test asks only whether it exists.
  await expect(top(page).getByText('row 60')).toBeAttached()
})

test('touch handlers don\'t delay the scrolling of a page', async ({ page }) => {
  await tap(page, 'open')
  const tools = await page.context().newCDPSession(page)
  const { result } = await tools.send('Runtime.evaluate', { expression: 'document' })
  // Depth -1 covers the whole tree below the document. A touch or wheel listener that isn't
  // passive could call preventDefault, so the browser has to wait for it before it scrolls.
  const { listeners } = await tools.send('DOMDebugger.getEventListeners', { objectId: result.objectId!, depth: -1 })
  const holdingUp = listeners.filter(({ type, passive }) => /touchstart|touchmove|wheel/.test(type) && !passive)
  expect(holdingUp.map(({ type }) => type)).toEqual([])
})

test('a page that fails to load says so, and opens after a retry', async ({ page }) => {
  await page.route(/assets\/List/, route => route.abort())
  await tap(page, 'open')
  await expect(top(page).getByText('加载失败，请重试')).toBeVisible()
  // The block has to go before the retry, or the second request for the list's script would fail
  // too.
  await page.unroute(/assets\/List/)
  await tap(page, '重试')
  await expect(top(page).getByText('row 1', { exact: true })).toBeVisible()
})

for (const where of ['setup', 'bar', 'content', 'card'])
  test(`a page with an error in its ${where} says so, and opens after a retry`, async ({ page }) => {
    // Only the part after "#" changes, so the running app opens the page without a new load of the
    // document.
    await page.goto(`${page.url().split('#')[0]}#/broken?where=${where}`)
    await expect(top(page).getByText('加载失败，请重试')).toBeVisible()
    await expect(title(page)).toHaveText('设备效率')
    // An error in a card stays within the card: the rest of the page is readable even before the
    // retry.
    if (where === 'card') await expect(top(page).getByText('the content')).toBeVisible()
    await tap(page, '重试')
    await expect(top(page).getByText('the content')).toBeVisible()
    await expect(top(page).getByText('a figure')).toBeVisible()
  })
