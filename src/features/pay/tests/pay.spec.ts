/*
 * Runs the pay pages in a browser against a simulated back end, `world`, whose clock decides which
 * shift and month are current. The tests read a figure on the home page, open the page behind it
 * and expect the same figure or period there. Others cover equal ranks, the change of month and
 * year, and amounts that are unknown.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../../../../tests/fixture'
import { goBack, onTop } from '../../../../tests/touch'

/**
 * Drops units and thousands separators: '1,234.50元' becomes 1234.5. A masked '****元' becomes 0 and
 * '--' becomes NaN, so amounts must be visible and loaded before they are read.
 */
const numberIn = (text: string | null) => Number(text!.replace(/[^\d.-]/g, ''))
/**
 * Only the end of the accessible name has to match, because the figure stands before the label.
 */
const tile = (phone: Page, label: string) => onTop(phone).getByRole('button', { name: new RegExp(`${label}$`) })
const figure = async (phone: Page, label: string) => numberIn(await tile(phone, label).locator('.figure').textContent())
const period = (phone: Page) => onTop(phone).locator('header .chosen')

test('an operator can read the pay of a finished shift, and each figure appears on the page that it opens', async ({
  signIn,
  world,
}) => {
  world.clock.set('2025-06-18 22:30:00')
  const phone = await signIn('xsdcg')
  await expect(onTop(phone).getByText('06-18 早 预估收入')).toBeVisible()
  await expect(onTop(phone).locator('.amount')).toHaveText('****元')
  // The amounts start out masked, and reading them before this tap would give 0.
  await tile(phone, '显示金额').tap()
  const amount = numberIn(await onTop(phone).locator('.amount').textContent())
  const [estimate, paid] = [await figure(phone, '当月累计预估'), await figure(phone, '5月实发')]
  const place = numberIn(await onTop(phone).locator('.rank').textContent())

  await onTop(phone).locator('.amount').tap()
  // Row 0 is the header.
  const newest = onTop(phone).getByRole('row').nth(1)
  await expect(newest).toContainText('06-18')
  // The three amounts follow the first three cells.
  const [wage, meal, night] = (await newest.getByRole('cell').allTextContents()).slice(3).map(numberIn)
  expect(wage! + meal! + night!).toBeCloseTo(amount, 2)
  await goBack(phone)

  await tile(phone, '5月实发').tap()
  // The estimate is formatted again as the table shows it, so 5432.1 is looked up as '5,432.10'.
  await expect(onTop(phone).getByRole('row', { name: /^6月/ })).toContainText(estimate.toLocaleString('en', { minimumFractionDigits: 2 }))
  await onTop(phone).getByRole('row', { name: /^5月/ }).tap()
  await expect(onTop(phone).locator('.row', { hasText: '实发工资' })).toContainText(paid.toLocaleString('en', { minimumFractionDigits: 2 }))
  await goBack(phone)
  // The payment was opened from the list of months, so it takes two steps back to reach the home
  // page.
  await goBack(phone)

  await onTop(phone).locator('.rank').tap()
  await expect(period(phone)).toHaveText('06-18 早')
  // The space after the rank keeps 1 from matching a row that starts with 12.
  await expect(onTop(phone).getByRole('row', { name: new RegExp(`^${place} `) })).toContainText('吐尔逊')
})

test('workers with equal pay have the same rank on the podium', async ({ signIn, world }) => {
  world.clock.set('2025-06-18 22:30:00') // The shift has ended, so that nobody's pay grows while the mill compares it.
  const phone = await signIn('new', { at: 'mod/salary/salaryRank' })
  // Three workers share rank 1. The exact match leaves out longer texts that merely contain a 1.
  await expect(onTop(phone).locator('.podium').getByAltText('1', { exact: true })).toHaveCount(3)
})

test('in the first night of a month rewards and deductions open the month to which they belong', async ({ signIn, world }) => {
  // The first shift of July hasn't begun at this hour, so the current month is still June.
  world.clock.set('2025-07-01 05:00:00')
  const phone = await signIn('btdcg')
  for (const label of ['当月奖励', '违纪/质量核减']) {
    // Waits for a loaded amount above zero, as `figure` reads the text only once.
    await expect(tile(phone, label)).toHaveText(/^[1-9]/)
    const amount = await figure(phone, label)
    await tile(phone, label).tap()
    await expect(period(phone)).toHaveText('2025年6月')
    await expect(onTop(phone).locator('.tile')).toHaveText(`${amount.toFixed(2)}元总计`)
    await goBack(phone)
  }
})

test('the pay of a month is the sum of its shifts and the amounts above them', async ({ signIn, world }) => {
  world.clock.set('2025-07-01 05:00:00')
  const phone = await signIn('btdcg')
  await tile(phone, '当月累计预估').tap()
  const awards = onTop(phone).locator('.award b')
  // `allTextContents` doesn't wait, so the count makes sure that the amounts are there.
  await expect(awards).toHaveCount(3)
  const beside = (await awards.allTextContents()).map(numberIn)
  // Only rows with a cell count as shifts, which leaves out the header.
  const shifts = (await onTop(phone).getByRole('row').filter({ has: phone.getByRole('cell') }).allTextContents()).length
  const cells = (await onTop(phone).getByRole('cell').allTextContents())
  // The cells of all rows come in one list. The remainder gives the column: with 7 cells a row,
  // cell 10 is in column 3.
  const amounts = cells.filter((_, place) => [3, 4, 5].includes(place % (cells.length / shifts))).map(numberIn)
  const total = numberIn(await onTop(phone).locator('.tile').textContent())
  expect([...beside, ...amounts].reduce((sum, amount) => sum + amount)).toBeCloseTo(total, 2)

  // The first shift of July begins.
  const renewed = phone.waitForResponse(/income/)
  world.clock.set('2025-07-01 10:10:00')
  await renewed
  // The page stays on June even after the new shift has made the income load again.
  await expect(period(phone)).toHaveText('2025年6月')
})

test.describe('in January', () => {
  test.use({ start: '2026-01-20 14:20:00' })

  test('the last payment opens its own year', async ({ signIn }) => {
    const phone = await signIn('xswxg')
    await tile(phone, '12月实发').tap()
    await expect(period(phone)).toHaveText('2025年')
    await expect(onTop(phone).getByRole('row').nth(1)).toContainText('12月')
  })
})

test('an unknown amount isn\'t shown as 0: neither a newcomer\'s first payment nor one that failed to load', async ({
  signIn,
  world,
}) => {
  const newcomer = await signIn('new')
  await expect(tile(newcomer, '上次实发')).toContainText('--')

  world.switches.drop(/income|shiftgroupbyuserdate|subordinate|statMineTask/)
  for (const user of ['xsdcg', 'xswxg', 'yycz', 'yqz']) {
    const phone = await signIn(user)
    const top = onTop(phone).locator('[data-section^=HomeTopSection] .card').first()
    // The figures are read only once the retry button shows that loading has failed.
    await expect(top.getByText('重试').first()).toBeVisible({ timeout: 20_000 })
    for (const text of await top.locator('.tile .figure').allTextContents()) expect(text).toBe('--')
  }
  world.faults.length = 0
})
