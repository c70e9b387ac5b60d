/*
 * Drives the lists and statistics of repairs in a browser, against a simulated mill whose clock,
 * people and failures the tests control. The tests cover selection, filters, search, periods, the
 * position of scrolling and the agreement of counts with the rows behind them. Where rows or
 * messages are expected to vanish, a test often first makes sure that they were there, as an empty
 * page would pass otherwise.
 */
import { personBy } from '@mill/world/people/people'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { answer, goBack, onTop, tap } from '../../../../tests/touch'

test('a selection is cleared after its action, and when other tasks are shown', async ({ signIn }) => {
  const phone = await signIn('xswxg', { at: 'mod/repair/taskAcceptList' })
  const row = onTop(phone).getByRole('row').filter({ hasText: '抢单' }).first()
  const machine = parseInt((await row.getByRole('cell').first().textContent())!)
  // Finds the row by its machine, since the text 抢单 goes away once the task is grabbed. The `\D`
  // after the number keeps machine 5 from matching 52.
  const box = onTop(phone).getByRole('row').filter({ hasText: new RegExp(`^\\s*${machine}\\D`) }).getByRole('checkbox')

  await row.getByText('抢单').tap()
  await box.tap()
  await expect(box).toBeChecked()
  await tap(phone, '转其他机修')
  await expect(box).toHaveCount(0)
  // The task was given away and can be grabbed again. Its box must come back empty, or the old
  // selection would have outlived the action.
  await row.getByText('抢单').tap()
  await expect(box).not.toBeChecked()

  await box.tap()
  // The first tap narrows the list to these tasks and the second shows the rest again; the
  // selection must not survive that.
  await onTop(phone).getByRole('button', { name: /人工报修/ }).tap()
  await onTop(phone).getByRole('button', { name: /人工报修/ }).tap()
  await expect(box).not.toBeChecked()
})

test('the statistics match the list, also for a repair worker whose shift is a whole day', async ({ world, signIn }) => {
  const repairer = personBy(world, 'username', 'ktwxg')!
  // Changed before the sign-in, so that the page loads with the whole-day shift from the start.
  repairer.post = { ...repairer.post, shift: 'day' }
  const phone = await signIn('ktwxg', { at: 'mod/repair/repairTaskList?selectedShiftValue=2025-06-17%2010%3A00%3A00' })
  const count = onTop(phone).getByRole('heading').getByRole('button')
  await expect(count).toHaveText(/14$/)
  await count.tap()
  const times = onTop(phone).getByRole('cell', { name: /^\d+次$/ })
  // Adds up the cells of the statistics, where `parseInt` drops the unit: `3次` counts as 3.
  // Polling is needed because the cells arrive after the tap.
  await expect.poll(async () => (await times.allTextContents()).reduce((sum, text) => sum + parseInt(text), 0)).toBe(14)
})

for (const [user, page] of [['xswxg', 'mod/repair/repairTaskList'], ['eleforeman', 'mod/DQGDZ/repair/alarmRepairList']] as const)
  test(`after a change of shifts the title of ${page} counts what its statistics show, without open tasks of earlier shifts`, async ({
    world,
    signIn,
  }) => {
    world.clock.set('2025-06-18 22:40:00')
    const phone = await signIn(user, { at: page })
    const rows = onTop(phone).getByRole('row').filter({ has: phone.getByRole('cell') })
    await expect(rows.filter({ hasText: '06-18 早' })).not.toHaveCount(0)
    // Rows of earlier shifts carry a label such as `06-18 早`; they are listed but not counted. The
    // check above ensures that there are some to leave out.
    const listed = await rows.filter({ hasNotText: /06-1\d\s[早晚]/ }).count()
    const count = onTop(phone).getByRole('heading').getByRole('button')
    // The `\D` makes the whole number count: without it, a title ending in 15 would pass for 5.
    await expect(count).toHaveText(new RegExp(`\\D${listed}$`))
    await count.tap()
    const times = onTop(phone).getByRole('cell', { name: /^\d+次$/ })
    await expect.poll(async () => (await times.allTextContents()).reduce((sum, text) => sum + parseInt(text), 0)).toBe(listed)
  })

test('a long description is shortened in the list, can be read in full behind its row, and the task can be grabbed there', async ({
  world,
  signIn,
}) => {
  // 200 characters, far more than fit in a few lines on a screen 360 wide. The same limit of 120
  // in height then separates the shortened row from the full text.
  const told = '车头冒烟，'.repeat(40)
  await phoneOf(world, 'xsdcg').post('admin/sysRepairReport', {
    machineId: '10020101-Spinning-005',
    faultType: 1,
    faultDescription: told,
    faultFiles: 'photo-2',
  })
  const phone = await signIn('xswxg', { at: 'mod/repair/taskAcceptList', size: { width: 360, height: 640 } })
  const row = onTop(phone).getByRole('row').filter({ hasText: told })
  expect((await row.boundingBox())!.height).toBeLessThan(120)
  await row.getByText(told).tap()
  expect((await onTop(phone).getByText(told).boundingBox())!.height).toBeGreaterThan(120)
  await tap(phone, '抢单')
  await expect(onTop(phone).getByRole('button', { name: '维修完成' })).toBeVisible()
})

test('a long list keeps its position when the user returns', async ({ signIn, world }) => {
  const phone = await signIn('xswxg', { at: 'mod/repair/taskAcceptList?selectedShiftValue=2025-06-17%2010%3A00%3A00' })
  const row = onTop(phone).getByRole('row').nth(9)
  await expect(row).toBeVisible()
  // Scrolls the page's own container, not the window. The position of the row at 14:30 is measured
  // after this and has to be the same on return.
  await onTop(phone).locator('.scroller').evaluate(scroller => { scroller.scrollTop = 1500 })
  const fault = onTop(phone).getByRole('row').filter({ hasText: '14:30' })
  const { y } = (await fault.boundingBox())!
  await fault.getByText('断头多').tap()
  await expect(phone).toHaveURL(/taskAcceptDetail/)
  world.clock.advance(60_000)
  // Starts to wait before going back, as the response could otherwise come before anyone listens
  // for it. The clock has moved on by a minute, so the list is loaded anew.
  const renewed = phone.waitForResponse(/getTaskAcceptList/)
  await goBack(phone)
  await renewed
  // Measures when the renewal is over, so that a shift caused by the new rows would be noticed.
  await expect(onTop(phone).locator('.renewing')).toHaveCount(0)
  expect((await fault.boundingBox())!.y).toBe(y)
})

test('a page shows the shift or month for which it was opened', async ({ signIn }) => {
  const phone = await signIn('xswxg')
  const shift = 'selectedShiftValue=2025-06-17%2010%3A00%3A00'
  for (const [pages, query, period] of [
    [
      'repair/taskAcceptList repair/repairTaskList repair/alarmTaskList repair/taskAcceptTotalList repair/rollerRepairTaskList',
      shift,
      '06-17 早',
    ],
    ['repair/taskAcceptGrabbed repair/repairRank task/myTask task/shiftCompletionRate', shift, '06-17 早'],
    ['repair/falseCompletionList repair/taskCompletedStats', 'yearMonth=2025-05', '2025年5月'],
  ] as const)
    for (const page of pages.split(' ')) {
      // Changes just the part after `#`, so the app stays loaded and has to take the period from
      // the new address, not from the page before.
      await phone.goto(`#/mod/${page}?${query}`)
      await expect(phone).toHaveURL(new RegExp(page))
      await expect(onTop(phone).locator('header [aria-haspopup]'), page).toHaveText(period)
    }

  // An empty month is not replaced by a default: the page asks for a choice in the header and in
  // the place of the figures.
  await phone.goto('#/mod/repair/taskCompletedStats?yearMonth=')
  await expect(onTop(phone).getByText('请选择'), 'above and in place of figures').toHaveCount(2)
})

for (const [user, page] of [['xswxg', 'mod/task/monthTask'], ['xscleaner', 'mod/repair/myRepairList']] as const)
  test(`the rows of ${page} belong to the chosen month`, async ({ signIn }) => {
    const phone = await signIn(user, { at: page })
    // Matches cells with a date and time, such as `06-17 14:30`, whose first two digits tell the
    // month.
    const times = onTop(phone).getByRole('cell', { name: /^\d\d-\d\d \d\d:\d\d$/ })
    await expect(times.first()).toHaveText(/^06-/)
    await onTop(phone).locator('header [aria-haspopup]').tap()
    await answer(phone, '2025年5月')
    await expect(times.first()).toHaveText(/^05-/)
    await expect(times.filter({ hasText: /^06-/ })).toHaveCount(0)
  })

test('a search keeps the faults that contain its text', async ({ signIn }) => {
  const phone = await signIn('xswxg', { at: 'mod/repair/repairTaskList?selectedShiftValue=2025-06-17%2010%3A00%3A00' })
  // Rows with a cell but without the searched fault. They must exist before the search and be gone
  // after it.
  const others = onTop(phone).getByRole('row').filter({ has: phone.getByRole('cell'), hasNotText: '断头多' })
  await expect(others).not.toHaveCount(0)
  await tap(phone, '搜索')
  await onTop(phone).getByRole('searchbox').fill('断头多')
  await onTop(phone).getByRole('searchbox').press('Enter')
  await expect(onTop(phone).getByRole('cell', { name: '断头多' })).not.toHaveCount(0)
  await expect(others).toHaveCount(0)
})

test('if earlier repairs can\'t be loaded, they aren\'t told as missing, and a search or a past shift shows no error', async ({ world, signIn }) => {
  world.clock.set('2025-06-18 22:10:00')
  // Just the request for the own tasks of the month fails, shortly after the change of shifts at
  // 22:00, when earlier repairs matter to the page.
  world.switches.fail('getMonthMyTaskList')
  const phone = await signIn('xswxg', { at: 'mod/task/myTask' })
  const failure = onTop(phone).getByText('系统繁忙，请稍后再试')
  await expect(failure).toBeVisible()
  // An empty list would tell the worker that there is nothing to do, which isn't known after a
  // failure.
  await expect(onTop(phone).getByText('暂无任务数据')).toHaveCount(0)

  await phone.goto('#/mod/repair/repairTaskList')
  await expect(failure).toBeVisible()
  await tap(phone, '搜索')
  await onTop(phone).getByRole('searchbox').fill('断头多')
  await onTop(phone).getByRole('searchbox').press('Enter')
  await expect(failure).toHaveCount(0)

  // A past shift does without the earlier repairs, so the failure stays unseen and an empty list
  // is told as such.
  await phone.goto('#/mod/task/myTask?selectedShiftValue=2025-06-17%2010%3A00%3A00')
  await expect(onTop(phone).getByText('暂无任务数据')).toBeVisible()
})

test('false repairs are filtered by the chosen process', async ({ signIn }) => {
  const phone = await signIn('yzbz', { at: 'mod/repair/falseCompletionList?enableWorkProcedureFilter=1&yearMonth=2025-05' })
  await expect(onTop(phone).getByRole('tab', { selected: true })).toContainText('全部')
  const [spinning, winding] = ['细纱', '络筒'].map(name => onTop(phone).getByRole('tab', { name }))
  for (const tab of [winding!, spinning!]) {
    await tab.tap()
    const count = parseInt(/\d+/.exec((await tab.textContent())!)![0])
    // One row more than the number in the tab, for the heading of the table: a tab with 7 expects
    // 8 rows.
    await expect(onTop(phone).getByRole('row')).toHaveCount(count + 1)
  }
})

test('a tap on a figure shows the tasks behind it', async ({ signIn }) => {
  const phone = await signIn('xswxg', { at: 'mod/repair/taskAcceptList' })
  for (const label of ['可抢单', '人工报修', '机器报警', '停车', '未停车']) {
    // Anchored at both ends, as 停车 is also the end of 未停车 and would otherwise match two buttons.
    const figure = onTop(phone).getByRole('button', { name: new RegExp(`^\\d+ ?${label}$`) })
    await figure.tap()
    await expect(figure).toHaveAttribute('aria-pressed', 'true')
    await expect(onTop(phone).getByRole('row')).toHaveCount(parseInt((await figure.textContent())!) + 1)
  }
})

test('the home page shows a change made in a list', async ({ signIn }) => {
  const phone = await signIn('xswxg')
  const waiting = onTop(phone).getByText('抢单', { exact: true })
  await expect(waiting).toHaveCount(1)
  await phone.locator('[data-section^=HomeRepairOrder] footer').getByRole('button', { name: '更多' }).tap()
  await expect(phone).toHaveURL(/taskAcceptList/)
  // Grabs the one waiting task in the list; the home page, left before that, must not show its old
  // state on return.
  await waiting.tap()
  await expect(waiting).toHaveCount(0)
  await goBack(phone)
  await expect(phone).toHaveURL(/home$/)
  await expect(onTop(phone).getByText('维修中').first()).toBeVisible()
  await expect(waiting).toHaveCount(0)
})

test('the statistics of one mill don\'t count others', async ({ world, signIn }) => {
  const shift = { planStartTime: '2025-06-17', planStartTimeX: '2025-06-17 10:00:00', planEndTimeX: '2025-06-17 22:00:00' }
  // Asks the mill directly for the figures of this shift and factory, as the measure for the page.
  const faults = await phoneOf(world, 'yqz').get<{ count: number }[]>('admin/mesMaintenanceTask/getAlarmTaskStat', {
    ...shift,
    factoryCode: '10020102',
    groupType: 1,
  })
  const phone = await signIn('yqz', {
    at: 'mod/YZBZ/repair/alarmRepairStatistics?selectedShiftValue=2025-06-17%2010%3A00%3A00&factoryCode=10020102',
  })
  // With an array, `toHaveText` compares number, order and text of the cells, so an extra row from
  // another mill would fail the test.
  await expect(onTop(phone).getByRole('cell', { name: /^\d+次$/ })).toHaveText(faults.map(({ count }) => `${count}次`))
})
