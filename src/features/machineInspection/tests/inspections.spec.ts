/*
 * Plays whole inspection rounds on simulated phones and checks both what the pages show and what
 * the world has stored. Several tests sign in two people on one inspection, because the results of
 * a colleague must survive a save, a report or a submission. The order of steps matters there: a
 * page has to be loaded before the other person acts, otherwise it would already know the new
 * state and there would be no conflict. Some tests change the world or its responses directly to
 * reach states that taps alone can't.
 */
import type { Page } from '@playwright/test'
import { MINUTE } from '@mill/clock'
import { phoneOf } from '@mill/phone'
import { inspectionBy } from '@mill/world/inspections/store'
import { personBy } from '@mill/world/people/people'
import { expect, test } from '../../../../tests/fixture'
import { addPhoto, answer, goBack, message, onTop, pullDown, tap } from '../../../../tests/touch'
import { startInspection } from './inspections'

const card = (phone: Page) => phone.locator('[data-section=HomeCheckPoint]')
/**
 * The figures are planned, waiting, running and done, in this order. `parseInt` drops text that
 * follows a number. `allTextContents` doesn't wait for the card, so callers first wait for a
 * button in it or poll.
 */
const counts = async (phone: Page) => (await card(phone).locator('.figure').allTextContents()).map(text => parseInt(text))
const start = (phone: Page) => card(phone).getByRole('button', { name: '开始', exact: true }).first()
const box = (phone: Page, name: string) => onTop(phone).getByRole('checkbox', { name })

test('a fault found on the round becomes a repair task at once, and the round counts one machine more', async ({ signIn }) => {
  const phone = await signIn('xswxg')
  await card(phone).scrollIntoViewIfNeeded()
  await expect(start(phone)).toBeVisible()
  const [planned, waiting, running, done] = await counts(phone)
  // The name is read before the tap. Afterwards this row should have lost its button 开始, and the
  // same filter would find another machine.
  const machine = await card(phone)
    .getByRole('row')
    .filter({ has: phone.getByRole('button', { name: '开始', exact: true }) })
    .first()
    .getByRole('cell')
    .first()
    .textContent()
  await start(phone).tap()

  // Nothing is ticked yet, so the form must refuse to finish and stay open for the next steps.
  await tap(phone, '巡检完成')
  await expect(message(phone)).toHaveText('请完成所有检查项的勾选（还有8项未勾选）')
  await box(phone, '全部正常').tap()
  await box(phone, '锭带无跑偏、断裂 异常').tap()
  await expect(phone.getByRole('dialog')).toContainText('故障类型')
  await phone.waitForTimeout(300)
  await phone.reload() // The phone has ended the app. The question whether to request a repair comes back.
  await answer(phone, '停车')
  await phone.getByPlaceholder('请详细描述故障情况...').fill('巡检见锭带断裂')
  await addPhoto(phone)
  await answer(phone, '确认报修')
  await expect(onTop(phone).getByText('已报修')).toBeVisible()
  // A reported item is locked to 异常. The tap must only bring up the message, and the round can
  // still be finished.
  await box(phone, '锭带无跑偏、断裂 正常').tap()
  await expect(message(phone)).toHaveText('该项已报修，不能修改为正常')
  // This tick was set by 全部正常 before the reload, so it shows that the answers outlived the
  // restart.
  await expect(box(phone, '车头油位正常 正常')).toBeChecked()
  await tap(phone, '巡检完成')

  // The inspection went from waiting through running to done, so the running count ends where it
  // began: [10, 4, 1, 5] becomes [10, 3, 1, 6].
  await expect.poll(() => counts(phone)).toEqual([planned, waiting! - 1, running, done! + 1])
  const reports = phone.locator('[data-section=HomeRepairList]')
  await reports.scrollIntoViewIfNeeded()
  await expect(reports).toContainText('巡检见锭带断裂')

  const mate = await signIn('xswxdz', { at: 'mod/repair/taskAcceptList' })
  await onTop(mate).getByRole('row').filter({ hasText: '巡检见锭带断裂' }).getByRole('button', { name: '抢单' }).tap()
  await expect(message(mate)).toContainText('成功')

  const foreman = await signIn('xsgdz')
  await card(foreman).scrollIntoViewIfNeeded()
  await card(foreman).getByRole('button', { name: /已完成台数/ }).tap()
  await expect(onTop(foreman).getByRole('heading', { name: `已完成台数 ${done! + 1}`, exact: true })).toBeVisible()
  // Other machines may have abnormal results as well, so the row must also have a cell with the
  // machine's name. The match is exact because a name such as 1 would otherwise fit 11 too.
  await onTop(foreman)
    .getByRole('row')
    .filter({ hasText: '异常' })
    .filter({ has: foreman.getByRole('cell', { name: machine!, exact: true }) })
    .tap()
  await expect(box(foreman, '锭带无跑偏、断裂 异常')).toBeChecked()
  await goBack(foreman)
})

test('of two workers who start the same inspection at once, the slower one reads who was faster', async ({ world, signIn }) => {
  const [first, second] = [await signIn('xswxg'), await signIn('xswxdz')]
  for (const phone of [first, second]) {
    await card(phone).scrollIntoViewIfNeeded()
    await expect(start(phone)).toBeVisible()
    await phone.waitForLoadState('networkidle') // Cards that are still loading would move the button away from the finger.
  }
  // The second phone must still show the button when it is tapped. Waiting for the form on the
  // first phone makes sure that its start came through before the second one is sent.
  await start(first).tap()
  await expect(onTop(first).getByRole('heading', { name: '巡检详情' })).toBeVisible()
  const before = await counts(second)
  await start(second).tap()
  await expect(message(second)).toContainText(`已由${personBy(world, 'username', 'xswxg')!.name}开始巡检`)
  // The refused start makes the second card catch up with the first worker's start: [10, 4, 1, 5]
  // becomes [10, 3, 2, 5].
  await expect.poll(() => counts(second)).toEqual([before[0], before[1]! - 1, before[2]! + 1, before[3]])
})

test('two workers who fill in the same checklist keep each other\'s results, and are told of contradictions', async ({ world, signIn }) => {
  const { id, processName } = startInspection(world)
  const at = `mod/checkPoint/checkDetailForm?id=${id}&processName=${processName}`
  const [first, second] = [await signIn('xswxg', { at }), await signIn('xswxdz', { at })]
  await expect(box(second, '钢领板升降平稳 正常')).toBeVisible()
  // Reads the stored results of the first four items: 1 is 正常, 0 is 异常 and null is not checked. It
  // is a function so that each call sees the current store.
  const results = () => inspectionBy(world, id)!.items.map(({ checkResult }) => checkResult).slice(0, 4)
  const names = inspectionBy(world, id)!.items.map(({ itemName }) => itemName)

  await box(first, `${names[0]} 异常`).tap()
  await answer(first, '不用报修')
  await tap(first, '暂存')
  await expect(message(first)).toHaveText('操作成功')
  // This page was opened before the first worker saved. Its save must add item 1 without setting
  // item 0 back to null, which gives [0, 1, null, null].
  await box(second, `${names[1]} 正常`).tap()
  await tap(second, '暂存')
  await expect(message(second)).toHaveText('操作成功')
  expect(results()).toEqual([0, 1, null, null])
  await expect(box(second, `${names[0]} 异常`)).toBeChecked()

  const { itemCode } = inspectionBy(world, id)!.items[0]!
  // The report goes straight to the back end, so it comes from neither open page. The saves that
  // follow must still work and leave the result 0 of that item alone.
  await phoneOf(world, 'xswxg').post('mesmultidata/machineInspection/X/saveRepairReport',
    { planId: id, itemCode, faultType: 1, faultDescription: '锭带断裂', faultFiles: 'photo-1' })
  // Both workers now answer item 2, which is still null in the store. The second saves 1 first, so
  // the first worker's 0 contradicts it and leads to a question instead of a save.
  await box(first, `${names[2]} 异常`).tap()
  await answer(first, '不用报修')
  await box(second, `${names[2]} 正常`).tap()
  await tap(second, '暂存')
  await expect(message(second)).toHaveText('操作成功')
  await tap(first, '暂存')
  await expect(first.getByRole('dialog')).toContainText(`${names[2]}：正常`)
  expect(results()).toEqual([0, 1, 1, null])
  // Item 3 is saved while the first worker's question is open. Confirming may overwrite only the
  // contradiction asked about: [0, 1, 1, 0] becomes [0, 1, 0, 0]. A resend of the older checklist
  // as a whole would put item 3 back to null.
  await box(second, `${names[3]} 异常`).tap()
  await answer(second, '不用报修')
  await tap(second, '暂存')
  await expect.poll(results).toEqual([0, 1, 1, 0])
  await answer(first, '仍然提交')
  await expect.poll(results, 'what the second worker saved during the question stays').toEqual([0, 1, 0, 0])

  await expect(box(first, `${names[3]} 异常`)).toBeChecked()
  // Clears the result in the store behind the page's back, so the ticked 异常 now contradicts an
  // unchecked item.
  inspectionBy(world, id)!.items[3]!.checkResult = null
  await tap(first, '暂存')
  await expect(first.getByRole('dialog')).toContainText(`${names[3]}：未检查`)
  // Declining takes over the stored state: the tick goes away and the store keeps null.
  await answer(first, '先看看')
  await expect(box(first, `${names[3]} 异常`)).not.toBeChecked()
  expect(results()).toEqual([0, 1, 0, null])
})

test('a worker who reports an item after a colleague reads that, and the form closes', async ({ world, signIn }) => {
  const { id, processName } = startInspection(world)
  const at = `mod/checkPoint/checkDetailForm?id=${id}&processName=${processName}`
  const [fast, slow] = [await signIn('xswxg', { at }), await signIn('xswxg', { at })]
  // Both reports are complete before either is sent, so the slower phone can't learn of the other
  // one while it is still filling in the form.
  for (const phone of [fast, slow]) {
    await box(phone, '锭带无跑偏、断裂 异常').tap()
    await answer(phone, '停车')
    await phone.getByPlaceholder('请详细描述故障情况...').fill('锭带断了一根')
    await addPhoto(phone)
  }
  await answer(fast, '确认报修')
  await expect(onTop(fast).getByText('已报修')).toBeVisible()
  await answer(slow, '确认报修')
  await expect(message(slow)).toHaveText(/^提交失败：该项已由.+报修$/)
  await expect(onTop(slow).getByText('已报修')).toBeVisible()
  await expect(slow.getByRole('dialog')).toHaveCount(0)
})

test('items go back as they came, with their new results', async ({ world, signIn }) => {
  const { id, processName } = startInspection(world)
  // Rewrites the response of the detail request: item codes become the numbers 1, 2, 3 and so on,
  // and the standard gets blanks around it. Reading these as trimmed text would change them, which
  // the comparison of the sent item would reveal.
  world.switches.change(content => {
    const { itemList } = content as { itemList: object[] }
    return { ...content as object, itemList: itemList.map((item, place) => ({ ...item, itemCode: place + 1, standard: ' 5 ' })) }
  }, 'machineInspection/XSWXG/detail/')
  const phone = await signIn('xswxg', { at: `mod/checkPoint/checkDetailForm?id=${id}&processName=${processName}` })
  await box(phone, '全部正常').tap()
  // The wait begins before the tap and isn't awaited here. If it began afterwards, the request
  // could already be gone.
  const sent = phone.waitForRequest(/machineInspection.*save/)
  await tap(phone, '暂存')
  expect((await sent).postDataJSON().itemList[0]).toMatchObject({ itemCode: 1, standard: ' 5 ', checkResult: 1 })
})

test('a report that is being written stays open when a colleague finishes the inspection, and isn\'t lost', async ({ world, signIn }) => {
  const { id, processName } = startInspection(world)
  const phone = await signIn('xswxg', { at: `mod/checkPoint/checkDetailForm?id=${id}&processName=${processName}` })
  await box(phone, '锭带无跑偏、断裂 异常').tap()
  await answer(phone, '停车')
  const description = phone.getByPlaceholder('请详细描述故障情况...')
  await description.fill('锭带断了一根')
  await addPhoto(phone)
  // The colleague finishes through a request, without a page, while the report is open on the
  // first phone.
  const colleague = phoneOf(world, 'xswxdz')
  const itemList = inspectionBy(world, id)!.items.map(item => ({ ...item, checkResult: 1 }))
  await colleague.put('mesmultidata/machineInspection/X/submit', { id, itemList })
  // Moving the clock on lets the page notice the end of the inspection. The missing button 巡检完成
  // proves that it has, and only then is the report sent.
  world.clock.advance(4 * MINUTE)
  await expect(onTop(phone).getByRole('button', { name: '巡检完成' })).toHaveCount(0)
  await answer(phone, '确认报修')
  await expect(message(phone)).toContainText(`已由${colleague.person.name}完成巡检`)
  await expect(description).toHaveValue('锭带断了一根')
  await expect(phone.getByRole('button', { name: 'screen.png' })).toBeVisible()
})

test('an inspection that the page shows as finished before its outcome is known counts as sent unchanged', async ({ world, signIn }) => {
  const { id, processName } = startInspection(world)
  const phone = await signIn('xswxg', { at: `mod/checkPoint/checkDetailForm?id=${id}&processName=${processName}` })
  await box(phone, '全部正常').tap()
  // With both paths disturbed, the page gets no answer to the submission and can't look up the
  // outcome either.
  world.switches.lose('/submit')
  world.switches.drop('/detailList')
  await tap(phone, '巡检完成')
  await expect(message(phone)).toContainText('暂时不知道是否成功')
  world.switches.clear()
  // Has to follow `clear`, which would remove the delay as well. The late list gives the page time
  // to show the inspection as finished before the lookup is answered.
  world.switches.delay(1000, '/detailList')
  world.clock.advance(4 * MINUTE)
  await expect(message(phone)).toHaveText('操作成功')
})

test('a list shows inspections started by colleagues after a refresh or another choice of its day', async ({ world, signIn }) => {
  const phone = await signIn('xsgdz', { at: 'mod/checkPoint/checkPointList' })
  const running = onTop(phone).getByRole('row').filter({ hasText: '巡检中' })
  // `count` doesn't wait, so a visible row has to prove first that the list has loaded.
  await expect(onTop(phone).getByRole('row').filter({ hasText: '未开始' }).first()).toBeVisible()
  const before = await running.count()
  startInspection(world)
  await pullDown(phone)
  await expect(running).toHaveCount(before + 1)
  startInspection(world)
  // Chooses the day that is already chosen. This must load the list again too, and so show the
  // second start.
  await onTop(phone).getByRole('button', { name: /06-18/ }).first().tap()
  await phone.getByRole('dialog').getByRole('button', { name: /06-18/ }).first().tap()
  await expect(running).toHaveCount(before + 2)
})

for (const user of ['bcwxg', 'zlwxg', 'qslwxg']) {
  test(`the tabs of ${user} count the rows behind them`, async ({ signIn }) => {
    const phone = await signIn(user, { at: 'mod/checkPoint/checkPointList' })
    const tabs = onTop(phone).getByRole('tab')
    // Waits for the number on the first tab, since `all` takes the tabs as they are at that
    // moment.
    await expect(tabs.first()).toHaveText(/^全部\d+$/)
    for (const tab of await tabs.all()) {
      await tab.tap()
      // The number is the digits at the end of the tab: 全部12 gives 12, and the heading must then
      // read 巡检总计 12.
      const count = (await tab.textContent())!.match(/\d+$/)![0]
      await expect(onTop(phone).getByRole('heading')).toHaveText(`巡检总计 ${count}`)
    }
  })
}

test('each machine of a blowing line has its own checklist', async ({ signIn }) => {
  const phone = await signIn('qslwxg', { at: 'mod/checkPoint/checkPointList?workProcedureId=WP_BL&selectedShiftValue=2025-06-17' })
  // 1A and 1B differ only in their letter, so a checklist looked up by the bare number would show
  // the wrong machine.
  for (const machine of ['1A', '1B']) {
    await onTop(phone).getByRole('row').filter({ has: phone.getByRole('cell', { name: machine, exact: true }) }).tap()
    await expect(onTop(phone).getByRole('heading')).toHaveText('巡检详情')
    for (const text of [machine, '清花']) await expect(onTop(phone).getByText(text, { exact: true })).toBeVisible()
    await goBack(phone)
  }
})

test.describe('in the morning', () => {
  test.use({ start: '2025-06-18 09:25:00' })

  test('an inspection that is under way when the next day begins stays in the list, but not in its count', async ({ world, signIn }) => {
    // Started at 09:25, the inspection still belongs to 06-17. The clock must move on to 09:35
    // afterwards, when the list already begins with 06-18.
    startInspection(world)
    world.clock.set('2025-06-18 09:35:00')
    const phone = await signIn('xswxg', { at: 'mod/checkPoint/checkPointList' })
    await expect(onTop(phone).locator('header [aria-haspopup]')).toHaveText('06-18')
    await expect(onTop(phone).getByRole('heading')).toHaveText(/ 124$/)
    const unfinished = onTop(phone).getByRole('row').filter({ hasText: '巡检中' })
    await expect(unfinished).toContainText('06-17')
    await unfinished.tap()
    await expect(onTop(phone).getByRole('button', { name: '巡检完成' })).toBeVisible()

    await test.step('the foreman reads the results of that day', async () => {
      const foreman = await signIn('xsgdz', { at: 'mod/checkPoint/checkPointList' })
      await onTop(foreman).getByRole('row').filter({ hasText: '巡检中' }).tap()
      await expect(onTop(foreman).getByRole('heading')).toHaveText('巡检详情')
      // The list is that of 06-18, but the result opens on 06-17: for an inspection with
      // `earlierShift`, `open` passes its `planDate` instead of the day of the list.
      await expect(onTop(foreman).locator('header [aria-haspopup]')).toHaveText('06-17')
    })
  })
})
