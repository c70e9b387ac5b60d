/*
 * Checks the repair cards of the home page for several users. The first tests follow the ways from
 * a card to its lists and tasks and compare the period shown there. Others let a request fail, and
 * see that the rest of the card still works. The last group changes tasks through the app and then
 * refreshes the home: if a figure differs afterwards, the card was out of date before.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../../../../tests/fixture'
import { answer, goBack, homeCard, leaveWhileSending, message, onTop, pullDown, tap } from '../../../../tests/touch'
import { watchRequests } from '../../../../tests/visits'
import reports from '@/features/faultReport/tests/forms'
import repairs from '@/features/repair/tests/forms'

// The first day of a month, so that the shift of 06-30 lies in another month than today. A page
// that ignored the chosen shift would open with July instead of 2025年6月.
test.use({ start: '2025-07-01 14:20:00' })

const shift = '06-30 早'
const month = '2025年6月'

/**
 * Elements on a card (a figure, a button, or "more" beside a title), each with the title and the period of the page
 * that it opens.
 */
for (const [user, card, ways] of [
  ['zlwxg', 'HomeRepairOrder', [
    ['维修接单区', '维修接单区', shift],
    ['人工报修', '人工报修统计', shift],
    ['机器报警', '机器报警统计', shift],
    ['当班维修单', '当班完成率', shift],
    ['当班完成率', '当班完成率', shift],
    ['月虚假修复', '虚假修复', month],
    ['月完成数', '月维修完成数', month],
  ]],
  ['xsgdz', 'HomeRepairOrder', [['我的抢单', '我的日抢单', shift], ['月虚假修复', '虚假修复', month]]],
  ['pkgdz', 'HomeRepairOrder', [['维修接单区', '人工报修统计', shift]]],
  ['xszz', 'HomeManualAlarm', [['人工报修', '人工报修统计', shift]]],
  ['xszz', 'HomeMachineAlarm', [['机器报警', '机器报警统计', shift]]],
  ['qsljl', 'HomeRepairStatistics', [['月虚假修复', '虚假修复', month]]],
] as const)
  test(`the card ${card} of ${user} opens the lists of its shift and of its month`, async ({ signIn }) => {
    const phone = await signIn(user)
    const section = phone.locator(`[data-section^=${card}]`)
    await section.locator('[aria-haspopup]').tap()
    await answer(phone, shift)

    for (const [way, title, period] of ways) {
      // The text may name a titled part of the card or a figure. For a title, the step up from its
      // header leads to the part whose own header or footer has the 更多 button.
      const titled = section.locator('header').filter({ hasText: way }).locator('..')
      const more = titled.locator(':scope > :is(header, footer)').getByRole('button', { name: '更多' })
      // A figure's button is matched by the end of its name, because the number stands before the
      // label, as in "12月完成数".
      await more.or(section.getByRole('button', { name: new RegExp(`${way}$`) })).first().tap()
      await expect(onTop(phone).getByRole('heading')).toContainText(title)
      await expect(onTop(phone).locator('header [aria-haspopup]')).toHaveText(period)
      // Row 0 holds the column headings, so row 1 is the first entry: the list must not be empty.
      await expect(onTop(phone).getByRole('row').nth(1)).toBeVisible()
      await goBack(phone)
      // Coming back must not reset the card to the present shift, or the next way would be tested
      // with the wrong period.
      await expect(section.locator('[aria-haspopup]')).toHaveText(shift)
    }
  })

for (const [user, card] of [['pkgdz', 'HomeRepairOrder'], ['xszz', 'HomeManualAlarm'], ['xszz', 'HomeMachineAlarm']] as const)
  test(`a row on the card ${card} of ${user} opens its task`, async ({ signIn }) => {
    const phone = await signIn(user)
    // Finds a fault description by its form: at least four Chinese characters and nothing else.
    // Times, numbers and short labels such as 抢单 don't match.
    const fault = phone.locator(`[data-section^=${card}]`).getByRole('cell', { name: /^\p{Script=Han}{4,}$/u }).first()
    const description = await fault.textContent()
    await fault.tap()
    await expect(onTop(phone).getByRole('heading', { level: 1 })).toHaveText('维修接单详情')
    await expect(onTop(phone).getByText(description!, { exact: true })).toBeVisible()
  })

// Each case gives the user, the request that fails, the text that shows the gap and a text that
// must still be there. The `s` flag lets the pattern run across line breaks.
for (const [user, request, missing, known] of [
  ['xswxg', 'getToDayTaskDuration', /平均用时：--分/, /\d+月虚假修复/],
  ['xswxg', 'getFalseCompletionNum', /--月虚假修复/, /平均用时：\d+分.*\d+%当班完成率/s],
  ['yzbz', 'getFalseCompletionNum', /--月虚假修复/, /\d+报修总数/],
] as const)
  test(`on the card of ${user} only the figure of ${request} is missing if it fails, with the reason`, async ({ world, signIn }) => {
    // Set before the sign-in, so that the very first load of the card meets the error.
    world.switches.fail(request, '服务器繁忙')
    const phone = await signIn(user)
    const card = await homeCard(phone, user === 'yzbz' ? 'HomeRepairStatistics/YZBZ' : 'HomeRepairOrder/XSWXG')
    await expect(card).toHaveText(missing)
    await expect(card).toHaveText(known)
    // The reason has to appear exactly once on the card.
    await expect(card.getByText('服务器繁忙')).toHaveCount(1)
    world.switches.clear()
    await card.getByText('重试').tap()
    await expect(card).not.toHaveText(missing)
  })

test('a tap before the shifts have loaded opens the present month', async ({ world, signIn }) => {
  // Without the schedule the card has no shift, so `monthOf` gives no month and the page falls
  // back on the current one, July on the world's clock.
  world.switches.fail('ZelShiftSchedule')
  const phone = await signIn('xswxg')
  await onTop(phone).getByRole('button', { name: '月完成数' }).tap()
  await expect(onTop(phone).locator('header [aria-haspopup]')).toHaveText('2025年7月')
  await expect(onTop(phone).getByRole('row').nth(1)).toBeVisible()
})

test.describe('all cards of a home page agree', () => {
  test.use({ start: '2025-06-18 14:20:00' })
  const { fill, send } = reports['fault report']
  const record = repairs['repair record']

  async function report(phone: Page) {
    await tap(phone, '维修上报')
    await fill(phone)
    await send(phone)
    await expect(phone).toHaveURL(/home$/)
  }
  /**
   * Checks that a refresh of the home doesn't change the repair figures on its cards, which are up to date already.
   * Output and end breaks are left out, since they grow by the minute.
   */
  async function agree(phone: Page, settled: () => Promise<void>) {
    // Takes the text of whole cards rather than single figures, so any difference between them
    // counts.
    const cards = () => onTop(phone).locator('[data-section*=Repair], [data-section*=Alarm], [data-section$="/XSWXG"]').allInnerTexts()
    // Awaited before both readings, since a card read while it is still loading would differ for
    // no good reason.
    await settled()
    const told = await cards()
    await pullDown(phone)
    await settled()
    expect(await cards()).toEqual(told)
  }

  for (const user of ['xszz', 'yzbz']) test(`after ${user} has reported a fault`, async ({ signIn }) => {
    const phone = await signIn(user)
    const settled = watchRequests(phone)
    await report(phone)
    await agree(phone, settled)
  })

  for (const isLate of [false, true])
    test(`after a foreman has rechecked a repair${isLate ? ', also if the response arrives on the home page' : ''}`, async ({
      world,
      signIn,
    }) => {
      // The watch on requests is started before the recheck, so that its requests are included
      // when the figures are compared.
      const phone = await signIn('xsgdz')
      const settled = watchRequests(phone)
      await onTop(phone)
        .getByRole('button', { name: /月待复核$/ })
        .tap()
      await onTop(phone).getByRole('checkbox').first().tap()
      // Four seconds leave time to go back to the home page before the response arrives. The cards
      // then have to update although the page that sent the recheck has been left.
      if (isLate) world.switches.delay(4000, 'batchCheck')
      await tap(phone, '复核修好')
      await answer(phone, '确定')
      if (isLate) await leaveWhileSending(phone)
      await expect(message(phone)).toHaveText('复核成功')
      // In the late case the phone is on the home page already; going back once more would leave
      // it.
      if (!isLate) await goBack(phone)
      await agree(phone, settled)
    })

  test('after a repair worker has reported, grabbed and completed a task', async ({ signIn }) => {
    const phone = await signIn('xswxg')
    const home = onTop(phone)
    const settled = watchRequests(phone)
    await report(phone)
    await homeCard(phone, 'HomeRepairList')
    // The new fault has to show at two places on the home before the figures are compared.
    await expect(home.getByText('车头冒烟')).toHaveCount(2)
    // Compared after each step, not just at the end, because a later step could refresh a figure
    // that an earlier one had left outdated.
    await agree(phone, settled)
    await home.getByText('抢单', { exact: true }).first().tap()
    await expect(message(phone)).toHaveText('抢单成功')
    await agree(phone, settled)
    await home.getByText('维修中', { exact: true }).first().tap()
    await record.fill(phone)
    await record.send(phone)
    await expect(message(phone)).toHaveText('维修完成成功')
    await goBack(phone)
    await agree(phone, settled)
  })
})
