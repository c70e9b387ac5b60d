/*
 * Tests the pages for door passwords and recharging, and the home card `HomeMyLife`, as different
 * users on a phone. The first test compares the page with what the simulated back end returns, the
 * others look only at the browser. Layout and frames are examined by code that runs inside the
 * page.
 */
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { homeCard, message, onTop, tap } from '../../../../tests/touch'

test('the password of a door is shown to its owner after a tap', async ({ world, signIn }) => {
  const phone = await signIn('sczg', { at: 'mod/account/accountRoomKey' })
  // Asks the back end again at each call, so the same function gives the passwords before the tap
  // and their state after it.
  const keys = () => phoneOf(world, 'sczg').get<{ lockKey: string, isView: string }[]>('hostel/hostelCheckIn/getEmployeeLockKeyInfo')
  const [home, away] = await keys()
  await expect(onTop(phone).getByText('••••••')).toHaveCount(2)
  // The last button belongs to the second password, `away`. The first one, `home`, must stay
  // hidden.
  await onTop(phone).getByRole('button', { name: '钥匙密码' }).last().tap()
  await expect(onTop(phone).getByText(away!.lockKey)).toBeVisible()
  await expect(onTop(phone).getByText(home!.lockKey)).toHaveCount(0)
  // Polls because the request that marks the password as seen may still be under way when the
  // password is already visible.
  await expect.poll(async () => (await keys()).map(({ isView }) => isView)).toEqual(['0', '1'])
})

test('a user without a room sees no warning about the balance, and can\'t recharge', async ({ signIn }) => {
  const resident = await signIn('xswxg', { at: 'mod/mylife/recharge' })
  await expect(onTop(resident).getByText('余额充足')).toHaveCount(2)
  await tap(resident, '其他金额')
  // Types a third decimal to show that the field cuts it off instead of rounding: 12.345 becomes
  // 12.34.
  await onTop(resident).getByPlaceholder('请输入其他充值金额').fill('12.345')
  await expect(onTop(resident).getByPlaceholder('请输入其他充值金额')).toHaveValue('12.34')
  await tap(resident, '确定')
  await expect(message(resident)).toHaveText('功能正在开发中')

  const newcomer = await signIn('new', { at: 'mod/mylife/recharge' })
  await expect(onTop(newcomer).getByText('未查询到入住记录')).toBeVisible()
  // Without a stay there is no balance to judge, so neither the good nor the bad message may
  // appear.
  await expect(onTop(newcomer).getByText(/余额充足|余额不足/)).toHaveCount(0)
  await expect(onTop(newcomer).getByRole('button', { name: '确定' })).toBeDisabled()
})

test('the Uyghur names of services aren\'t broken within words on a small phone with large letters', async ({ signIn }) => {
  const phone = await signIn('xsdcg', { locale: 'ug-CN', letters: 130, size: { width: 320, height: 640 } })
  const services = (await homeCard(phone, 'HomeMyLife')).getByRole('navigation')
  await expect(services).toBeVisible()
  const broken = await services.evaluate(element => {
    const names = [...element.querySelectorAll('button')].map(({ lastChild }) => lastChild as Text)
    // `index` is the word's offset within the text node, which is what the range needs for its
    // start and end.
    return names.flatMap(name => [...name.data.matchAll(/\S+/g)].filter(({ 0: word, index }) => {
      const range = document.createRange()
      range.setStart(name, index)
      range.setEnd(name, index + word.length)
      // A word broken across lines has rectangles with different tops. Rounding keeps fractions
      // from counting as a break: 10.2 and 9.9 both give 10, while 10 and 28 give two values.
      return new Set([...range.getClientRects()].map(({ top }) => Math.round(top))).size > 1
    }).map(([word]) => word))
  })
  expect(broken).toEqual([])
})

test('a game for testers stays in its view', async ({ signIn }) => {
  const phone = await signIn('xswxg')
  const game = (await homeCard(phone, 'HomeMyLife')).getByRole('button', { name: '趣味游戏' })
  await expect(game).toHaveCount(0)
  // The stored value is JSON, so the inner quotes belong to it.
  await phone.evaluate(() => localStorage.setItem('zel-app-debug-mode', '"enabled"'))
  await phone.reload()
  await homeCard(phone, 'HomeMyLife')
  await game.tap()

  const view = phone.frameLocator('iframe')
  await expect(view.getByRole('heading', { name: '接线头' })).toBeVisible()
  const frame = phone.frames().at(-1)!
  // `open` without a target would normally create a new page. The test expects the address in the
  // last frame, and still a single page in the context.
  await frame.evaluate(() => { open(`${location.href}?next`) })
  await expect.poll(() => phone.frames().at(-1)!.url()).toContain('?next')
  expect(phone.context().pages()).toHaveLength(1)
})
