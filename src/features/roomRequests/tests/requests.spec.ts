/*
 * Follows requests to move in, move out or change rooms through the pages of the people involved.
 * The longest test passes one request from a worker to a leader and a clerk until the worker has a
 * bed. The others use `world.switches` to delay, fail or change answers, or pick days in an
 * awkward order, and check that the form refuses or recovers. A switch that fails or delays
 * returns a function that ends the disturbance, so a test can go on with a working network.
 */
import { changeRecords } from '@mill/changes'
import { HOUR } from '@mill/clock'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { answer, goBack, homeCard, faults, message, onTop, tap } from '../../../../tests/touch'
import { pickDay } from '../../leave/tests/pick'
import forms from './forms'

test('a worker who has a room reads so before filling in a request for another one', async ({ world, signIn }) => {
  const phone = await signIn('xswxg', { at: 'mod/mylife/checkIn' })
  const told = onTop(phone).getByText('您在该园区已有住宿：东区1号楼101')
  await expect(told).toBeVisible()
  // For a business trip the user chooses the park. The hint disappears until that choice is made,
  // and returns once it is the park where the user already lives.
  await tap(phone, '差旅')
  await expect(told).toHaveCount(0)
  await onTop(phone).locator('.row').filter({ hasText: '选择园区' }).getByRole('button').tap()
  await answer(phone, phoneOf(world, 'xswxg').person.factory.parkName)
  await expect(told).toBeVisible()
})

test('a new worker asks for a bed, and has one on the requested day', async ({ world, signIn }) => {
  // Triples the time limit, since this test signs in three people and goes through the whole
  // process.
  test.slow()
  const phone = await signIn('new')
  const life = await homeCard(phone, 'HomeMyLife')
  await expect(life.getByText('--')).toHaveCount(3)
  await life.getByRole('button', { name: '换房申请' }).tap()
  await expect(phone.getByRole('dialog')).toContainText('未查询到入住记录')
  await answer(phone, '申请记录')
  await expect(onTop(phone).getByRole('heading', { level: 1 })).toHaveText('申请记录')
  await goBack(phone)

  await life.getByRole('button', { name: '入住申请' }).tap()
  await tap(phone, '单人住')
  await pickDay(phone, '预计入住开始日期', '20')
  await onTop(phone).getByPlaceholder('请详细描述原因...').fill('新入职，家在外地')
  await tap(phone, '提交')
  // `toHaveText` with a single string needs exactly one element, so this also proves that nothing
  // but the consent is missing.
  await expect(faults(phone)).toHaveText('请阅读并同意完整须知')
  await onTop(phone).getByRole('checkbox', { name: '我已阅读并同意' }).tap()
  await tap(phone, '提交')
  await expect(message(phone)).toHaveText('提交成功')

  const { person } = phoneOf(world, 'new')
  const leader = await signIn('hqgly_room')
  const waiting = leader.locator('[data-section="HomeTopSection/HQGLY"]').getByRole('button', { name: '入住申请' })
  // Waits for a digit first, because `innerText` below reads the button once and `parseInt` would
  // give NaN if the count hadn't loaded.
  await expect(waiting).toContainText(/\d/)
  const count = parseInt(await waiting.innerText())
  await waiting.tap()
  await expect(onTop(leader).getByRole('heading', { level: 1 })).toHaveText(`入住申请待审批 ${count}`)
  await onTop(leader).getByRole('row').filter({ hasText: person.name }).tap()
  await tap(leader, '同意')
  await answer(leader, '确定')
  await expect(onTop(leader).getByRole('heading', { level: 1 })).toHaveText(`入住申请待审批 ${count - 1}`)

  const clerk = await signIn('hqgly')
  const agreed = await homeCard(clerk, 'HomeResidenceApplication')
  // The leader's approval doesn't finish the request: the clerk's card lists it as still to be
  // handled.
  await expect(agreed.getByRole('row').filter({ hasText: person.name })).toContainText('待办理')
  await agreed.getByRole('row').filter({ hasText: person.name }).tap()
  await expect(onTop(clerk).getByText('新入职，家在外地')).toBeVisible()

  // Two days pass in the world, and the reload makes the home page ask for the stay again.
  world.clock.advance(2 * 24 * HOUR)
  await phone.reload()
  const room = (await homeCard(phone, 'HomeMyLife')).getByText(/^东区\d号楼\d+$/)
  await expect(room).toBeVisible()
  // Reads the room from the back end, so the home page and the history below are compared with the
  // record itself and not just with each other.
  const [told] = await phoneOf(world, 'zldcg').get<{ roomName: string }[]>('hostel/hostelCheckIn/getEmployeeRoomInfo', {
    workCode: person.workCode,
  })
  expect(await room.innerText()).toContain(told!.roomName)
  await phone.goto('#/mod/mylife/checkInHistory')
  await onTop(phone).getByRole('listitem').first().filter({ hasText: '已办理' }).getByRole('button').tap()
  await expect(onTop(phone).locator('.row').filter({ hasText: '房间号' })).toContainText(told!.roomName)
})

test('the records and the request belong to the chosen park, however slow the network is', async ({ world, signIn }) => {
  const phone = await signIn('sczg')
  const life = await homeCard(phone, 'HomeMyLife')
  await expect(life.getByText(/^西区3号楼/)).toBeVisible()

  // Keeps the answer for the newly chosen park away for 1.5 seconds. In that time neither the home
  // page nor the request page may show the room in the old park.
  const mend = world.switches.delay(1500, 'getCheckInByWorkCodeAndType')
  await life.getByRole('button', { name: '阿克苏园区' }).tap()
  await answer(phone, '库尔勒园区')
  await expect(life.getByText('西区3号楼')).toHaveCount(0)
  await life.getByRole('button', { name: '换房申请' }).tap()
  await expect(onTop(phone).getByText(/号楼/)).toHaveCount(0)
  await expect(onTop(phone).getByText(/^东区4号楼/)).toBeVisible()
  mend()
})

test('a bed can\'t be requested before the kinds of stay have loaded', async ({ world, signIn }) => {
  // The list of kinds of stay fails to load, so the form has none to choose from and has to name
  // that as its first fault.
  const mend = world.switches.fail('check_in_type')
  const phone = await signIn('new', { at: 'mod/mylife/checkIn' })
  await onTop(phone).getByRole('checkbox', { name: '我已阅读并同意' }).tap()
  await tap(phone, '提交')
  await expect(faults(phone).first()).toHaveText('请选择入住类型')
  mend()
  await onTop(phone).getByRole('button', { name: '重试' }).tap()
  await expect(onTop(phone).getByRole('button', { name: '长期' })).toBeVisible()
})

test('a bed can\'t be requested before the user\'s park has loaded', async ({ world, signIn }) => {
  const mend = world.switches.fail('getUserParkList', '系统繁忙')
  const phone = await signIn('new', { at: 'mod/mylife/checkIn' })
  await forms['check-in'].fill(phone)
  await tap(phone, '提交')
  // The message joins the form's own failure text with the reason that the back end gave.
  await expect(message(phone)).toHaveText('提交失败：系统繁忙')
  mend()
  await tap(phone, '提交') // This tap also loads the park again.
  await expect(message(phone)).toHaveText('提交成功')
})

test('a guest\'s stay has to end after its beginning', async ({ signIn }) => {
  const phone = await signIn('xswxg', { at: 'mod/mylife/checkIn' })
  await tap(phone, '差旅')
  await pickDay(phone, '预计入住开始日期', '20')
  await pickDay(phone, '预计入住结束日期', '22')
  // Switching to a long stay and back has to clear the end day, so a day chosen earlier can't be
  // sent unnoticed.
  await tap(phone, '长期')
  await tap(phone, '差旅')
  await expect(onTop(phone).locator('.row').filter({ hasText: '预计入住结束日期' })).toContainText('请选择')
  await pickDay(phone, '预计入住结束日期', '22')
  // The beginning moves to the 24th, past the end on the 22nd. The form says so and drops the end,
  // which is why sending later fails until the 25th is chosen.
  await pickDay(phone, '预计入住开始日期', '24')
  await expect(message(phone)).toHaveText('入住结束日期必须晚于开始日期')
  await tap(phone, '单人住')
  await onTop(phone).getByRole('checkbox').tap()
  // The end day is empty too and also reads 请选择, so `first` is needed to reach the choice of park.
  await onTop(phone).getByRole('button', { name: '请选择' }).first().tap()
  await answer(phone, '库尔勒园区')
  await tap(phone, '提交')
  await expect(faults(phone).first()).toHaveText('请选择入住结束日期')
  await pickDay(phone, '预计入住结束日期', '25')
  await tap(phone, '提交')
  await expect(message(phone)).toHaveText('提交成功')
})

test('a guest who has stayed longer than planned can still ask for another room', async ({ world, signIn }) => {
  // Gives each stay a planned end that has already passed. Choosing the 24th below has to work all
  // the same.
  world.switches.change(stays => changeRecords(stays, stay => ({ ...stay, expectTime: '2025-06-10 00:00:00' })), 'getCheckInByWorkCode')
  const phone = await signIn('xswxg', { at: 'mod/mylife/changeRoom' })
  await tap(phone, '单人住')
  await pickDay(phone, '预计换房入住日期', '24')
  await onTop(phone).getByRole('checkbox').tap()
  await tap(phone, '提交')
  await expect(message(phone)).toHaveText('提交成功')
})

test('a request can\'t be sent before its notices could be read', async ({ world, signIn }) => {
  const mend = world.switches.fail('listByBusinessType', '系统繁忙')
  const phone = await signIn('xswxg', { at: 'mod/mylife/checkOut' })
  await pickDay(phone, '预计退房日期', '25')
  await tap(phone, '提交')
  await expect(message(phone)).toHaveText('须知还没有加载出来，请稍候再试')
  mend()
  await tap(phone, '提交') // This tap also loads the notices again.
  // Starts listening before the tap, since the request could otherwise be over too soon. The whole
  // context is watched, so a document that opens in a new tab is noticed as well.
  const opened = phone.context().waitForEvent('request', request => request.url().includes('fileRedirectUrl?id=notice-check-out'))
  await tap(phone, '《员工公寓退宿须知》')
  expect((await (await opened).response())?.status()).toBe(200)
  await onTop(phone).getByRole('checkbox').tap()
  await tap(phone, '提交')
  await expect(message(phone)).toHaveText('提交成功')
})
