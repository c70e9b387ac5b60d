/*
 * Drives the end-break pages and their home cards in a phone browser against a simulated back end.
 * Tests sign in as a user, act by taps, and compare what is shown with the back end's own answer
 * or with a figure read earlier on another page. Delays and failures are switched on before the
 * request they should hit, and the function returned by the switch ends them. The dates, frames
 * and mills named here must exist in the simulated data.
 */
import type { Locator, Page } from '@playwright/test'
import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'
import { expect, test } from '../../../../tests/fixture'
import { answer, goBack, onTop } from '../../../../tests/touch'
import type { BreakStat } from '../api'

/**
 * The query asks for generated shifts, so the picker offers two per day, such as "06-17 早" and
 * "06-17 晚".
 */
const overview = 'mod/XSZZ/break/fineSpinningBreakList?shiftSource=generated'

/**
 * Asks the back end directly, so expected values don't come from the page under test.
 */
const breaksOf = (world: World, workStartTime: string) =>
  phoneOf(world, 'xszz').get<Required<BreakStat>>('mesmultidata/worktable/XSZZ/break/stat', { workStartTime })

/**
 * The header row has column headers but no cells, so this filter drops it.
 */
const rows = (phone: Page) => phone.getByRole('row').filter({ has: phone.getByRole('cell') })
const column = (phone: Page, name: string) => phone.getByRole('columnheader', { name })

/** Returns the number in a tile. */
async function figure(tile: Locator) {
  // Waits for a leading digit, so that the placeholder "--" isn't read while the figure loads.
  await expect(tile).toHaveText(/^\d/)
  // Keeps thousands separators: "1,234 当班断头" gives the string "1,234", which can be matched
  // against another page's text.
  return /^[\d,.]+/.exec((await tile.textContent())!.trim())![0]
}

async function pickShift(phone: Page, shift: string) {
  await phone.locator('header [aria-haspopup]').tap()
  await phone.getByRole('dialog').getByRole('button', { name: shift, exact: true }).tap()
}

test('quick changes of the shift on a slow network end with the rows of the last one', async ({ world, signIn }) => {
  const phone = await signIn('xszz', { at: overview })
  await expect(rows(phone).first()).toBeVisible()

  const mend = world.switches.delay(1500, 'break/stat')
  // Starts listening before the tap and isn't awaited yet. "%20" is the encoded space in
  // "2025-06-17 22", the start of the evening shift.
  const late = phone.waitForResponse(response => response.url().includes('2025-06-17%2022'))
  await pickShift(phone, '06-17 晚')
  await expect(rows(phone)).toHaveCount(0)
  // Ends the delay before the second choice, so that the answer for the morning can overtake the
  // one for the evening.
  mend()
  await pickShift(phone, '06-17 早')

  const { breakCount, backwardStatDetails } = await breaksOf(world, '2025-06-17 10:00:00')
  // Sorts by the sum of both sides, because the table should start with the frame that has the
  // most broken ends.
  const [worst] = [...backwardStatDetails].sort((a, b) => b.leftBreakCount! + b.rightBreakCount! - a.leftBreakCount! - a.rightBreakCount!)
  const isShown = async () => {
    await expect(phone.getByRole('button', { name: `${breakCount.toLocaleString('en')} 当班断头` })).toBeVisible()
    await expect(rows(phone).first()).toContainText(`${worst!.leftBreakCount} / ${worst!.rightBreakCount}`)
  }
  await isShown()
  // Checks again once the overtaken answer has arrived, since that is when it could replace the
  // newer rows.
  await late
  await isShown()

  // Picks a shift weeks back, so the reopened picker has to bring the selected entry into view.
  await pickShift(phone, '05-21 晚')
  await phone.locator('header [aria-haspopup]').tap()
  await expect(phone.getByRole('dialog').getByRole('button', { pressed: true })).toBeInViewport()
})

test('a page that waits for the list of mills doesn\'t say that there is no data', async ({ world, signIn }) => {
  world.switches.delay(1500, 'getParkAndFactoryList')
  const phone = await signIn('yqz', { at: 'mod/YQZ/break/fineSpinningBreakList' })
  await expect(column(phone, '机台')).toBeVisible()
  // The header is already drawn while the mills load, so the empty message could appear too early
  // here.
  await expect(phone.getByText('暂无断头数据')).toBeHidden()
  await expect(rows(phone).first()).toBeVisible()
})

test('a failed load shows its reason and a retry', async ({ world, signIn }) => {
  const mend = world.switches.fail('break/stat', '采集服务器维护中')
  const phone = await signIn('xszz', { at: overview })
  await expect(phone.getByText('采集服务器维护中')).toBeVisible()
  await expect(phone.getByRole('button', { name: '当班断头' }).first()).toContainText('--')
  // Ends the failure first, otherwise the retry would fail as well.
  mend()
  await phone.getByText('重试').tap()
  await expect(rows(phone).first()).toBeVisible()
})

test('frames can be sorted by any column and filtered by zone', async ({ signIn }) => {
  const phone = await signIn('xszz', { at: overview })
  const figures = (place: number) =>
    rows(phone).evaluateAll((all, place) => all.map(row => parseInt(row.children[place]!.textContent!)), place)
  // Compares as numbers, because the default sort compares text and would put 100 before 41.
  const sorted = (list: number[]) => [...list].sort((a, b) => a - b)
  await column(phone, '机台').tap()
  // The first tap sorts downwards; polling waits until the rows have been redrawn.
  await expect.poll(async () => (await figures(0))[0]).toBeGreaterThan(100)
  const machines = await figures(0)
  expect(machines).toEqual(sorted(machines).reverse())
  // Scrolls to the end first, so the next check also needs the top rows to be back after sorting.
  await rows(phone).last().scrollIntoViewIfNeeded()
  await column(phone, '机台').tap()
  await expect.poll(async () => (await figures(0)).slice(0, 3)).toEqual([1, 2, 3])
  await phone.getByRole('button', { name: '二区实时断头' }).tap()
  await expect(rows(phone).first()).toContainText('41')
})

test('each figure of the card opens the rows behind it, down to the spindle', async ({ signIn }) => {
  const phone = await signIn('xszz')
  const card = phone.locator('[data-section=HomeFineSpinningBreak]')
  await card.scrollIntoViewIfNeeded()
  await card.getByRole('button', { name: '06-18 早' }).tap()
  await answer(phone, '06-17 晚')
  const breakCount = await figure(card.getByRole('button', { name: '当班断头' }))
  await card.getByRole('button', { name: '更多' }).tap()

  // Locators are resolved at each use, so `page` follows whichever page is on top as the test
  // moves back and forth.
  const page = onTop(phone)
  await expect(page.getByRole('button', { name: '06-17 晚' })).toBeVisible()
  await expect(page.getByRole('button', { name: `${breakCount} 当班断头` })).toBeVisible()

  // The numbers are cell positions and match the order in `frameColumns`, where the machine is 0
  // and empty spindles are 4. Moving a column there means changing them here.
  for (const [tile, place] of [['空锭数', 4], ['落后锭数', 5], ['弱捻锭数', 6]] as const) {
    const all = await figure(page.getByRole('button', { name: tile }))
    // Looks for a frame with fewer than 20 faulty spindles: the rows of a longer list aren't all in the page, so they
    // can't be counted.
    const few = await page
      .getByRole('row')
      .evaluateAll((rows, place) => rows.findIndex(row => /^([1-9]|1\d)$/.test(row.children[place]!.textContent!)), place)
    // `few` was counted with the header row included, so `nth` must run over the same unfiltered
    // rows.
    const cells = page.getByRole('row').nth(few).getByRole('cell')
    const [machine, ofFrame] = await Promise.all([0, place].map(cell => cells.nth(cell).textContent()))
    await cells.nth(place).tap()
    await expect(page.getByText(machine!, { exact: true }).first()).toBeVisible()
    // Adds one for the header: a frame with 17 faulty spindles gives 18 rows.
    await expect(page.getByRole('row')).toHaveCount(Number(ofFrame) + 1)
    await goBack(phone)

    await page.getByRole('button', { name: tile }).tap()
    await expect(page.getByRole('button', { name: '06-17 晚' })).toBeVisible()
    await expect(page.getByRole('row').nth(1)).toBeVisible()
    // Requires a digit other than 0, so a tile that shows "0" doesn't pass.
    expect(all).toMatch(/[1-9]/)
    await goBack(phone)
  }

  const atStarts = await figure(page.getByRole('button', { name: '启动断头' }).first())
  await page.getByRole('button', { name: '启动断头' }).first().tap()
  await expect(page.getByRole('heading')).toHaveText(`启动断头 ${atStarts}`)
  // Takes the second and the fourth cell, the start of the doffing and its number of broken ends.
  const [, start, , count] = await page.getByRole('row').nth(1).getByRole('cell').allTextContents()
  await page.getByRole('row').nth(1).tap()
  const asked = page.locator('.asked')
  await expect(asked).toContainText(`落纱开始：${start}`)
  await expect(asked.locator('.tag')).toHaveCount(Number(count))
})

test('an unreachable mill of the park hides none of the others', async ({ signIn }) => {
  const phone = await signIn('yqz')
  const card = phone.locator('[data-section="HomeFineSpinningBreak/YQZ"]')
  const rates = card.getByRole('row').filter({ hasText: '留头率' }).getByRole('cell')
  await card.scrollIntoViewIfNeeded()
  // Waits for the figures of three mills before the route is set, so the first load isn't
  // affected.
  await expect(rates).toHaveText([/留头率/, /^\d/, /^\d/, /^\d/])
  // Answers for one mill with a refusal in the body; requests for other mills don't match and go
  // through.
  await phone.route(/break\/stat.*factoryCode=10020102/, route =>
    route.fulfill({ json: { code: 1, ok: false, msg: '采集服务器维护中', data: null } }),
  )
  // Changing the shift makes the card load again, this time through the route.
  await card.getByRole('button', { name: '06-18 早' }).tap()
  await answer(phone, '06-17 晚')
  // `getBreaksOfMills` keeps a mill's error beside the others' figures, so just the second figure
  // turns into "--".
  await expect(rates).toHaveText([/留头率/, /^\d/, '--', /^\d/])
  await expect(card.getByText('采集服务器维护中').first()).toBeVisible()
})
