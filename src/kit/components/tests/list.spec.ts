/*
 * Scrolls, refreshes and searches the gallery's lists by touch. The machine numbers run downwards
 * and the newest row comes first, so the first row tells whether the list was loaded again and the
 * number of rows tells how far it has loaded. The later tests use a page with two lists in tabs
 * and some links.
 */
import { expect, test } from '../../../../tests/gallery'
import { pullDown } from '../../../../tests/touch'

test('a long list loads to its end, restarts on refresh, and can be searched', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/list', size: { width: 360, height: 640 } })
  const rows = phone.getByRole('listitem')
  await expect(rows).toHaveCount(20)
  await expect(rows.first()).toContainText('65号机 断头')

  // Scrolling to the last row makes the list load more, from 20 rows up to 65. The short timeout
  // lets a round fail soon, so that toPass scrolls to the new last row.
  await expect(async () => {
    await rows.last().scrollIntoViewIfNeeded()
    await expect(rows).toHaveCount(65, { timeout: 100 })
  }).toPass()
  await expect(rows.last()).toContainText('1号机 漏油')
  await expect(phone.getByText('我也是有底线的')).toBeVisible()

  await rows.first().scrollIntoViewIfNeeded()
  await pullDown(phone)
  await expect(rows.first()).toContainText('66号机 断头')
  await expect(rows).toHaveCount(20)

  await phone.getByRole('button', { name: '搜索' }).tap()
  await phone.getByRole('searchbox').fill('缠花')
  await phone.keyboard.press('Enter')
  await expect(rows.first()).toContainText('63号机 缠花')
  await expect(phone.getByRole('heading')).toContainText('16')
  await phone.goBack()
  // The first row was number 66 before the search and is number 68 now, so going back loads the
  // list again instead of bringing back the old rows.
  await expect(rows.first()).toContainText('68号机 断头')
})

// Tests of the list options on the page tests/gallery/ListOptions.vue.

test('of several lists on a page only the active one refreshes', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/listoptions' })
  const asked = phone.getByText('A1')
  // The two lookaheads accept A1 and B1 in either order, as the lists may ask in any order.
  await expect(asked).toHaveText(/^(?=.*A1)(?=.*B1)/)
  const before = (await asked.textContent())!
  await pullDown(phone)
  await expect(asked).toHaveText(`${before} A1`)
  await phone.getByRole('tab', { name: 'B', exact: true }).tap()
  await expect(phone.getByText('own words below the rows')).toBeVisible()
  await pullDown(phone)
  // B may ask for several pages, but another A after its own refresh would break the pattern.
  await expect(asked).toHaveText(new RegExp(`^${before} A1( B\\d)+$`))
})

test('a link scrolls to a part of the page by its id, with or without "#"', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/listoptions' })
  // The position is measured from the top of the view, so it shrinks as the page scrolls down.
  const topOf = async (text: string) => (await phone.getByText(text, { exact: true }).boundingBox())!.y
  await expect(phone.getByText('A 5', { exact: true })).toBeVisible()
  const before = await topOf('A 5')
  await phone.getByRole('button', { name: 'nowhere' }).tap()
  expect(await topOf('A 5')).toBe(before)
  await phone.getByRole('button', { name: '#row-5' }).tap()
  await expect.poll(() => topOf('A 5')).toBeLessThan(100)
  // A tap would first scroll the button into view and so move the page itself. The dispatched
  // event leaves the scrolling to the link.
  await phone.getByRole('button', { name: 'row-9', exact: true }).dispatchEvent('click')
  await expect(phone.getByText('A 9', { exact: true })).toBeInViewport()
})
