import { expect, test } from '../../../../tests/gallery'
import { pullDown } from '../../../../tests/touch'

test('a long list grows to its end, starts anew when pulled down, and is searched', async ({ openApp }) => {
  const phone = await openApp({ at: 'gallery/list', size: { width: 360, height: 640 } })
  const rows = phone.getByRole('listitem')
  await expect(rows).toHaveCount(20)
  await expect(rows.first()).toContainText('65号机 断头')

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
  await expect(rows.first()).toContainText('68号机 断头')
})
