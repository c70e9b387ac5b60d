/*
 * Drives the care pages as signed-in users and compares what different roles see of the same
 * orders. Tests that need a certain order take it from the shared `world` through the helpers in
 * `orders`, then open a page by its path. Expected figures are derived from values read earlier in
 * the same test, not from fixed numbers. Expectations on locators retry until the page catches up,
 * whereas `figure` reads its button once, so a figure that may still change needs `expect.poll`.
 */
import type { Page } from '@playwright/test'
import { personBy } from '@mill/world/people/people'
import { expect, test } from '../../../../tests/fixture'
import { answer, goBack, homeCard, message, onTop, tap } from '../../../../tests/touch'
import { joinOrder, openOrder, ordersOf } from './orders'

/**
 * A machine can have several orders, so the item narrows the match. The number has to match
 * exactly, or machine 1 would also find the rows of machine 12.
 */
const row = (phone: Page, machineNo: string, item: string) =>
  onTop(phone)
    .getByRole('row')
    .filter({ has: phone.getByRole('cell', { name: machineNo, exact: true }) })
    .filter({ hasText: item })
/**
 * The pattern needs digits followed by the whole name, so a button that has the name alone doesn't
 * match. For "5 月完成数" the name is cut off, and `Number` ignores the space that remains and gives
 * 5.
 */
const figure = async (phone: Page, name: string) =>
  Number(
    (await onTop(phone)
      .getByRole('button', { name: new RegExp(`^\\d+ ?${name}$`) })
      .textContent())!.replace(name, ''),
  )
/**
 * Rows without a plain cell, such as a row of column headings, are left out, so the count equals
 * the number of orders.
 */
const rows = (phone: Page) =>
  onTop(phone)
    .getByRole('row')
    .filter({ has: phone.getByRole('cell') })

test('two workers care for a frame during its wiping, and their foreman reads the same in all figures', async ({ world, signIn }) => {
  const foreman = await signIn('xsgdz')
  await homeCard(foreman, 'HomeCareOrderZone')
  // These have to be read before anyone joins, since the later checks expect exactly one more than
  // each.
  const [joined, done] = [await figure(foreman, '当日接单'), await figure(foreman, '当日完成')]
  const { machineNo = '', itemName = '', taskId } = await openOrder(world)

  const repairer = await signIn('xswxg', { at: 'mod/careOrder/more?canJoin=1' })
  await row(repairer, machineNo, itemName).getByRole('button', { name: '加入' }).tap()
  await expect(repairer.getByRole('dialog')).toContainText(`${machineNo}号机台${itemName}`)
  await answer(repairer, '确定')
  await expect(row(repairer, machineNo, itemName)).toContainText('保养中1人')

  const carer = await signIn('xsupkeep', { at: `mod/careOrder/detail?canJoin=1&started=true&taskId=${taskId}` })
  await tap(carer, '加入保养')
  await expect(message(carer)).toHaveText('操作成功')

  await row(repairer, machineNo, itemName).getByRole('checkbox').tap()
  await tap(repairer, '保养完成')
  await answer(repairer, '确定')
  // Only the repairer completes the order, yet both who joined it count as having completed it.
  await expect(row(repairer, machineNo, itemName)).toContainText('完成2人')

  await foreman.reload()
  await homeCard(foreman, 'HomeCareOrderZone')
  // The card may still show old figures after the reload, hence the poll. Two workers joined, but
  // the figure counts orders, so it rises by 1 and not by 2.
  await expect.poll(() => figure(foreman, '当日接单')).toBe(joined + 1)
  expect(await figure(foreman, '当日完成')).toBe(done + 1)
  await onTop(foreman).getByRole('button', { name: '当日完成' }).tap()
  await expect(rows(foreman)).toHaveCount(done + 1)
  await onTop(foreman).getByRole('button', { name: '日接单数' }).tap()
  await expect(rows(foreman)).toHaveCount(joined + 1)

  await goBack(foreman)
  await onTop(foreman).getByRole('button', { name: '接单排名' }).tap()
  // The last cell of a worker's row holds the number of orders, and a tap on it opens a list that
  // must have as many rows.
  const own = onTop(foreman).getByRole('row').filter({ hasText: personBy(world, 'username', 'xsupkeep')!.name }).getByRole('cell').last()
  const count = Number(await own.textContent())
  await own.tap()
  await expect(rows(foreman)).toHaveCount(count)
  await expect(row(foreman, machineNo, itemName)).toContainText('完成2人')
  await goBack(foreman)
  await goBack(foreman)
  await onTop(foreman).getByRole('button', { name: '完成排名' }).tap()
  await onTop(foreman).getByRole('button', { name: personBy(world, 'username', 'xswxg')!.name }).tap()
  await expect(row(foreman, machineNo, itemName)).toContainText('完成2人')
})

test('the figures of a process open its own orders', async ({ signIn }) => {
  const phone = await signIn('bcgdz')
  const card = await homeCard(phone, 'HomeCareOrderZone')
  await card.getByRole('tab', { name: '粗纱' }).tap()
  const done = await figure(phone, '当月完成')
  await card.getByRole('button', { name: '当月完成' }).tap()
  // The home card and the page name the same figure differently. Waiting for the tile with the
  // card's number also ensures that the page has loaded before its tabs are checked.
  await expect(onTop(phone).getByRole('button', { name: `${done} 月完成数` })).toBeVisible()
  await expect(onTop(phone).getByRole('tab', { selected: true })).toHaveText(/粗纱/)
  await onTop(phone).getByRole('tab', { name: '全部' }).tap()
  expect(await figure(phone, '月完成数')).toBeGreaterThan(done)
})

test('an order that a colleague has completed meanwhile offers no actions', async ({ world, signIn }) => {
  const { taskId } = (await ordersOf(world)).find(({ displayStatus }) => displayStatus === 3)!
  const phone = await signIn('xswxg', { at: `mod/careOrder/detail?canJoin=1&started=true&taskId=${taskId}` })
  // The absence of buttons would also hold on a page that is still empty, so the time of
  // completion has to appear first.
  await expect(onTop(phone).getByText('保养完成时间')).toBeVisible()
  await expect(onTop(phone).getByRole('button', { name: /^(加入保养|保养完成|保养撤回)$/ })).toHaveCount(0)
})

test('an order counts as done after a lost response, even if its details lack the time of completion', async ({ world, signIn }) => {
  const phone = await signIn('xswxg', { at: `mod/careOrder/detail?canJoin=1&taskId=${await joinOrder(world)}` })
  // The changed details and the lost response have to be set up before the tap that sends the
  // completion.
  world.switches.change(order => ({ ...order as object, actualCompleteTime: undefined }), 'maintainTask/detail')
  world.switches.loseOnce('/complete/')
  await tap(phone, '保养完成')
  await answer(phone, '确定')
  await expect(message(phone)).toHaveText('操作成功')
})

test('a grey day of the calendar shows its orders, and the month stays', async ({ signIn }) => {
  const phone = await signIn('xswxg', { at: 'mod/careOrder/plan?yearMonth=2025-06-18' })
  const total = onTop(phone).getByText(/月计划数/).locator('..')
  // The label can appear before its number. Without this wait, the text kept for the later
  // comparison could lack the figure.
  await expect(total).toContainText(/\d/)
  const planned = await total.textContent()
  // June has 30 days, so a button named 31 can only be the last day of May, shown in the calendar
  // of June.
  await onTop(phone).getByRole('button', { name: '31', exact: true }).tap()
  await expect(rows(phone).first()).toContainText(/05-(29|30|31)/)
  await expect(total).toHaveText(planned!)
  await expect(onTop(phone).getByText('2025年6月')).toBeVisible()
})

test('a plan that was opened for today goes on to the next day and month', async ({ world, signIn }) => {
  // The clock is set before the page opens without a day in its query. Ten minutes later both the
  // day and the month have changed, and the open page has to follow without a reload.
  world.clock.set('2025-06-30 23:55:00')
  const phone = await signIn('xswxg', { at: 'mod/careOrder/plan' })
  await expect(onTop(phone).getByText('2025年6月')).toBeVisible()
  await expect(onTop(phone).getByText(/^30日/).first()).toBeVisible()
  world.clock.set('2025-07-01 00:05:00')
  await expect(onTop(phone).getByText('2025年7月')).toBeVisible()
  // The anchor keeps "11日", "21日" and "31日" from passing as the first day.
  await expect(onTop(phone).getByText(/^1日/).first()).toBeVisible()
})
