/*
 * Checks the figures on the top cards against the pages behind them and against what other users
 * do. Each test signs in one or more phones to the same simulated world, reads tiles with `tile`
 * and `amountOf`, then changes the world through the pages, the back end or the clock and reads
 * again. The form samples of other features supply the steps for filling in and sending.
 */
import type { Page } from '@playwright/test'
import { personBy } from '@mill/world/people/people'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { goBack, message, onTop, pullDown } from '../../../../tests/touch'
import repairs from '../../repair/tests/forms'
import tendingErrors from '../../tendingErrors/tests/forms'

/**
 * The name must contain a digit and end with the label, so 抢单修好 doesn't match a tile that ends
 * with 抢单修好数. The label becomes part of a regular expression, so its brackets must be escaped by
 * the caller.
 */
const tile = (phone: Page, label: string) => onTop(phone).getByRole('button', { name: new RegExp(`\\d.*${label}$`) })

/** Returns the amount on a tile once it has loaded. */
async function amountOf(phone: Page, label: string) {
  // `innerText` doesn't wait for a figure, so this line must come first. Otherwise `parseInt`
  // could read a placeholder and return NaN.
  await expect(tile(phone, label)).toHaveText(/^\d/)
  // `parseInt` stops at the first character that isn't part of a whole number: 3单 gives 3, and
  // 12.5 gives 12.
  return parseInt(await tile(phone, label).innerText())
}

test('a repair worker reads the number of finished tasks on the home page, including the last one', async ({ signIn }) => {
  const phone = await signIn('xswxg')
  const before = await amountOf(phone, '抢单修好')
  await onTop(phone).getByText('抢单', { exact: true }).first().tap()
  await expect(message(phone)).toHaveText('抢单成功')
  await onTop(phone).getByText('维修中', { exact: true }).first().tap()
  await repairs['repair record'].fill(phone)
  await repairs['repair record'].send(phone)
  await expect(message(phone)).toHaveText('维修完成成功')
  await goBack(phone)
  // The `^` and the unit enclose the number, so an expected 5单 is not satisfied by 15单.
  await expect(tile(phone, '抢单修好')).toHaveText(new RegExp(`^${before + 1}单`))
  await tile(phone, '抢单修好').tap()
  await expect(tile(phone, '抢单修好数')).toContainText(String(before + 1))
})

for (const request of ['getGrabMyTaskFinished', 'hisToTodaylist']) {
  test(`a repair worker reads once why the card has no figures: ${request}`, async ({ signIn, world }) => {
    // The failure is set before the sign-in, so that the first load of the card already meets it.
    world.switches.fail(request, '服务器繁忙')
    const phone = await signIn('xswxg')
    const card = phone.locator('[data-section="HomeTopSection/XSWXG"]')
    await expect(card.getByText('服务器繁忙')).toHaveCount(1)
    world.switches.clear()
    // Repeats the tap and the check until the figure appears. Both have a limit of 2 seconds, so
    // that several attempts fit into the 30 seconds.
    await expect(async () => {
      // Another card may have loaded the shifts again already, so the button may be gone.
      await card.getByText('重试').tap({ timeout: 2000 }).catch(() => undefined)
      await expect(tile(phone, '抢单修好')).toContainText(/^\d/, { timeout: 2000 })
    }).toPass({ timeout: 30_000 })
    await expect(card.getByText('服务器繁忙')).toHaveCount(0)
  })
}

test('wrong machines wait on the card of the group leader until a decision', async ({ signIn, world }) => {
  const phone = await signIn('xszz')
  const waiting = tile(phone, '机台绑定报错审批')
  // The later counts of 1 and 0 rely on this start without any waiting request.
  await expect(waiting).toHaveText('0个机台绑定报错审批')
  await expect(waiting.locator('.dot')).toBeHidden()

  const worker = await signIn('xsdcg', { at: 'mod/report/errorReport' })
  await tendingErrors['tending error'].fill(worker)
  await tendingErrors['tending error'].send(worker)
  await expect(message(worker)).toHaveText('提交成功')
  // The leader's phone was loaded before the report was sent, so it has to refresh.
  await pullDown(phone)
  await expect(waiting).toHaveText('1个机台绑定报错审批')
  await expect(waiting.locator('.dot')).toBeVisible()

  // The decision goes straight to the back end as the group leader, without the approval pages.
  // One record is enough, since the card has just shown a single waiting request.
  const { get, post } = phoneOf(world, 'xszz')
  const { records: [{ taskId }] } = await post('task/process-instance/queryTaskList', { current: 1, size: 1, status: 1, itemCode: 'P008' })
  const { nodeId } = await get('task/task/queryTask', { taskId })
  // The name of the condition contains the node's id, so the task has to be queried first: node
  // `n1` would need `n1_approve_condition`.
  await post('task/task/completeTask', {
    taskId,
    taskLocalParamMap: { approveDesc: '同意' },
    paramMap: { [`${nodeId}_approve_condition`]: true },
  })
  await pullDown(phone)
  await expect(waiting).toHaveText('0个机台绑定报错审批')
})

test('the park\'s manager reads as many people for each mill as its page lists', async ({ signIn }) => {
  const phone = await signIn('yqz')
  for (const mill of ['纺一厂', '纺二厂', '纺三厂']) {
    const amount = await amountOf(phone, mill)
    await tile(phone, mill).tap()
    await expect(onTop(phone).getByRole('button', { name: mill, expanded: true })).toContainText(String(amount))
    // The next mill's tile is on the home page, so each round has to return there.
    await goBack(phone)
  }
})

test('a worker on leave today counts as absent for the director, earns nothing, and gets no bonus for a full month', async ({
  signIn,
  world,
}) => {
  const director = await signIn('yycz')
  const amount = await amountOf(director, '当班请假')
  await tile(director, '当班请假').tap()
  const rows = onTop(director).getByRole('row')
  // The additional row is the header. Row 1 below is therefore the first person, and the test
  // needs at least one person on leave.
  await expect(rows).toHaveCount(amount + 1)
  const [workCode] = /\d{6}/.exec(await rows.nth(1).innerText())!

  // The table shows a six-digit work code, but signing in takes a username, so the person is
  // looked up in the world.
  const phone = await signIn(personBy(world, 'workCode', workCode!)!.username)
  await onTop(phone).getByRole('button', { name: /累计预估$|全勤预估工资$/ }).tap()
  // The test doesn't set the clock, so it relies on the world starting on 18 June.
  const today = onTop(phone).getByRole('row', { name: /^06-18/ })
  await expect(today).toContainText('请假')
  await expect(today).toContainText('0.00')
  await expect(onTop(phone).getByText('本月全勤奖').locator('..')).toContainText('0.00元')
})

test('in the last night of a month a packer reads the bags of that month, and finds them behind the figure', async ({ signIn, world }) => {
  // At 5:00 on 1 July the night shift that began in June is still running, so the month's figure
  // and the page behind it must be about June.
  world.clock.set('2025-07-01 05:00:00')
  const phone = await signIn('lcdbg')
  const [shift, month] = [await amountOf(phone, '当班包数'), await amountOf(phone, '当月包数')]
  // Were both figures equal, the check on the next page couldn't tell the month's bags from those
  // of the shift.
  expect(month).toBeGreaterThan(shift)
  await tile(phone, '当月包数').tap()
  await expect(onTop(phone).locator('header .chosen')).toHaveText('2025年6月')
  await expect(onTop(phone).locator('.tile', { hasText: '当月包数' })).toContainText(String(month))
})

test('a group leader reads which shift the output and the attendance are about, also before the own shift', async ({ signIn, world }) => {
  world.clock.set('2025-06-18 22:10:00')
  const leader = await signIn('xszz')
  await expect(onTop(leader).getByText('考勤：06-18 早')).toBeVisible()
  // At 14:20 the two lines differ: the output is still that of the early shift on 18 June, while
  // the attendance is already about 19 June. The test doesn't pull down after moving the clock.
  world.clock.set('2025-06-19 14:20:00')
  await expect(onTop(leader).getByText('当班：本班组 06-18 早；当月：各班组合计')).toBeVisible()
  await expect(onTop(leader).getByText('考勤：06-19')).toBeVisible()
})

test('a worker whose profile names no shift group reads the figures of the last own shift', async ({ signIn, world }) => {
  world.clock.set('2025-06-18 23:00:00')
  const phone = await signIn('zldcg')
  await expect(onTop(phone).getByText('06-18 早 预估收入')).toBeVisible()
  // A figure above 0 shows that the output was found for that shift too, not just its name. The
  // brackets are escaped for the expression in `tile`.
  expect(await amountOf(phone, '当班产量\\(kg\\)')).toBeGreaterThan(0)
})
