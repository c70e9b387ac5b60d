/*
 * Follows figures of output through the app as different users see them. The tests compare views
 * of the same shift or day, change mills while a reply is delayed, move the clock over the end of
 * a shift, and make requests fail. Figures are read from one screen and expected on the next, so
 * each must have loaded before its text is kept.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, test } from '../../../../tests/fixture'
import { answer, goBack, homeCard, onTop } from '../../../../tests/touch'

/**
 * A row matches if one of its cells reads exactly `first`, so '7' doesn't find the row of '17'. It
 * needn't be the first cell of the row.
 */
const rowOf = (phone: Page, first: string) =>
  onTop(phone)
    .getByRole('row')
    .filter({ has: phone.getByRole('cell', { name: first, exact: true }).first() })
const tile = (of: Page | Locator, label: string) => of.getByRole('button', { name: label }).locator('.figure')

/**
 * `now` is the label that the button shows at the moment, so a second call must start from the
 * `other` of the call before.
 */
async function choose(within: Locator, phone: Page, now: string, other: string) {
  await within.getByRole('button', { name: now }).tap()
  await answer(phone, other)
}

test('the operator, the group leader and the leaders of mill and park read the same output of a shift', async ({ signIn }) => {
  const operator = await signIn('xsdcg', { at: 'mod/production/productionHistory' })
  const shift = onTop(operator).getByRole('group').filter({ hasText: '06-16 晚' })
  const kilograms = (await shift.locator('b').textContent())!.replace('kg', '')
  await shift.locator('summary').tap()
  // The text runs the machine and its output together. '12118.50kg' splits into '12' and '118.50',
  // as the output takes two or three digits before the point.
  const [machine, output] = (await shift.getByRole('listitem').nth(1).textContent())!.match(/^(\d+?)(\d{2,3}\.\d\d)kg$/)!.slice(1) as [
    string,
    string,
  ]

  // The encoded shift is '2025-06-16 22:00:00', the same night that the operator has just read.
  const leader = await signIn('xszz', { at: 'mod/XSZZ/production/shiftProductionDetail?viewType=0&currentShift=2025-06-16%2022%3A00%3A00' })
  await expect(rowOf(leader, machine)).toContainText(output)

  const clerk = await signIn('tjwy')
  const grid = await homeCard(clerk, 'HomeProcessGridProductionStats')
  await choose(grid, clerk, '06-18 早', '06-16 晚')
  await expect(tile(grid, '细纱')).toHaveText(/^\d/)
  const night = await tile(grid, '细纱').textContent()
  await tile(grid, '细纱').tap()
  await expect(tile(onTop(clerk), '细纱')).toHaveText(night!)
  await onTop(clerk).getByRole('tab', { name: '人员' }).tap()
  // The operator's total must appear in exactly one row of the list of people.
  await expect(onTop(clerk).getByRole('row').filter({ hasText: kilograms })).toHaveCount(1)

  await goBack(clerk)
  await choose(grid, clerk, '06-16 晚', '06-16 早')
  // The figure of the night must be gone before the morning is read. The next check is needed as
  // well, since a placeholder would also differ from the night.
  await expect(tile(grid, '细纱')).not.toHaveText(night!)
  await expect(tile(grid, '细纱')).toHaveText(/^\d/)
  const morning = await tile(grid, '细纱').textContent()

  const manager = await signIn('yqz')
  const mills = await homeCard(manager, 'HomeProductionStatistics')
  await choose(mills, manager, '06-17', '06-16')
  // The park sees whole days, so its figure is the morning and the night together.
  await expect(mills.getByRole('row').filter({ hasText: '细纱' }).getByRole('cell').nth(1)).toHaveText(sum(morning!, night!))
})

/**
 * Allows 0.01 either way, because each figure is rounded on its own: 1.004 and 1.004 are shown as
 * 1.00 and 1.00, but their sum 2.008 as 2.01.
 */
const sum = (one: string, other: string) =>
  new RegExp(`^(${[-0.01, 0, 0.01].map(off => (Number(one) + Number(other) + off).toFixed(2)).join('|')})$`)

test('a change to a mill without combing shows its spinning output, and never the figures of the former mill', async ({
  signIn,
  world,
}) => {
  const phone = await signIn('syzg', { at: 'mod/SYZG/production/monthlyProductionDaily' })
  await onTop(phone).getByRole('button', { name: '精梳' }).tap()
  await expect(onTop(phone).getByRole('button', { name: '精梳', pressed: true })).toBeVisible()
  // Kept to prove later that no figure of the first mill remains.
  const combed = (await rowOf(phone, '17').getByRole('cell').last().textContent())!

  // Holds back the reply for the new mill, so that the state between the two mills can be seen.
  const restore = world.switches.delay(1500, 'month/get')
  await onTop(phone).getByRole('tab', { name: '纺二厂' }).tap()
  // Comes before the check for the old figure, so that this one looks at the page while it waits.
  await expect(onTop(phone).getByText('--')).not.toHaveCount(0)
  await expect(onTop(phone).getByText(combed, { exact: true })).toHaveCount(0)
  restore()
  // The new mill has no combing, so the selection has to move from there to spinning.
  await expect(onTop(phone).getByRole('button', { name: '细纱', pressed: true })).toBeVisible()
  await expect(onTop(phone).getByRole('button', { name: '精梳' })).toHaveCount(0)
  await expect(rowOf(phone, '17')).toBeVisible()
})

test.describe('in the last minutes of a shift', () => {
  test.use({ start: '2025-06-18 21:58:00' })

  test('an open forecast changes to the next one', async ({ signIn, world }) => {
    const phone = await signIn('yycz', { at: 'mod/production/shiftProductionPredict' })
    await expect(onTop(phone).getByText('06-18 早')).toBeVisible()
    await expect(onTop(phone).getByText(/本班实时产量1\d\.\d\d吨/)).toBeVisible()
    // Leaves the forecast by the hash, so the app keeps running while the shift ends.
    await phone.evaluate(() => { location.hash = '#/mod/production/monthlyProductionDaily' })
    await expect(onTop(phone).getByRole('heading', { name: '月产量每天统计' })).toBeVisible()
    // From 21:58 to 22:08, past the start of the night at 22:00. The new shift has hardly produced
    // anything, so its output starts with 0 instead of the former 1x tons.
    world.clock.advance(10 * 60_000)
    await goBack(phone)
    await expect(onTop(phone).getByText('06-18 晚')).toBeVisible()
    await expect(onTop(phone).getByText(/本班实时产量0\.\d\d吨/)).toBeVisible()
  })
})

test.describe('in the last minutes of a night', () => {
  test.use({ start: '2025-06-18 09:58:00' })

  test('the manager of a park reads the last day with its night, and at 10:00 the next one', async ({ signIn, world }) => {
    const mills = await homeCard(await signIn('yqz'), 'HomeProductionStatistics')
    const spinning = mills.getByRole('row').filter({ hasText: '细纱' }).getByRole('cell').nth(1)
    await expect(mills.getByRole('button', { name: '06-16' })).toBeVisible()
    await expect(spinning).toHaveText(/^3\d\.\d\d$/)
    // From 09:58 to 10:03. The second figure must again lie between 30 and 40 tons, as for a full
    // day.
    world.clock.advance(5 * 60_000)
    await expect(mills.getByRole('button', { name: '06-17' })).toBeVisible()
    await expect(spinning).toHaveText(/^3\d\.\d\d$/)
  })
})

// Maps each user to the figures on the home page and the heading that each one opens. A pattern is
// used where only the start of the heading is fixed.
for (const [user, pages] of Object.entries({
  zlzz: { 络筒当班产量: '络筒班产量统计', 络筒当月产量: '络筒月产量统计', 络筒机台数: '络筒机台数', 打包当班产量: /^打包月包数/ },
  qslzz: { 除尘打包当班包数: '当班包数统计', 除尘打包当月包数: '当月包数统计' },
  csdcg: { 粗纱当班产量: '粗纱班产量统计', 粗纱当月产量: '粗纱月产量统计' },
}))
  test(`each figure of a process opens its parts, for ${user}`, async ({ signIn }) => {
    const phone = await signIn(user)
    for (const [figure, page] of Object.entries(pages)) {
      await onTop(phone).getByRole('button', { name: figure }).tap()
      await expect(onTop(phone).getByRole('heading').first()).toHaveText(page)
      // The second row or folded group must be visible, so a table with nothing but its header
      // isn't enough.
      await expect(onTop(phone).locator('[role=row], summary').nth(1)).toBeVisible()
      await goBack(phone)
    }
  })

test('an output that the mill hasn\'t sent isn\'t shown as 0', async ({ signIn, world }) => {
  world.switches.drop('output/')
  const manager = await signIn('yqz', { at: 'mod/YQZ/production/wasteList' })
  // Waits for the offer to retry, so the search for zeros runs after the request has failed.
  await expect(onTop(manager).getByText('重试')).toBeVisible()
  await expect(onTop(manager).getByText(/^0(\.00)?$/)).toHaveCount(0)
  // Empties the list in place, so whoever holds the same array sees it empty too.
  world.faults.length = 0
})

test('the month of a park tells why it has no figures while the names of the mills are missing', async ({ signIn, world }) => {
  world.switches.fail('getParkAndFactoryList', '服务器繁忙')
  const manager = await signIn('yqz', { at: 'mod/YQZ/production/monthlyProductionDaily' })
  await expect(onTop(manager).getByText('服务器繁忙')).toBeVisible()
  await expect(onTop(manager).getByRole('cell')).toHaveCount(0)
  // Lets the names load again, so that the retry can succeed.
  world.switches.clear()
  await onTop(manager).getByText('重试').tap()
  await expect(rowOf(manager, '17')).toContainText(/\d\.\d\d/)
})
