/*
 * Operates the tables, charts and calendars of the gallery in a browser and reads the results from
 * roles and texts. Locators are looked up again at each use, so one constant stays valid while the
 * page scrolls, changes its tab or redraws its rows. The expectations that are awaited retry until
 * they hold, but a number read from the page is compared once, so it has to come after them.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../../../../tests/gallery'

// Tests of the tables, charts and calendars in tests/gallery.

test.describe.configure({ mode: 'default' })

/**
 * Header rows have column headers instead of cells, so the filter leaves them out.
 */
const rows = (phone: Page) => phone.getByRole('row').filter({ has: phone.getByRole('cell') })
/**
 * Counts the rows that are drawn at the moment, from 0. Row 0 is the first one of the data only
 * while the table stands at its top.
 */
const cell = (phone: Page, row: number, column: number) => rows(phone).nth(row).getByRole('cell').nth(column)
const scrollTable = (phone: Page, to: number) =>
  phone.getByRole('table').evaluate((table, top) => {
    table.parentElement!.scrollTop = top
  }, to)

test('a table with thousands of rows draws only those near the view, and can be scrolled to the last one', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/table' })
  await expect(cell(phone, 0, 0)).toHaveText('1')

  // The browser limits scrollTop to the end of the content, so a huge number reaches the last row
  // whatever the heights of the rows are.
  await scrollTable(phone, 1e9)
  const last = rows(phone).last().getByRole('cell').first()
  await expect(last).toHaveText('2000')
  await expect(last).toBeInViewport({ ratio: 0.9 })
  // count() doesn't wait, so this comes after the last row is known to be in view. Drawing all of
  // the 2000 rows would fail here.
  expect(await rows(phone).count()).toBeLessThan(60)

  await phone.getByRole('tab', { name: '二分厂' }).tap() // The table of another tab begins at its first row.
  await expect(cell(phone, 0, 0)).toHaveText('1')
  await expect(cell(phone, 0, 0)).toBeInViewport()
  const head = phone.getByRole('columnheader').first()
  await head.tap() // The column was ascending at first. This tap removes the sorting, the next one sorts descending.
  await head.tap()
  await expect(head).toHaveClass(/sort-desc/)
  await expect(cell(phone, 0, 0)).toHaveText('2000')
})

test('a tap on a cell with a link doesn\'t open the row', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/table' })
  // Rows count from 0, so row 1 holds the number 2. Its cell in column 4 reports the tap itself; a
  // plain cell, as in row 2, lets the row report it.
  await cell(phone, 1, 4).tap()
  await expect(phone.getByText('cell of 2')).toBeVisible()
  await cell(phone, 2, 2).tap()
  await expect(phone.getByText('row of 3')).toBeVisible()
})

test('a chart shows the figures of a day for the visible lines', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/charts' })
  const chart = phone.getByRole('figure').first()
  await chart.getByRole('button', { name: '3日', exact: true }).tap()
  await expect(chart.locator('.reading')).toHaveText('3日产量 21效率 89')
  // The button of a line hides it. The chosen day stays, and only the figure of the hidden line
  // leaves the reading.
  await chart.getByRole('button', { name: '产量' }).tap()
  await expect(chart.locator('.reading')).toHaveText('3日效率 89')
})

test('a chart names its newest day, also when it shows a whole month', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/charts' })
  const chart = phone.getByRole('figure').first()
  await chart.getByRole('button', { name: '看全程' }).tap()
  await expect(chart.getByText('31日')).toBeVisible()
})

test('a range of days can be chosen in a calendar up to its maximum length, and the back button closes it', async ({
  openApp,
}) => {
  const phone = await openApp({ at: 'gallery/choosing' })
  const days = phone.getByRole('button', { name: '–' })
  const calendar = phone.getByRole('dialog')
  const day = (name: string) => calendar.getByRole('button', { name, exact: true })
  await expect(days).toHaveText('06-12–06-18')
  await days.tap()
  await day('10').tap()
  // The range may have seven days: from the 10th it can reach the 16th, while the 17th would be
  // the eighth day.
  await expect(day('17')).toBeDisabled()
  // Going back drops the range that was only begun, so the field keeps its former days.
  await phone.goBack()
  await expect(calendar).toBeHidden()
  await expect(days).toHaveText('06-12–06-18')

  await days.tap()
  await day('12').tap()
  // The 10th lies before the 12th that was tapped first, so it becomes the new beginning instead
  // of ending a range, and the 16th then completes it.
  for (const name of ['10', '16']) await day(name).tap()
  await expect(days).toHaveText('06-10–06-16')
})

test('a day within five years is found through its month', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/choosing' })
  const calendar = phone.getByRole('dialog')
  await phone.getByRole('button', { name: '06-18', exact: true }).tap()
  await calendar.getByRole('button', { name: '2025年6月' }).tap()
  await calendar.getByRole('tab', { name: '2023年' }).tap()
  await calendar.getByRole('button', { name: '2023年2月' }).tap()
  await calendar.getByRole('button', { name: '28', exact: true }).first().tap()
  // A day of another year is shown with its year, unlike the 06-18 that the button had before.
  await expect(phone.getByRole('button', { name: '2023-02-28', exact: true })).toBeVisible()
})
