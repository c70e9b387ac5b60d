/*
 * Tests the form for wear parts where its entries could get lost, mixed up or overwritten: as a
 * draft, on a change of brand, frame or day, and when someone else changes the data meanwhile. The
 * steps for filling in and sending come from the shared form samples, so the counts are 10 to 13
 * from the first row to the last. Several tests sign in more than once, to see on one phone what
 * was saved on another.
 */
import { HOUR, MINUTE } from '@mill/clock'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { answer, message, onTop, setVisibility, tap } from '../../../../tests/touch'
import { watchRequests } from '../../../../tests/visits'
import { wipingOf } from '../../wiping/tests/wipings'
import forms from './forms'

const sums = 'mod/KCG/materialConsumption/materialConsumption'

test('a draft is restored with its brands and specs, and counts only once it is submitted', async ({ signIn }) => {
  const form = forms['draft of parts']
  const wiper = await signIn('xskcg', { at: sums })
  // Reads the number next to the label and drops the separators, so "1,234" gives 1234. Without a
  // number the result is NaN, which fails the comparisons.
  const rings = async () => Number(/[\d,]+/.exec(await onTop(wiper).getByText('当月钢丝圈').locator('..').innerText())?.[0].replaceAll(',', ''))
  await expect(onTop(wiper).getByRole('row').nth(1)).toBeVisible()
  const before = await rings()

  const leader = await signIn('xskczz', { at: form.at })
  await form.fill(leader)
  await form.send(leader)
  await expect(leader.getByText('暂存成功')).toBeVisible()
  // A new sign-in shows that the draft comes from the mill and not from the page that saved it.
  const again = await signIn('xskczz', { at: form.at })
  const first = onTop(again).locator('.fields').first()
  await expect(first).toContainText('昌河')
  await expect(first).toContainText('U1EL 8/0')
  const frames = onTop(again).locator('.tile')
  await frames.nth(1).tap()
  await expect(first).toContainText('选择品牌')
  await frames.first().tap()
  await expect(first).toContainText('U1EL 8/0')
  await wiper.reload()
  await expect(onTop(wiper).getByRole('row').nth(1)).toBeVisible()
  // The draft exists by now, but the sum of the month must not include it.
  expect(await rings()).toBe(before)

  await tap(again, '提交')
  await expect(again.getByText('提交成功')).toBeVisible()
  await wiper.reload()
  // The first row of the form holds the steel rings, with a count of 10.
  await expect.poll(rings).toBe(before + 10)
})

test('a spec isn\'t kept for another brand, nor are the parts of one frame for the next', async ({ signIn }) => {
  const form = forms['parts of a frame']
  const phone = await signIn('xskczz', { at: form.at })
  await form.fill(phone)
  const first = onTop(phone).locator('.fields').first()
  await first.getByRole('button', { name: '昌河' }).tap()
  await answer(phone, '天山')
  // The spec belonged to the former brand, so its button asks for a choice again, and the form
  // can't be sent without one.
  await expect(first).toContainText('选择规格型号')
  await form.send(phone)
  await expect(phone.getByText('请填写完整的物料信息')).toBeVisible()

  await onTop(phone).locator('.tile').nth(1).tap()
  await expect(first.getByRole('textbox')).toHaveValue('')
  await expect(first).toContainText('选择品牌')

  await onTop(phone).locator('.tile').first().tap()
  // The entries weren't sent, so the form offers them when its frame is selected again, in the
  // state after the change of brand.
  await tap(phone, '找回上次没提交的内容')
  await expect(first).toContainText('天山')
  await expect(first.getByRole('textbox')).toHaveValue('10')
})

test('parts of a wiping that was cancelled meanwhile are refused with the reason', async ({ signIn, world }) => {
  const { user, at, fill, send } = forms['parts of a frame']
  const phone = await signIn(user, { at })
  // Picks a wiping in progress by its status, led by this user, and selects its frame before the
  // form is filled in.
  const { id, machineNo } = await wipingOf(world, user, ({ status, isTeamLeader }) => status === 1 && isTeamLeader)
  await tap(phone, machineNo)
  await fill(phone)
  // Cancels the wiping past the page, so the form learns of it from the refusal.
  await phoneOf(world, user).post(`mesmultidata/wipingTask/X/cancel/${id}`)
  await send(phone)
  await expect(message(phone)).toContainText('取消揩车')
  await expect(onTop(phone).locator('.tile').first()).toBeVisible()
  await expect(onTop(phone).getByRole('button', { name: '提交' }), 'no other frame takes the form').toHaveCount(0)
})

test('typed entries stay with their day when the next one begins', async ({ world, signIn }) => {
  const { user, at, fill } = forms['parts of a frame']
  const phone = await signIn(user, { at })
  await fill(phone)
  await setVisibility(phone, 'hidden')
  world.clock.advance(20 * HOUR)
  await phone.waitForTimeout(300)
  // Starts watching before the page becomes visible, so the requests made on its return are
  // included in the wait.
  const settled = watchRequests(phone)
  await setVisibility(phone, 'visible')
  await settled()
  // The clock is 20 hours ahead, but the typed entries still belong to the 18th.
  await expect(onTop(phone).getByText('06-18', { exact: true })).toBeVisible()
  await expect(onTop(phone).getByRole('textbox').first()).toHaveValue('10')
})

test('parts that a colleague saved after the form opened are told before they are replaced', async ({ world, signIn }) => {
  const { user, at, fill, send } = forms['parts of a frame']
  // Both phones open the form before anything is saved, so the first one starts without the parts
  // of the second.
  const [phone, second] = [await signIn(user, { at }), await signIn(user, { at })]
  await fill(second)
  await onTop(second).getByRole('textbox').first().fill('77')
  await tap(second, '暂存')
  await expect(second.getByText('暂存成功')).toBeVisible()
  const settled = watchRequests(phone)
  world.clock.advance(4 * MINUTE) // The page renews its data.
  await settled()
  await fill(phone)
  await send(phone)
  // The question names the saved count of 77, not the 10 just typed, so the user knows what would
  // be replaced.
  await expect(phone.getByRole('dialog')).toContainText('钢丝圈：昌河 U1EL 8/0，77个')
  await answer(phone, '仍然提交')
  await expect(phone.getByText('提交成功')).toBeVisible()
})
