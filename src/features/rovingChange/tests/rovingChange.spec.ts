/*
 * Plays roving changes through in the browser, with one or several phones signed in to the same
 * world. The tests prepare state directly with `startChange` and `recordChange`, act through the
 * page, and then check what the page shows or read the records back with `ownChanges`. Where the
 * outcome depends on time, they move `world.clock`; `changeFields` alters replies on their way to
 * a phone.
 */
import type { Page } from '@playwright/test'
import { HOUR, MINUTE } from '@mill/clock'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { answer, homeCard, message, onTop, tap } from '../../../../tests/touch'
import { watchRequests } from '../../../../tests/visits'
import forms from './forms'
import { nextChange, ownChanges, recordChange, startChange } from './changes'

const list = 'mod/HSG/rovingChange/rovingChangeList'
const history = 'mod/HSG/rovingChange/rovingChangeHistory'
const section = (phone: Page) => phone.locator('[data-section=HomeRovingChangePrediction]')
/**
 * The exact match keeps frame "7" apart from "17", which a search for "7" may list too.
 */
const cell = (phone: Page, text: string) => phone.getByRole('cell', { name: text, exact: true })

/** Searches the list for a spinning frame and returns the frame's row. */
async function findFrame(phone: Page, machineNo: string) {
  // The box may still be open from an earlier call, so 搜索 is tapped only while the box is hidden.
  if (!await onTop(phone).getByRole('searchbox').isVisible()) await tap(phone, '搜索')
  await onTop(phone).getByRole('searchbox').fill(machineNo)
  return onTop(phone).getByRole('row').filter({ has: cell(phone, machineNo) })
}

test('with large letters the list begins with the next change, not with the titles of its columns', async ({ signIn }) => {
  const phone = await signIn('xshsg', { at: list, locale: 'ug-CN', letters: 150, size: { width: 360, height: 640 } })
  const first = onTop(phone).getByRole('row').filter({ has: phone.getByRole('button', { name: 'قوشۇلۇش' }) }).first()
  await expect(first).toBeInViewport({ ratio: 0.9 })
})

test('a change can be started, joined, finished, ranked and corrected', async ({ world, signIn }) => {
  const { machineNo } = await nextChange(world)
  const frame = machineNo!
  const before = (await ownChanges(world)).length
  const [changer, leader, onlooker] = [await signIn('xshsg'), await signIn('xszz', { at: list }), await signIn('cxldd', { at: list })]

  await section(changer).getByRole('button', { name: '点开始' }).first().tap()
  await answer(changer, '5')
  await answer(changer, '确定')
  await expect(section(changer).getByRole('row').nth(1)).toContainText('换纱中')

  // The leader's list was loaded before the start and still offers 点开始. The reload below brings
  // the state in which `stateBadges` offers 加入 instead.
  const seen = await findFrame(leader, frame)
  await expect(seen).toContainText('点开始')
  await tap(leader, '返回')
  await leader.reload()
  await (await findFrame(leader, frame)).getByRole('button', { name: '加入' }).tap()
  await expect(leader.getByRole('dialog')).toContainText(`机台号：${frame}`)
  await answer(leader, '确定')
  await expect(await findFrame(leader, frame)).toContainText('已加入')

  await onlooker.reload()
  await expect(await findFrame(onlooker, frame)).toContainText('换纱中')
  // For read-only users `stateBadges` returns only the 换纱中 badge for a running change, and that
  // badge has no action to tap.
  await expect((await findFrame(onlooker, frame)).getByRole('button')).toHaveCount(0)

  world.clock.advance(HOUR)
  for (const phone of [leader, onlooker]) {
    await phone.reload()
    await expect(await findFrame(phone, frame)).toContainText('完成')
  }
  await (await findFrame(leader, frame)).tap()
  const names = ['xshsg', 'xszz'].map(username => phoneOf(world, username).person.name)
  for (const name of names) await expect(onTop(leader).getByRole('row').filter({ hasText: name })).toBeVisible()

  await section(changer).getByRole('button', { name: '历史记录' }).tap()
  const own = onTop(changer).getByRole('button', { pressed: true })
  await expect(own).toContainText(names[0]!)
  await expect(own).toContainText(String(before + 1))
  // The list holds the earlier changes, the new one and the row of headings. With 4 changes
  // before, that makes 6 rows.
  await expect(onTop(changer).getByRole('row')).toHaveCount(before + 2)

  await onTop(changer).getByRole('row').filter({ has: cell(changer, frame) }).getByRole('button', { name: '更改' }).tap()
  await answer(changer, '7')
  await answer(changer, '确定')
  await expect(message(changer)).toContainText('更改成功')
  await expect(onTop(changer).getByRole('row').filter({ has: cell(changer, frame) }).getByRole('cell').nth(1)).toHaveText('7')
})

test('a slower worker reads who was faster, and sees the present state of the change', async ({ world, signIn }) => {
  const phone = await signIn('xshsg')
  const { taskId, machineNo } = await nextChange(world)
  await section(phone).getByRole('button', { name: '点开始' }).first().tap()
  // The form must be open before the colleague starts the change, because a started change no
  // longer offers 点开始. The confirmation below then comes too late.
  await startChange(world, 'xszz', taskId)
  await answer(phone, '确定')
  await expect(message(phone)).toContainText(phoneOf(world, 'xszz').person.name)
  await phone.getByRole('dialog').getByRole('button', { name: '取消' }).tap()
  await section(phone).getByRole('button', { name: '更多' }).tap()
  await expect((await findFrame(phone, machineNo!)).getByRole('button', { name: '加入' })).toBeVisible()
})

test('only people who took part in a change can correct it', async ({ world, signIn }) => {
  await recordChange(world, 'xshsg')
  const phone = await signIn('xshsg', { at: history })
  const [rows, correct] = [onTop(phone).getByRole('row'), onTop(phone).getByRole('button', { name: '更改' })]
  await expect(correct.first()).toBeVisible()
  await onTop(phone).locator('.people button').filter({ hasNotText: phoneOf(world, 'xshsg').person.name }).first().tap()
  // Waiting for a row first matters: a list that is still loading has no 更改 button either, so a
  // count of 0 would prove nothing.
  await expect(rows.nth(1)).toBeVisible()
  await expect(correct).toHaveCount(0)
})

test('a correction stays open when its shift ends, and the list goes on with the next shift', async ({ world, signIn }) => {
  await recordChange(world, 'xshsg')
  world.clock.set('2025-06-18 21:58:00')
  const phone = await signIn('xshsg', { at: history })
  await onTop(phone).getByRole('row').filter({ hasText: '13:00' }).getByRole('button', { name: '更改' }).tap()
  await answer(phone, '8')
  // The watch must begin before the clock moves, so that it covers the requests that the change of
  // shift sets off. The clock goes from 21:58 to 22:03, past the end of the shift at 22:00.
  const settled = watchRequests(phone)
  world.clock.advance(5 * MINUTE)
  await settled()
  await expect(phone.getByRole('dialog').getByRole('button', { name: '8', exact: true })).toHaveAttribute('aria-pressed', 'true')
  await expect(onTop(phone).getByText('06-18 晚')).toBeVisible()
  await answer(phone, '确定')
  await expect(message(phone)).toContainText('更改成功')
})

test('the list opens at the present time, below the finished changes', async ({ signIn }) => {
  const phone = await signIn('xshsg', { at: list })
  await expect(onTop(phone).getByRole('button', { name: '点开始' }).first()).toBeInViewport()
})

test('only open changes that are overdue are marked at the edge of the list', async ({ signIn }) => {
  const phone = await signIn('xshsg', { at: list })
  await onTop(phone).getByRole('columnheader', { name: '超时' }).tap()
  const overdue = onTop(phone).getByRole('row').filter({ hasText: '分钟' })
  // `lateness` still gives minutes for a change that was completed late, so its row matches the
  // filter, but `marksRow` in the columns leaves completed changes out.
  await expect(overdue.filter({ hasText: '完成' }).first()).not.toHaveClass(/alarmed/)
  await expect(overdue.filter({ hasText: '换纱中' }).first()).toHaveClass(/alarmed/)
})

// Both runs make the same conflicting correction. In the first, track 8 is picked before it; in
// the second, only after the list has shown the new start, 12:30, while the form stays open.
for (const isRenewed of [false, true]) {
  test(`a correction of the track keeps a start corrected meanwhile on another phone${isRenewed ? ', also once the list shows it' : ''}`, async ({
    world,
    signIn,
  }) => {
    await recordChange(world, 'xshsg')
    const phone = await signIn('xshsg', { at: 'mod/HSG/rovingChange/rovingChangeHistory' })
    await onTop(phone).getByRole('row').filter({ hasText: '13:00' }).getByRole('button', { name: '更改' }).tap()
    await expect(phone.getByRole('dialog')).toBeVisible()
    if (!isRenewed) await answer(phone, '8')
    const recorded = async () => (await ownChanges(world)).find(({ machineNo }) => machineNo === '7')!
    const { taskId, machineNo, machineCode } = await recorded()
    // Sent straight to the back end, as another phone would do, while the form on this phone is
    // open. It changes both track and start: 3 to 2 and 13:00 to 12:30.
    await phoneOf(world, 'xshsg').post('admin/mesChangeyarnTask/updateTask', {
      taskId, machineNo, machineCode, trackNo: '2', joinStartTime: '2025-06-18 12:30:00',
    })
    if (isRenewed) {
      world.clock.advance(4 * MINUTE)
      await expect(onTop(phone).getByRole('row').filter({ hasText: '12:30' })).toBeVisible()
      await answer(phone, '8')
    }
    await answer(phone, '确定')
    // The first confirmation is answered with the track that the other phone has saved. 先看看 leads
    // back to the form, and the second confirmation is then sent with 仍然提交.
    await expect(phone.getByRole('dialog').last()).toContainText('轨道号：2')
    await answer(phone, '先看看')
    await answer(phone, '确定')
    await answer(phone, '仍然提交')
    await expect(message(phone)).toContainText('成功')
    // Track 8 comes from this phone and the start from the other one, so the form must not
    // overwrite 12:30 with the 13:00 it was opened with.
    expect(await recorded()).toMatchObject({ trackNo: 8, startTime: '2025-06-18 12:30:00' })
  })
}

/** Replaces the values of fields in the reply to a request. Fields with the value `undefined` are left out. */
const changeFields = (phone: Page, url: string | RegExp, fields: Record<string, unknown>) => phone.route(url, async request => {
  const reply = await request.fetch()
  // The reviver visits the content at every depth, so a field is replaced wherever its name
  // occurs. `JSON.parse` drops a property whose reviver returns `undefined`, and testing with `in`
  // rather than by value lets `undefined` count as a replacement.
  const content: unknown = JSON.parse(await reply.text(), (name, value) => name in fields ? fields[name] : value as unknown)
  await request.fulfill({ response: reply, json: content })
})

test('a change is corrected although the back end leaves out its track and start in the single record', async ({ world, signIn }) => {
  await recordChange(world, 'xshsg')
  const phone = await signIn('xshsg', { at: history })
  // The pattern needs digits after the slash, so requests such as `rank/detail` pass unaltered,
  // and the list still carries the 13:00 by which the row is found.
  await changeFields(phone, /mesChangeyarnTask\/\d+/, { trackNo: undefined, joinStartTime: undefined })
  await onTop(phone).getByRole('row').filter({ hasText: '13:00' }).getByRole('button', { name: '更改' }).tap()
  await answer(phone, '8')
  await answer(phone, '确定')
  await expect(message(phone)).toContainText('更改成功')
  const corrected = (await ownChanges(world)).find(({ machineNo }) => machineNo === '7')
  expect(corrected).toMatchObject({ trackNo: 8, startTime: '2025-06-18 13:00:00' })
})

test('a change is started by a worker who is known only by name, although the answer is lost', async ({ world, signIn }) => {
  const { fill, send, path } = forms['start of a change']
  const phone = await signIn('xshsg')
  await changeFields(phone, /mesChangeyarnTask\/\d+/, { jobNumber: undefined, taskId: undefined })
  await fill(phone)
  // Set after `fill` and before `send`, so that the loss meets the request that starts the change.
  world.switches.loseOnce(path)
  await send(phone)
  await expect(message(phone)).toContainText('操作成功')
})

test('a change is recorded for a frame without a code', async ({ world, signIn }) => {
  const { fill, send, held } = forms['record of a change']
  const before = await held(world)
  const phone = await signIn('xshsg')
  await changeFields(phone, '**/getMachineListByUserFactoryAndPost', { machineCode: '' })
  await fill(phone)
  await send(phone)
  await expect(message(phone)).toContainText('录入成功')
  expect(await held(world)).toBe(before + 1)
})

test.describe('just after a change of shift', () => {
  test.use({ start: '2025-06-18 10:05:00' })

  test('a worker is asked before recording a change that a colleague has recorded in the shift before', async ({ world, signIn }) => {
    // 09:55 lies before the shift that begins at 10:00, while the clock starts at 10:05, so the
    // record belongs to the shift before.
    await recordChange(world, 'xshsg', '2025-06-18 09:55:00')
    const phone = await signIn('xszz')
    await (await homeCard(phone, 'HomeRovingChangePrediction')).getByRole('button', { name: '录入换纱' }).tap()
    const dialog = phone.getByRole('dialog')
    await dialog.getByRole('searchbox').fill('7')
    await dialog.getByRole('button', { name: '7', exact: true }).first().tap()
    await answer(phone, '确定')
    await expect(dialog.filter({ hasText: phoneOf(world, 'xshsg').person.name })).toBeVisible()
  })
})
