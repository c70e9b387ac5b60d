/*
 * Plays whole journeys through the inspection pages in a browser, for inspectors, residents and
 * staff. Several tests sign in two phones and let one act while the other still shows older data,
 * so the order of the steps is what they test. Results are read from the pages or, through
 * `world`, from the inspections that were stored. The samples for filling in forms are shared with
 * `forms.ts`.
 */
import type { Page } from '@playwright/test'
import { inspections } from '@mill/world/dormitory/inspections'
import { expect, test } from '../../../../tests/fixture'
import { answer, faults, homeCard, message, onTop, tap } from '../../../../tests/touch'
import forms from './forms'
import { firstLeft } from './samples'

const plans = 'mod/HQGLY/inspection/inspectionPlan'
/**
 * The opinion is the last field with this placeholder, whether or not there are fields for defects
 * before it.
 */
const fillFindings = async (phone: Page, score: string) => {
  await onTop(phone).getByPlaceholder('请输入').last().fill('卫生整洁')
  await onTop(phone).getByPlaceholder('0-100').fill(score)
}

// The plan starts with 57 of 60 rooms done, so the three rooms of the loop finish it and the count
// ends at 60/60.
test('a plan is finished room by room', async ({ signIn }) => {
  const phone = await signIn('hqgly_inspect')
  await (await homeCard(phone, 'HomeApartmentInspection')).getByRole('button', { name: '检查计划' }).tap()
  const plan = onTop(phone).getByRole('button', { name: /6月东区1号楼公寓巡检/ })
  await expect(plan).toContainText('57/60')
  await plan.tap()
  await onTop(phone).getByRole('button', { name: '去检查' }).first().tap()
  for (const room of ['1号楼510', '1号楼511', '1号楼512']) {
    await expect(onTop(phone).getByText(room)).toBeInViewport()
    // The field has to be empty before it is filled, which shows that the score of the previous
    // room did not carry over.
    await expect(onTop(phone).getByPlaceholder('0-100')).toHaveValue('')
    // The letter is typed on purpose: the field itself has to turn 7a5 into 75.
    await fillFindings(phone, '7a5')
    await expect(onTop(phone).getByPlaceholder('0-100')).toHaveValue('75')
    await tap(phone, '确定并检查下一个')
  }
  await expect(onTop(phone).getByText('当前计划房间已全部检查完')).toBeVisible()
  await phone.goto(`#/${plans}`)
  await expect(plan).toContainText('60/60')
})

// The codes in the plan are made useless here, so only the names of building and room can link a
// chosen room to it.
test('the rooms of a plan without its park are found by their names once the inspector has chosen the park', async ({ world, signIn }) => {
  const phone = await signIn('hqgly_inspect')
  await phone.route(/hostelInspectPlan/, async route => {
    const reply = await route.fetch()
    const body = await reply.text()
    // Puts a false value before the real one and moves the real one to another key:
    // `"roomCode":"x"` becomes `"roomCode":"unknown","_":"x"`, which is still valid JSON.
    const otherCodes = body.replace(/"(buildingLocationCode|buildingId|roomCode)":/g, '$&"unknown","_":')
    // With a text as its pattern, `replace` changes only the first `parkId` in the reply.
    await route.fulfill({ response: reply, body: otherCodes.replace('"parkId":', '"_":') })
  })
  await phone.goto(`#/mod/HQGLY/inspection/inspectionPlanDetail?planId=${firstLeft(world).planId}`)
  await onTop(phone).getByRole('button', { name: '去检查' }).first().tap()
  await fillFindings(phone, '75')
  await tap(phone, '提交')
  // Without a park the form refuses to send. The score of 75 is not typed again afterwards, so the
  // last check also proves that the refusal kept it.
  await expect(faults(phone)).toHaveText('未获取到园区信息')
  await onTop(phone).getByRole('button', { name: '请选择' }).tap()
  await answer(phone, '阿克苏园区')
  await tap(phone, '确定并检查下一个')
  await expect(onTop(phone).getByText('1号楼511')).toBeVisible()
  await fillFindings(phone, '80')
  await tap(phone, '提交')
  // Polls because the second inspection may still be on its way after the tap. The last two
  // entries have to be these two rooms, in the order they were inspected.
  await expect.poll(() => inspections(world).slice(-2).map(({ score, room }) => [score, room.name])).toEqual([[75, '510'], [80, '511']])
})

test('a room that a colleague has inspected names the colleague, and leads on to the next one', async ({ signIn }) => {
  const phones = [await signIn('hqgly_inspect', { at: plans }), await signIn('hqgly_inspect', { at: plans })]
  const [colleague, phone] = phones as [Page, Page]
  for (const one of phones) await onTop(one).getByRole('button', { name: /6月东区1号楼公寓巡检/ }).tap()
  // The second phone must have loaded the list before the colleague submits. Otherwise it would
  // already know that the room is done, and the test would miss the outdated list.
  await expect(onTop(phone).getByRole('button', { name: '去检查' }).first()).toBeVisible()
  await onTop(colleague).getByRole('button', { name: '去检查' }).first().tap()
  await fillFindings(colleague, '80')
  await tap(colleague, '提交')
  // Waits until the inspection is stored before the other phone opens the same room.
  await expect(message(colleague)).toHaveText('提交成功')

  await onTop(phone).getByRole('button', { name: '去检查' }).first().tap()
  await expect(onTop(phone).getByText('1号楼510')).toBeVisible()
  await expect(onTop(phone).getByText(/该房间已由.+检查/)).toBeVisible()
  await tap(phone, '检查下一个')
  await expect(onTop(phone).getByText('1号楼511')).toBeVisible()
  await expect(onTop(phone).getByPlaceholder('0-100')).toBeVisible()
})

// Both phones open the list of rooms before either submits, so each later learns of the other's
// work only from the back end.
test('two inspectors of a park share the rooms of its plan, and read which rooms don\'t belong to it', async ({ signIn }) => {
  const phones = [await signIn('hqgly_inspect', { at: plans }), await signIn('hqgly_inspect', { at: plans })]
  const [colleague, phone] = phones as [Page, Page]
  const field = (one: Page, name: string) => onTop(one).locator('.row').filter({ hasText: name }).getByRole('button')
  for (const one of phones) {
    await onTop(one).getByRole('button', { name: /6月.+公共区域巡检/ }).tap()
    await tap(one, '去检查')
    await field(one, '楼栋位置').tap()
    await answer(one, '西区')
    // A dialog that is still closing would get the next tap or be mistaken for the next dialog.
    await expect(one.getByRole('dialog')).toHaveCount(0)
    // The text 楼栋 also occurs in the row 楼栋位置, so the filter finds both rows and the last one is
    // the building.
    await field(one, '楼栋').last().tap()
    await answer(one, '4号楼')
    await expect(one.getByRole('dialog')).toHaveCount(0)
    await field(one, '房间号').tap()
    // The loop ends with this dialog open on both phones. The next steps choose from it without
    // opening it again.
    await expect(one.getByRole('dialog').getByRole('button', { name: '105 已检查' })).toBeVisible()
  }
  await phone.getByRole('dialog').getByRole('button', { name: '105 已检查' }).tap()
  await expect(onTop(phone).getByRole('button', { name: '提交' }), 'the mill refuses a second inspection').toHaveCount(0)
  await tap(phone, '检查下一个')
  // Room 105 is done, so the next room of the plan is 205. Room 204, chosen below, exists but is
  // not part of the plan.
  await expect(field(phone, '房间号')).toHaveText('205')
  await field(phone, '房间号').tap()
  await answer(phone, '204')
  await expect(onTop(phone).getByText('不在计划内，不计入计划')).toBeVisible()

  // The dialog on this phone has been open since the loop, so it still offers 205 as not
  // inspected.
  await colleague.getByRole('dialog').getByRole('button', { name: '205 未检查' }).tap()
  await fillFindings(colleague, '80')
  await tap(colleague, '确定并检查下一个')
  await expect(field(colleague, '房间号')).toHaveText('305')

  await fillFindings(phone, '80')
  await tap(phone, '确定并检查下一个')
  // This phone last saw 205 as open. It can only skip to 305 if it takes the colleague's
  // inspection into account after sending its own.
  await expect(field(phone, '房间号'), 'the colleague has done 205').toHaveText('305')
})

// The findings are typed before any room is chosen. They have to survive the refused submission,
// the change from 101 to 102 and the reload, and disappear only once they are sent.
test('a wrongly chosen room is corrected without losing the findings, also after a restart of the app', async ({ signIn }) => {
  const phone = await signIn('hqgly_inspect', { at: 'mod/HQGLY/inspection/inspectionCreate' })
  const room = () => onTop(phone).locator('.row').filter({ hasText: '房间号' }).getByRole('button')
  await forms.inspection.fill(phone)
  await tap(phone, '提交')
  await expect(faults(phone)).toHaveText('请先选择要检查的房间')
  await onTop(phone).getByRole('button', { name: '请选择' }).first().tap()
  await answer(phone, '1号楼')
  // Chooses 101 by mistake and then 102 as the correction.
  for (const name of ['101', '102']) {
    await room().tap()
    await answer(phone, name)
    await expect(phone.getByRole('dialog')).toHaveCount(0)
  }
  await expect(onTop(phone).getByPlaceholder('0-100')).toHaveValue('72')
  await phone.reload()
  await expect(room()).toHaveText('102')
  await expect(onTop(phone).getByPlaceholder('0-100')).toHaveValue('72')

  await tap(phone, '确定并检查下一个')
  await expect(message(phone)).toHaveText('提交成功')
  await expect(room()).toHaveText('103')
  // An empty score and no defect show that the findings of 102 were not carried over to 103.
  await expect(onTop(phone).getByPlaceholder('0-100')).toHaveValue('')
  await expect(onTop(phone).getByText('阳台堆放杂物')).toHaveCount(0)
})

test('residents read the result of their room\'s inspection, and one of them replies for all', async ({ signIn }) => {
  const inspector = await signIn('hqgly_inspect')
  await (await homeCard(inspector, 'HomeApartmentInspection')).getByRole('button', { name: '宿舍检查' }).tap()
  // A field that has a value no longer shows 请选择, so the first match is the building in the first
  // round and the room in the second.
  for (const name of ['1号楼', '101']) {
    await onTop(inspector).getByRole('button', { name: '请选择' }).first().tap()
    await answer(inspector, name)
  }
  await expect(onTop(inspector).getByText('水电余额')).toBeVisible()
  await forms.inspection.fill(inspector)
  await forms.inspection.send(inspector)
  await expect(message(inspector)).toHaveText('提交成功')

  const [fitter, electrician] = await Promise.all([signIn('xswxg'), signIn('dqwxg')])
  // Both roommates open the inspection before either replies. Only then can the second reply meet
  // one that is already stored.
  for (const phone of [fitter, electrician]) {
    await (await homeCard(phone, 'HomeMyLife')).getByRole('button', { name: '东区1号楼101' }).tap()
    await onTop(phone).getByRole('button', { name: /请在三天内清理/ }).tap()
    await expect(onTop(phone).getByText('阳台堆放杂物')).toBeVisible()
  }
  await forms['answer to an inspection'].fill(fitter)
  await forms['answer to an inspection'].send(fitter)
  await expect(message(fitter)).toHaveText('提交成功')

  // This phone still shows the form that was opened before the roommate answered.
  await forms['answer to an inspection'].fill(electrician)
  await forms['answer to an inspection'].send(electrician)
  // The second reply is turned down with a message. After the reload this phone shows the stored
  // answer and no longer offers a button to send another.
  await expect(message(electrician)).toContainText('已反馈')
  await electrician.reload()
  await expect(onTop(electrician).getByText('阳台已经清理干净')).toBeVisible()
  await expect(onTop(electrician).getByRole('button', { name: '确定' })).toHaveCount(0)
})

test('the record waits for the list of parks, and says why it is missing', async ({ world, signIn }) => {
  // The failure has to be set before signing in, because the page asks for the parks as soon as it
  // opens. The returned function ends the failure.
  const mend = world.switches.fail('getParkList')
  const phone = await signIn('hqgly', { at: 'mod/HQGLY/inspection/inspectionRecord' })
  await expect(onTop(phone).getByText('系统繁忙，请稍后再试')).toBeVisible()
  // Without a park no records may be listed, so the error stands alone until the retry succeeds.
  await expect(onTop(phone).getByText(/^检查房间：/)).toHaveCount(0)
  mend()
  await onTop(phone).getByRole('button', { name: '重试' }).tap()
  await expect(onTop(phone).getByRole('button', { name: '阿克苏园区' })).toBeVisible()
  await expect(onTop(phone).getByText(/^检查房间：/).first()).toBeVisible()
})
