/*
 * Follows users through the canteen pages in a browser, against a simulated world whose requests
 * can be made to fail or wait. The tests compare what different pages and users see, and check
 * that a choice or an error survives the move to another page.
 */
import { expect, test } from '../../../../tests/fixture'
import { personBy } from '@mill/world/people/people'
import { answer, homeCard, onTop, tap } from '../../../../tests/touch'

test('the home page shows the balance after the last payment, and logistics reads the same payments', async ({ signIn, world }) => {
  const phone = await signIn('xswxg')
  const balance = (await homeCard(phone, 'HomeMyLife')).getByRole('button', { name: /餐卡余额/ })
  await expect(balance).toContainText(/\d/)
  // `parseFloat` ignores what follows the number, and `toFixed` below restores both decimals: 25.5
  // is sought as "25.50".
  const left = Number.parseFloat(await balance.innerText())
  await balance.tap()
  const rows = onTop(phone).getByRole('row')
  await expect(rows.nth(1)).toContainText(left.toFixed(2))

  const inspector = await signIn('hqgly_inspect', {
    at: `mod/HQGLY/inspection/inspectionPersonDetail?workCode=${personBy(world, 'username', 'xswxg')!.workCode}`,
  })
  await onTop(inspector).getByRole('button', { name: '消费明细' }).tap()
  // `innerText` has line breaks between blocks, but `toHaveText` compares the text content, which
  // lacks them.
  await expect(onTop(inspector).getByRole('row').nth(1)).toHaveText(await rows.nth(1).innerText().then(text => text.replaceAll('\n', '')))
})

test('the other kitchen opens with the same week and day', async ({ signIn }) => {
  const phone = await signIn('xswxg', { at: 'mod/mylife/weeklyMenu' })
  const page = onTop(phone)
  await expect(page.getByText('6月16日 — 6月22日')).toBeVisible()
  await expect(page.getByRole('tab', { name: '三' })).toHaveAttribute('aria-selected', 'true')
  // Both week and day are moved away from what the page opened with, so that a reset by the other
  // kitchen's tab would show.
  await tap(phone, '6月9日 — 6月15日')
  await page.getByRole('tab', { name: '五' }).tap()
  await page.getByRole('tab', { name: '汉餐' }).tap()
  await expect(page.getByText('6月9日 — 6月15日')).toBeVisible()
  await expect(page.getByRole('tab', { name: '五' })).toHaveAttribute('aria-selected', 'true')
  await expect(page.getByText('米饭、馒头').filter({ visible: true })).toBeVisible()
})

test('a user whose park can\'t be loaded reads the reason, not that there are no meals', async ({ signIn, world }) => {
  // `fail` returns the function that ends the failure. It is called before the tap on the reason,
  // which loads again.
  const repaired = world.switches.fail('getUserParkList', '服务繁忙')
  const phone = await signIn('xswxg', { at: 'mod/mylife/weeklyMenu' })
  const reason = onTop(phone).getByRole('button', { name: '服务繁忙' })
  await expect(reason).toBeVisible()
  await tap(phone, '就餐时间')
  await expect(reason).toBeVisible()
  repaired()
  await reason.tap()
  await expect(onTop(phone).getByText('阿克苏园区一食堂')).toBeVisible()
})

test('a resident of two parks sees only the chosen one, however slow the responses are', async ({ signIn, world }) => {
  const phone = await signIn('sczg')
  const card = await homeCard(phone, 'HomeMyLife')
  const room = card.getByRole('button', { name: '西区3号楼102' })
  await expect(room).toBeVisible()
  // The delay begins once the first room is visible, so it slows only the requests that follow the
  // change of park.
  world.switches.delay(1500, 'getCheckInByWorkCodeAndType')
  await card.getByRole('button', { name: '阿克苏园区' }).tap()
  await answer(phone, '库尔勒园区')
  await expect(room).toHaveCount(0)
  await card.getByRole('button', { name: '每周菜品' }).tap()
  await tap(phone, '就餐时间')
  await expect(onTop(phone).getByRole('heading', { name: '库尔勒园区一食堂' })).toBeVisible()
  // The heading is awaited first, since a count of 0 would also hold on a page still empty.
  await expect(onTop(phone).getByText('阿克苏园区')).toHaveCount(0)
})
