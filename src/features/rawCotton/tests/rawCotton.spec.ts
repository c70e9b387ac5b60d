/*
 * Plays the ordering of cotton through the real pages, with several users signed in on phones of
 * their own that share one simulated world. The steps for ordering come from the form samples, and
 * platesOf reads the world directly to confirm what the pages show. Each list is read at row 1, as
 * rows count from zero and the newest plate is expected there.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../../../../tests/fixture'
import { answer, goBack, homeCard, message, onTop, tap } from '../../../../tests/touch'
import forms from './forms'
import { platesOf } from './plates'

const cotton = (phone: Page) => homeCard(phone, 'HomeCottonPlate')

test('cotton goes from its order to the director\'s records, and its side is free again afterwards', async ({ signIn, world }) => {
  const order = forms['order of cotton']
  const operator = await signIn('qhdcg')
  await order.fill(operator)
  await order.send(operator)
  const own = (await cotton(operator)).getByRole('row').nth(1)
  await expect(own).toContainText('已提交')
  // Keeps the id of the newest plate, to tell the second order at the end from this one.
  const [{ id }] = await platesOf(world) as [{ id: string }]

  for (const user of ['qsljl', 'yycz']) await expect((await cotton(await signIn(user))).getByRole('row').nth(1)).toContainText('已提交')

  const director = await signIn('yycz')
  await (await cotton(director)).getByRole('row').nth(1).tap()
  await tap(director, '过棉出库')
  await expect(message(director)).toContainText('操作成功')
  // The button has to disappear, so that the same cotton can't be booked out twice.
  await expect(onTop(director).getByRole('button', { name: '过棉出库' })).toHaveCount(0)
  await tap(director, '手动完成')
  await expect(onTop(director).getByText('已完成')).toBeVisible()
  await expect(onTop(director).getByRole('button', { name: '手动完成' })).toHaveCount(0)
  await goBack(director)
  await expect((await cotton(director)).getByRole('row').nth(1)).toContainText('出库')

  await (await cotton(operator)).getByRole('button', { name: '更多' }).tap()
  await expect(onTop(operator).getByRole('row').nth(1)).toContainText('出库')
  // Side 2 of the same list can be ordered for again only because the plate before it has been
  // completed and booked out.
  await onTop(operator).getByRole('button', { name: '2 上盘' }).tap()
  await answer(operator, '提交')
  // The answer to the dialog may return before the order is stored, so the world is asked
  // repeatedly until its newest plate has another id.
  await expect.poll(async () => (await platesOf(world))[0]!.id).not.toBe(id)
  await expect(onTop(operator).getByRole('row').nth(1)).toContainText('已提交')
})

test('of two phones that order for the same side, only one succeeds', async ({ signIn, world }) => {
  const order = forms['order of cotton']
  const before = (await platesOf(world)).length
  const phones = [await signIn('qhdcg'), await signIn('qhdcg')]
  // Both dialogs are filled before either is sent; otherwise the second phone would already see
  // the side as taken.
  for (const phone of phones) await order.fill(phone)
  await order.send(phones[0]!)
  await expect(message(phones[0]!)).toContainText('提交成功')
  await order.send(phones[1]!)
  await expect(message(phones[1]!)).toHaveText(/^提交失败：.+：已提交$/)
  // The refused order must leave no plate behind: the count grows by one, not by two.
  expect((await platesOf(world)).length).toBe(before + 1)
})

test('the form never allows a lower limit above the upper one', async ({ signIn }) => {
  const order = forms['order of cotton']
  const phone = await signIn('qhdcg')
  await order.fill(phone)
  const [, plate, limit] = await phone.getByRole('dialog').getByRole('spinbutton').all()
  await plate!.fill('50')
  // At 50 the stepper of the plate height can't be lowered any further by tapping.
  await expect(phone.getByRole('dialog').locator('.van-stepper__minus').nth(1)).toHaveClass(/disabled/)
  // Typing gets round the stepper's buttons, so equal heights, 50 and 50, have to be caught on
  // sending.
  await limit!.fill('50')
  await order.send(phone)
  await expect(message(phone)).toContainText('下限高度必须低于上盘高度')
})

test('a group leader reads as many plates of the shift and the month as the lists hold', async ({ signIn }) => {
  const phone = await signIn('qslzz')
  for (const [name, list] of [['抓棉当班上盘', 'shiftPlateStats'], ['抓棉当月上盘', 'monthPlateStats']] as const) {
    const figure = onTop(phone).getByRole('button', { name })
    // The amount is read before the tap, because the tap leaves the page that shows it.
    const [amount] = /\d+/.exec(await figure.innerText())!
    await figure.tap()
    await expect(phone).toHaveURL(new RegExp(list))
    await expect(onTop(phone).getByText('原棉上盘')).toContainText(amount)
    await goBack(phone)
  }
})

test('cotton is ordered for half a metre as well, and with the codes as the back end wrote them', async ({ signIn }) => {
  const phone = await signIn('qhdcg')
  // The reply is altered on its way to the phone: a fractional range, and codes as numbers instead
  // of strings. The route must be set before the reload, which makes the page ask for the tasks
  // again.
  await phone.route(/plucker\/tasks/, async request => {
    const response = await request.fetch()
    const reply = await response.json()
    for (const plucker of reply.data.pluckerTaskOutput[0].machineItems)
      Object.assign(plucker, { range: 27.5, factoryCode: 10020101, workshopCode: 7 })
    await request.fulfill({ response, json: reply })
  })
  await phone.reload()
  await (await cotton(phone)).getByRole('button', { name: '原棉上盘' }).tap()
  const dialog = phone.getByRole('dialog')
  await dialog.getByRole('button', { name: 'B', exact: true }).tap()
  const range = dialog.getByRole('spinbutton').first()
  await expect(range).toHaveValue('27.5')
  // With the caret at the end, Backspace turns "27.5" into "27." and the 8 makes it "27.8", so the
  // field must bear the unfinished number in between.
  await range.press('End')
  await range.press('Backspace')
  await range.press('8')
  await expect(range).toHaveValue('27.8')
  // Waiting starts before the dialog is answered, as a request sent earlier than that would be
  // missed.
  const request = phone.waitForRequest(/plucker\/orders$/)
  await answer(phone, '提交')
  // The comparison is strict about types: a workshopCode of "7" instead of 7 would fail.
  expect((await request).postDataJSON()).toMatchObject({ range: 27.8, factoryCode: 10020101, workshopCode: 7 })
  await expect(message(phone)).toContainText('提交成功')
})
