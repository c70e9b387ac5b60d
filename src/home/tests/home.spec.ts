/*
 * Runs the home page and the pages opened from it in a browser against a simulated mill. `signIn`
 * opens the app as a given user, while `world` holds the mill's data, its clock and switches that
 * disturb its responses. The tests advance the clock instead of waiting, then check what the
 * screen shows or which requests leave the phone.
 */
import { HOUR } from '@mill/clock'
import { machines } from '@mill/world/machines/machines'
import { notices } from '@mill/world/app/notices'
import { recentShifts, shiftRow } from '@mill/world/shifts/shifts'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../tests/fixture'
import { answer, goBack, onTop, tap } from '../../../tests/touch'

test('the home page of a repair worker reloads within seconds when a task for the worker changes', async ({ signIn, world }) => {
  const phone = await signIn('xswxg')
  await expect(phone.getByText('关于调整夏季作息时间的通知')).toBeVisible()
  // Another user's report goes straight to the mill, so the open page can learn of it only by
  // asking.
  await phoneOf(world, 'xsdcg').post('admin/sysRepairReport', {
    machineId: machines(world)[0]!.machineId,
    faultType: 1,
    faultDescription: '车头冒烟',
  })
  await phone.waitForLoadState('networkidle')
  // Equals the interval at which `useHome` asks whether the repair worker's tasks have changed.
  world.clock.advance(5_000)
  await expect(phone.getByText('车头冒烟')).toBeVisible()
})

test('a home page opened again after a while shows current figures of the chosen shift', async ({
  signIn,
  world,
}) => {
  const phone = await signIn('yzbz')
  const total = onTop(phone).getByRole('button', { name: /报修总数$/ })
  // The card is found by the button it contains, since its chooser has no name of its own to
  // search for.
  const shift = onTop(phone).locator('section').filter({ has: phone.getByRole('button', { name: /报修总数$/ }) }).locator('[aria-haspopup]')
  await shift.tap()
  await answer(phone, '06-17 晚')
  await total.tap()
  await expect(phone).toHaveURL(/repairTotalList/)
  world.clock.advance(3 * HOUR)
  // The wait starts before going back, because the request could otherwise leave unnoticed. The
  // date in the pattern proves that the reload keeps the chosen shift.
  const renewed = phone.waitForRequest(/getRepairStat\?.*06-17/)
  await goBack(phone)
  await renewed
  await expect(shift).toHaveText('06-17 晚')
})

// JSON leaves out undefined values, so the first case sends no `isRead` at all and the second
// denies that the notice was read.
for (const isRead of [undefined, 0]) {
  test(`a notice is marked as read once if the mill always sends ${isRead} for it`, async ({ signIn }) => {
    const phone = await signIn('xsdcg')
    // The pattern needs digits right after the slash, so the requests to `hostelNotice/read/` pass
    // unchanged and can be counted.
    await phone.route(/hostelNotice\/\d+$/, async route => {
      const response = await route.fetch()
      const reply = await response.json()
      return route.fulfill({ response, json: { ...reply, data: { ...reply.data, isRead } } })
    })
    const marks: string[] = []
    phone.on('request', request => { if (request.url().includes('hostelNotice/read/')) marks.push(request.url()) })
    const unread = phone.locator('[data-section="HomeNotification"] .number')
    await phone.getByText('关于调整夏季作息时间的通知').tap()
    await expect(onTop(phone).getByText('请各组长通知到每一位员工')).toBeVisible()
    await goBack(phone)
    // The count falls from 6 to 5 although the mill's reply still doesn't say that the notice was
    // read.
    await expect(unread).toHaveText('5')
    expect(marks).toHaveLength(1)
  })
}

test('a notice that no longer exists is told as missing', async ({ signIn, world }) => {
  world.switches.keepOnly([], /hostelNotice\/\d/)
  const phone = await signIn('xsdcg', { at: 'mod/message/notificationDetail?id=9001' })
  await expect(onTop(phone).getByText('暂无通知')).toBeVisible()
})

test('a notice counts as read once it was shown, from the home page and from the list', async ({ signIn, world }) => {
  // Without a creation time, the notice must still be offered on the home page and count as
  // unread.
  Object.assign(notices(world)[0]!, { createTime: undefined })
  const phone = await signIn('xsdcg')
  const unread = phone.locator('[data-section="HomeNotification"] .number')
  await expect(unread).toHaveText('6')

  await tap(phone, '关于调整夏季作息时间的通知')
  await expect(onTop(phone).getByText('请各组长通知到每一位员工')).toBeVisible()
  await goBack(phone)
  await expect(unread).toHaveText('5')

  // The newest notice is read, so the line leads to the others.
  await onTop(phone).getByText('你有新消息未读').tap()
  const second = onTop(phone).getByRole('button', { name: '本周五进行消防演练' })
  await expect(second).toContainText('未读')
  // A notice whose text fails to load hasn't been shown, so it has to stay unread until the second
  // attempt succeeds.
  world.switches.fail('hostelNotice/9002')
  await second.tap()
  await expect(onTop(phone).getByText('重试')).toBeVisible()
  await goBack(phone)
  await expect(second).toContainText('未读')

  world.switches.clear()
  await second.tap()
  await expect(onTop(phone).getByText('到食堂前广场集合')).toBeVisible()
  await goBack(phone)
  await expect(second).toContainText('已读')
  await goBack(phone)
  // Two of the six unread notices have been shown by now.
  await expect(unread).toHaveText('4')
})

test('the button for fault reports stays where it was dragged, and opens only on a tap', async ({ signIn }) => {
  const phone = await signIn('xsdcg')
  const button = phone.getByRole('button', { name: '维修上报' })
  const { x, y, width } = (await button.boundingBox())!
  // Takes hold of the button 30 pixels inside its corner. Letting go at a height of 300 therefore
  // leaves its top at 270, the value expected below.
  await phone.mouse.move(x + 30, y + 30)
  await phone.mouse.down()
  await phone.mouse.move(270, 300, { steps: 5 })
  await phone.mouse.up()
  // The left edge lies within one and a half widths of 390, so less than half a width remains to
  // the right of the button. Polling allows for movement after the release.
  await expect.poll(async () => (await button.boundingBox())!.x).toBeGreaterThan(390 - width * 1.5)
  // After a reload the place can come only from what was stored.
  await phone.reload()
  const dropped = (await button.boundingBox())!
  expect([dropped.x > 390 - width * 1.5, Math.round(dropped.y)]).toEqual([true, 270])
})

test('the button for fault reports covers neither name nor workplace in large letters', async ({ signIn }) => {
  const phone = await signIn('xsdcg', { letters: 150, size: { width: 360, height: 640 } })
  const workplace = phone.getByText('纺一厂 · 细纱挡车工')
  await expect(workplace).toBeVisible()
  const [{ y, height }, button] = [(await workplace.boundingBox())!, (await phone.getByRole('button', { name: '维修上报' }).boundingBox())!]
  // A precision of 0 allows a difference below half a pixel, so the button begins right where the
  // line of the workplace ends.
  expect(button.y).toBeCloseTo(y + height, 0)
})

test('the tabs open their pages, and "my" offers the logout', async ({ signIn }) => {
  const phone = await signIn('xsdcg')
  await phone.getByRole('button', { name: '论坛' }).tap()
  await expect(phone).toHaveURL(/mod\/main\/forum/)
  // Playwright matches part of a name by default; `exact` excludes other buttons whose names
  // contain these characters.
  await phone.getByRole('button', { name: '我的', exact: true }).tap()
  await phone.getByRole('button', { name: '退出登录' }).tap()
  await phone.getByRole('button', { name: '确定' }).tap()
  await expect(phone).toHaveURL(/mod\/main\/login/)
})

test('users read their own running shift, even if the mill lists the shifts of day workers first', async ({ signIn, world }) => {
  // Puts the day shifts before the others, so that simply taking the first running shift would
  // give the repair worker the wrong one.
  world.switches.change(() => [...recentShifts(world, 30, 'day'), ...recentShifts(world, 30)].map(shiftRow), 'hisToTodaylist')
  const repairer = await signIn('xswxg')
  await expect(repairer.getByText('早班 甲 10:00–22:00')).toBeVisible()
  await expect(repairer.locator('[data-section="HomeRepairOrder/XSWXG"]').getByText('06-18 早')).toBeVisible()
  const dayWorker = await signIn('xshsg')
  await expect(dayWorker.getByText('白班')).toBeVisible()
})

test.describe('at the end of a shift', () => {
  // One minute before the shift changes at 22:00.
  test.use({ start: '2025-06-18 21:59:00' })

  test('an open home page changes to the next one, with its faults, even if the first response is lost', async ({ signIn, world }) => {
    const phone = await signIn('xswxg')
    const card = phone.locator('[data-section="HomeRepairOrder/XSWXG"]')
    await expect(card.getByText('06-18 早')).toBeVisible()
    await expect(phone.getByText('早班 甲 10:00–22:00')).toBeVisible()
    // `drop` returns the function that makes the mill reachable again, which is called once a
    // request has been lost.
    const reach = world.switches.drop('hisToTodaylist')
    const lost = phone.waitForEvent('requestfailed', request => request.url().includes('hisToTodaylist'))
    // Moves the clock to about 22:01, past the change of shift, while the list of shifts can't be
    // loaded.
    world.clock.advance(120_000)
    await lost
    reach()
    // Reported after 22:00, so the fault belongs to the new shift and appears only if the card has
    // moved on to it.
    await phoneOf(world, 'xsdcg').post('admin/sysRepairReport', {
      machineId: machines(world)[0]!.machineId,
      faultType: 1,
      faultDescription: '车头冒烟',
    })
    world.clock.advance(20_000)
    await expect(card.getByText('06-18 晚')).toBeVisible()
    await expect(phone.getByText('晚班 乙 22:00–10:00')).toBeVisible()
    // The dashes show that the card no longer displays the average of the former shift.
    await expect(card.getByText('当天平均用时：--分')).toBeVisible()
    await expect(card.getByText('车头冒烟')).toBeVisible()
  })
})

test('a birthday greeting stays after a visit to another page, and ends with the day', async ({ signIn, world }) => {
  const phone = await signIn('xsdcg', { at: 'mod/mylife/mealCardDetail' })
  await phone.waitForLoadState('networkidle') // The greeting would play before the reload if the open app read the changed profile.
  await phone.route('**/admin/user/**', async route => {
    const reply = await route.fetch()
    // Changes one flag in the text of the reply and leaves the rest of the profile as the mill
    // sent it.
    await route.fulfill({ response: reply, body: (await reply.text()).replace('"oaIsBirthday":0', '"oaIsBirthday":1') })
  })
  const greeting = phone.getByText('祝您生日快乐').first()
  await phone.goto('#/mod/main/home')
  // Going to another hash doesn't load the document again, so the reload is what makes the app
  // start with the changed profile.
  await phone.reload()
  await expect(greeting).toBeAttached()
  await phone.getByText('关于调整夏季作息时间的通知').tap()
  await expect(onTop(phone).getByText('请各组长通知到每一位员工')).toBeVisible()
  await goBack(phone)
  await expect(greeting).toBeAttached()

  await phone.unroute('**/admin/user/**')
  await phone.route('**/admin/user/**', route => route.abort()) // The home has only the data that was stored on the phone yesterday.
  world.clock.advance(24 * HOUR)
  await phone.reload()
  await expect(phone.getByText('你有新消息未读')).toBeVisible()
  await expect(greeting).not.toBeAttached()
  // The aborted requests are intended, so the faults collected so far are removed.
  world.faults.splice(0)
})
