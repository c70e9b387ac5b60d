/*
 * Walks through the energy pages on a phone-sized screen and compares the figures of one page with
 * those of another, instead of with fixed numbers. Most figures are first read from a card, then
 * looked up again in the pages that the card opens. The helpers look at the page on top, since
 * earlier pages may remain in the document beneath it.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../../../../tests/fixture'
import { answer, goBack, onTop, tap } from '../../../../tests/touch'

const section = (phone: Page, id: string) => phone.locator(`[data-section="${id}"]`)
/**
 * Removes the thousands separators, because Number('1,234') is NaN.
 */
const figure = (text: string) => Number(text.replaceAll(',', ''))
const lines = (phone: Page) => onTop(phone).locator('.legend').first().locator('button')

/** Returns the texts of a column in all `rows` rows. The window is made tall enough to show them. */
async function column(phone: Page, place: number, rows: number) {
  await phone.setViewportSize({ width: 390, height: 3000 })
  const column = onTop(phone).locator(`[role=row] [role=cell]:nth-child(${place})`)
  // Waits until all rows are there; `allTextContents` doesn't wait and could return a part of
  // them.
  await expect(column).toHaveCount(rows)
  const cells = await column.allTextContents()
  // The later steps need the phone's height again.
  await phone.setViewportSize({ width: 390, height: 844 })
  return cells
}

test('a leader finds the power that single machines used at night, and compares them with their neighbours', async ({ signIn }) => {
  const phone = await signIn('yzbz')
  const card = section(phone, 'mod/energe/home')
  await card.scrollIntoViewIfNeeded()
  await card.getByRole('button', { name: '06-18 早' }).tap()
  await answer(phone, '06-17 晚')
  const winding = card.locator('.tile').filter({ hasText: '络筒' })
  // A digit shows that the figure has arrived. Reading the text earlier could give a tile without
  // a number.
  await expect(winding).toContainText(/\d/)
  const used = figure((await winding.locator('.figure').textContent())!)
  await winding.tap()

  await expect(onTop(phone).getByRole('heading', { name: '络筒耗电' })).toBeVisible()
  const machines = (await column(phone, 2, 40)).map(figure)
  // The 40 machines must add up to the figure of the tile; precision 0 allows a difference below
  // 0.5.
  expect(machines.reduce((sum, kWh) => sum + kWh, 0)).toBeCloseTo(used, 0)

  const boxes = onTop(phone).getByRole('checkbox')
  // The names are read now, because the legend of the comparison page is checked against them
  // after this page is covered.
  const ticked = [await boxes.nth(0).locator('..').textContent(), await boxes.nth(1).locator('..').textContent()].map(name => name!.trim())
  await boxes.nth(0).tap()
  await boxes.nth(1).tap()
  await tap(phone, '机台对比(2)')
  await expect(onTop(phone).getByRole('tab', { selected: true })).toHaveText('络筒')
  // The legend is in numeric order: 9 comes before 10, which a plain text sort would reverse.
  await expect(lines(phone)).toHaveText(ticked.sort((one, other) => Number(one) - Number(other)))

  await onTop(phone).getByRole('tab', { name: '空调' }).tap()
  await expect(onTop(phone).getByText('暂无机台数据')).toBeVisible()
  // Two steps back: from the comparison to the machine list, and from there to the card.
  await goBack(phone)
  await goBack(phone)

  await card.locator('.tile').filter({ hasText: '空调' }).tap()
  // `boxes` is looked up anew at each use, so it now finds the checkboxes of the page just opened.
  await boxes.nth(0).tap()
  await boxes.nth(1).tap()
  await tap(phone, '机台对比(2)')
  await expect(onTop(phone).getByRole('tab', { selected: true })).toHaveText('空调')
  await expect(lines(phone)).toHaveCount(2)
  await goBack(phone)
  await goBack(phone)

  await card.getByRole('button', { name: '更多' }).tap()
  await onTop(phone).getByRole('button', { name: '络筒(度)' }).tap()
  const night = onTop(phone).getByRole('row').filter({ hasText: '17晚' })
  // The table shows whole numbers with separators, so 1234.5 is expected as '1,235'.
  await expect(night).toContainText(Math.round(used).toLocaleString('en'))
})

test('a chart shows its first day, also with large letters', async ({ signIn }) => {
  const phone = await signIn('yzbz', { at: 'mod/energe/powerAnalysis', letters: 150 })
  const day = onTop(phone).getByRole('figure').first().getByRole('button', { name: '6月11日' })
  // Ratio 1 demands the whole button: a first day that is partly cut off fails the test.
  await expect(day).toBeInViewport({ ratio: 1 })
})

test('the manager of a park reads the same figures of a mill as its own leader, for each shift and day', async ({ signIn }) => {
  const phone = await signIn('yqz')
  const card = section(phone, 'HomeEnergyAnalysis')
  await card.scrollIntoViewIfNeeded()
  await card.getByRole('button', { name: '06-18 早' }).tap()
  await answer(phone, '06-17 晚')
  const spinning = card.getByRole('row').filter({ hasText: '细纱' }).getByRole('cell')
  // Waits until all three figures are filled in, since `textContent` below takes whatever is
  // there.
  await expect(spinning).toHaveText([/细纱/, /\d/, /\d/, /\d/])
  const first = await spinning.nth(1).textContent()

  await card.getByRole('button', { name: '更多' }).tap()
  const shifts = onTop(phone).getByRole('row').filter({ hasText: /17[早晚]/ })
  await expect(shifts).toHaveCount(2)
  // The results follow the order of the names in this array, not the order of the rows.
  const [evening, morning] = await Promise.all(
    ['17晚', '17早'].map(async name => figure((await shifts.filter({ hasText: name }).getByRole('cell').nth(1).textContent())!)),
  )
  expect(evening).toBe(figure(first!))
  await goBack(phone)

  await card.getByRole('button', { name: '工序占比' }).tap()
  const ring = onTop(phone).locator('.card').filter({ hasText: '当日总耗电' })
  await ring.getByRole('button', { name: /细纱/ }).tap()
  const day = figure((await ring.locator('.middle strong').textContent())!.replace('度', ''))
  // The day is the sum of its two shifts. Three rounded figures can be off by 0.5 each, 1.5
  // together, so a difference below 2 passes.
  expect(Math.abs(day - evening! - morning!)).toBeLessThan(2)
  await goBack(phone)

  await spinning.first().tap()
  await onTop(phone).locator('.slot').last().tap()
  const last = Number(await onTop(phone).locator('.reading b').textContent())
  // The chart counts in units of 10,000. Precision -1 allows a difference below 5, so a reading of
  // 1.234 matches a day of 12,336.
  expect(last * 10_000).toBeCloseTo(day, -1)
})

test.describe('in the first night of a month', () => {
  // Half an hour after midnight, the running night shift is still the one that began on 30 June.
  test.use({ start: '2025-07-01 00:30:00' })

  test('the figures of the running shift belong to its month, and no unfinished day counts as whole', async ({ signIn }) => {
    const phone = await signIn('yzbz')
    const card = section(phone, 'mod/energe/home')
    await card.scrollIntoViewIfNeeded()
    await card.getByRole('button', { name: '更多' }).tap()
    await expect(onTop(phone).getByRole('row').filter({ hasText: '30晚' })).toBeVisible()
    await goBack(phone)
    await card.getByRole('button', { name: '工序占比' }).tap()
    // 30 June isn't over until its night shift ends, so 29 June is the latest whole day.
    await expect(onTop(phone).getByRole('button', { name: '06-29' })).toBeVisible()
  })
})
