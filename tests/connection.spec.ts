/*
 * Breaks the phone's connection in several ways: the whole phone goes offline, the simulated mill
 * drops requests, or a Playwright route aborts single files of the app. The tests then mend it and
 * check that the app recovers by itself, after a tap on a retry or after a restart. Two more tests
 * hide the app or cover its home page and watch which requests it sends. The fixture expects
 * `world.faults` to be empty at the end, so a test whose failures are recorded there has to empty
 * the list.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { homeCard, pullDown, setVisibility } from './touch'
import { watchRequests } from './visits'

/**
 * Open at its end, so it matches the bare notice and also the longer 网络连接不可用，点击重试.
 */
const outOfReach = /^网络连接不可用/
const notice = '关于调整夏季作息时间的通知'

test('an offline phone keeps its data, says so, and updates by itself', async ({ signIn }) => {
  const page = await signIn('xswxg')
  const row = page.getByText('钢领板不升降').first()
  await expect(row).toBeVisible()
  await page.waitForTimeout(1000) // Cards below the screen load a moment later.
  await watchRequests(page)()
  await page.context().setOffline(true)
  await pullDown(page)
  await expect(page.getByText(outOfReach).first()).toBeVisible()
  // Checked only after the notice, when the update has failed: the row loaded earlier must outlive
  // it.
  await expect(row).toBeVisible()
  await page.context().setOffline(false)
  // Nothing is tapped or pulled once the phone is online, so the notice goes only if the app tries
  // again by itself.
  await expect(page.getByText(outOfReach)).toHaveCount(0)
})

test('an app started without the mill shows nothing as empty, and one retry loads everything', async ({ signIn, world }) => {
  // Set before the phone signs in, so that the app has no data from this mill to fall back on.
  world.switches.drop()
  const page = await signIn('xswxg')
  await expect(page.getByText(outOfReach)).not.toHaveCount(0)
  await page.waitForTimeout(1000) // The other cards load a moment after the first one.
  await watchRequests(page)()
  await expect(page.getByText(/^暂无/)).toHaveCount(0)
  world.switches.clear()
  // Several cards may offer a retry. One tap has to load the others too, since no notice may be
  // left at the end.
  await page.getByText('重试').last().tap()
  await expect(page.getByText(notice)).toBeVisible()
  await expect(page.getByText('钢领板不升降').first()).toBeVisible()
  await expect(page.getByText(outOfReach)).toHaveCount(0)
})

test('an app with a missing file offers a retry', async ({ openApp, world }) => {
  const texts = /assets\/zh-CN/
  const page = await openApp()
  await page.context().route(texts, route => route.abort())
  // The phone is handed out with the app already open, so it takes a reload to ask for the blocked
  // file. Playwright switches off the HTTP cache while a route is set.
  await page.reload()
  const again = page.getByRole('button', { name: '网络连接不可用，点击重试' })
  await expect(again).toBeVisible()
  await page.context().unroute(texts)
  await again.tap()
  await expect(page.getByRole('button', { name: '登 录' })).toBeVisible()
  // `splice(0)` returns all faults for this check and leaves the list empty for the one in the
  // fixture.
  expect(world.faults.splice(0).join()).toContain('Failed to fetch')
})

test('a link keeps its page if the routes fail to load', async ({ signIn, world }) => {
  const page = await signIn('xswxg')
  await page.context().route(/assets\/pages/, route => route.abort())
  // A change of the hash alone wouldn't load the document again. The detour makes the next address
  // a full start of the app, now without its routes.
  await page.goto('about:blank')
  await page.goto('#/mod/settings/settings')
  const again = page.getByRole('button', { name: '网络连接不可用，点击重试' })
  await expect(again).toBeVisible()
  // Playwright finds the route by the source and flags of the pattern, so this literal has to stay
  // equal to the one above.
  await page.context().unroute(/assets\/pages/)
  await again.tap()
  await expect(page).toHaveURL(/settings\/settings$/)
  await expect(page.getByText('隐私政策')).toBeVisible()
  world.faults.length = 0
})

test('an app in the background sends no requests, and updates when it returns', async ({ signIn, world }) => {
  const page = await signIn('xswxg')
  await expect(page.getByText(notice)).toBeVisible()
  await page.waitForTimeout(1000)
  await watchRequests(page)()
  const sentRequests: string[] = []
  page.on('request', request => sentRequests.push(request.url()))
  await setVisibility(page, 'hidden')
  // Moves the phone's clock too, so whatever the app has planned for this minute falls due. The
  // real 300 ms then give a request time to show up.
  world.clock.advance(60_000)
  await page.waitForTimeout(300)
  expect(sentRequests).toEqual([])
  await setVisibility(page, 'visible')
  await expect.poll(() => sentRequests.join()).toContain('hostelNotice/latest')
})

test('a covered home page updates when the user returns to it', async ({ signIn, world }) => {
  const page = await signIn('xswxg')
  await expect(page.getByText(notice)).toBeVisible()
  await page.getByRole('button', { name: '维修上报' }).tap()
  await expect(page.getByRole('button', { name: '提交', exact: true })).toBeVisible()
  const sentRequests: string[] = []
  page.on('request', request => sentRequests.push(request.url()))
  world.clock.advance(20_000)
  await page.waitForTimeout(300)
  expect(sentRequests.join(), 'it need not ask whether its tasks have changed').not.toContain('isRefresh')
  await setVisibility(page, 'hidden')
  world.clock.advance(3600_000)
  await setVisibility(page, 'visible')
  // `waitForRequest` sees only requests sent after the call, so it has to stand before `goBack`.
  // Standing after the hour in the background, it doesn't count what the covered page may have
  // sent until then.
  const loadsAgain = page.waitForRequest(/hostelNotice\/latest/)
  await page.goBack()
  await loadsAgain
})

/** Returns the retry button of a card that failed to load. */
async function retryIn(page: Page, section: string) {
  const card = page.locator(`[data-section=${section}]`)
  const retry = card.getByRole('button', { name: '加载失败，请重试' })
  await expect(async () => { // The card is requested once it is near the screen, and other cards may still push it away.
    await card.scrollIntoViewIfNeeded()
    // The short limit lets a failed try scroll again soon, instead of waiting long at a place from
    // which the card has moved.
    await expect(retry).toBeVisible({ timeout: 500 })
  }).toPass()
  return retry
}

test('a card of the home page that fails to load says so, and loads after a tap', async ({ signIn, world }) => {
  const card = /assets\/repair/
  const page = await signIn('xswxg')
  await page.context().route(card, route => route.abort())
  await page.reload()
  const again = await retryIn(page, 'HomeRepairList')
  await page.context().unroute(card)
  await again.tap()
  await expect(page.getByRole('heading', { name: '我的报修' })).toBeVisible()
  expect(world.faults.splice(0).join()).toContain('HomeRepairList could not be fetched')
})

/**
 * Fails all requests for a file until the app restarts. Older web views behave like this: they never request a failed
 * module again.
 */
async function loseUntilNextStart(page: Page, part: RegExp) {
  let isLost = true
  await page.context().route(part, route => isLost ? route.abort() : route.continue())
  // A restart begins with a navigation request, before the page asks for its scripts, so these
  // already get through.
  page.on('request', request => { if (request.isNavigationRequest()) isLost = false })
}

test('a page that an older phone requests only once loads after a restart of the app', async ({ signIn, world }) => {
  const page = await signIn('xswxg')
  await loseUntilNextStart(page, /assets\/FaultReport/)
  await page.getByRole('button', { name: '维修上报' }).tap()
  // The test itself never reloads. The tap has to restart the app, because any further request
  // without a restart is aborted as well.
  await page.getByRole('button', { name: '重试' }).tap()
  await expect(page.getByRole('button', { name: '提交', exact: true })).toBeVisible()
  expect(world.faults.splice(0).join()).toContain('could not be loaded')
})

test('a card that an older phone requests only once loads after a restart of the app', async ({ signIn, world }) => {
  const page = await signIn('xswxg')
  // This block has to last through the reload. `loseUntilNextStart` would end with the reload's
  // own navigation request, so it takes over only after the card has failed.
  await page.context().route(/assets\/repair/, route => route.abort())
  await page.reload()
  const again = await retryIn(page, 'HomeRepairList')
  await page.context().unroute(/assets\/repair/)
  await loseUntilNextStart(page, /assets\/repair/)
  await again.tap()
  await expect(await homeCard(page, 'HomeRepairList')).toContainText('我的报修')
  expect(world.faults.splice(0).join()).toContain('HomeRepairList could not be fetched')
})
