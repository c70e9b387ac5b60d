/*
 * Operates fields and a loading mask in the gallery by taps and checks the texts that a user would
 * see. Each test opens its own gallery page, and the awaited expectations between the taps also
 * keep the steps in order, because they wait until the page has caught up.
 */
import { expect, test } from '../../../../tests/gallery'

// Tests of the fields on the form of tests/gallery/Form.vue.

test.describe.configure({ mode: 'default' })

test('a time after midnight includes its own day', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/form' })
  const field = phone.locator('.row', { hasText: '抢单时间' }).locator('[aria-haspopup]')
  await field.tap()
  const sheet = phone.getByRole('dialog')
  await expect(sheet.getByText('06-18 09:30', { exact: true })).toBeVisible() // The shift has ended, so the picker opens at its end.
  const hours = sheet.locator('.van-picker-column').first()
  // Starting from 09, the hours are reached in steps of two, so the next one is near the chosen
  // one in the column. The minutes aren't touched, which is why 09:30 becomes 01:30, still on
  // 06-18.
  for (const hour of ['07', '05', '03', '01']) await hours.getByText(hour, { exact: true }).tap()
  await sheet.getByRole('button', { name: '确定' }).tap()
  await expect(field).toHaveText('06-18 01:30')
})

test('a choice is empty until the user makes it', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/form' })
  const field = phone.locator('.row', { hasText: '请选择请假类型' }).locator('[aria-haspopup]')
  await expect(field).toHaveText('请选择')
  await field.tap()
  await phone.getByRole('dialog').getByRole('button', { name: '年假' }).tap()
  await expect(field).toHaveText('年假')
  await expect(phone.locator('.row', { hasText: '选择车间' }).getByRole('button')).toBeHidden() // The field is fixed, so it can't be opened.
})

test('three quick taps cancel the loading state that covers a component, but slow ones don\'t', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/pieces' })
  const mask = phone.getByRole('status').filter({ hasText: '加载中' })
  // With force, Playwright skips its checks before a tap, such as waiting for the element to stand
  // still, which could make quick taps slow.
  const tap = () => mask.tap({ force: true })
  await mask.scrollIntoViewIfNeeded()
  for (const _ of [1, 2]) await tap()
  await expect(mask).toContainText('再点击1次取消')
  // Waits until the hint has gone, which ends this series of taps. The next two taps bring back
  // the hint that one more is needed instead of hiding the mask, so the count has begun again.
  await expect(mask).not.toContainText('取消')
  for (const _ of [1, 2]) await tap()
  await expect(mask).toContainText('再点击1次取消')
  await tap()
  await expect(mask).toBeHidden()
})
