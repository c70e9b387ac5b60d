/*
 * Drives the repair pages by taps, from a resident's report to the outcome that the resident
 * reads. In the first test three phones look at the same world, so a report sent on one has to
 * change the counter and the list on the others. The remaining tests open the report page directly
 * and check which room it shows, what it still asks for and which draft it brings back.
 */
import { expect, test } from '../../../../tests/fixture'
import { goBack, homeCard, faults, message, onTop, tap } from '../../../../tests/touch'
import forms from './forms'

/** Returns the names under which the phone stores the fields of a half-filled form. This function runs in the browser. */
const namesInDraft = () => new Promise<string[]>(resolve => {
  const opening = indexedDB.open('mill-app')
  opening.onsuccess = () => {
    // `0` is the character right after `/`, so this range holds the keys that start with
    // `draft-field/` and no others.
    const search = opening.result.transaction('records').objectStore('records').getAllKeys(IDBKeyRange.bound('draft-field/', 'draft-field0'))
    // The last part of a key is the field's name, so a key that ends in `/what1` gives `what1`.
    search.onsuccess = () => resolve(search.result.map(key => String(key).split('/').at(-1)!))
  }
})

test('a fault in a room is counted for logistics, is repaired once, and its reporter reads by whom', async ({ signIn }) => {
  const [repairer, head] = await Promise.all([signIn('hqgly_repair'), signIn('hqgly')])
  const counter = onTop(repairer).getByRole('button', { name: /公寓报修/ }).first()
  await expect(counter).toContainText(/^3/)

  const phone = await signIn('xswxg')
  await (await homeCard(phone, 'HomeMyLife')).getByRole('button', { name: '生活报修' }).tap()
  await expect(onTop(phone).getByText('东区1号楼101')).toBeVisible()
  await forms['room repair'].fill(phone)
  // Phones may hold a draft of an earlier version of the app, so these names can't change.
  await expect.poll(() => phone.evaluate(namesInDraft)).toEqual(expect.arrayContaining(['damage1', 'files1', 'text1', 'what1']))
  await forms['room repair'].send(phone)
  await expect(message(phone)).toHaveText('提交成功')

  const list = 'mod/HQGLY/topSection/hotelRepair'
  await repairer.reload()
  await expect(counter).toContainText(/^4/)
  await counter.tap()
  await expect(onTop(repairer).getByText('公寓报修待处理 4')).toBeVisible()
  await head.goto(`#/${list}`)
  // Both handlers open and fill the form before either sends it. The second sending therefore
  // meets a report that is already mended, and has to name the team and its work instead of
  // recording another repair.
  for (const handler of [repairer, head]) {
    await expect(onTop(handler).getByRole('row').nth(1)).toContainText('水龙头关不紧')
    await forms['mended room'].fill(handler)
  }
  await forms['mended room'].send(repairer)
  await expect(onTop(repairer).getByText('公寓报修待处理 3')).toBeVisible()
  await forms['mended room'].send(head)
  await expect(message(head)).toHaveText(/：宏达维修部：已修复\s+更换阀芯，不再滴水$/)
  // There is no reload here: going back has to be enough for the counter to fall from 4 to 3.
  await goBack(repairer)
  await expect(counter).toContainText(/^3/)

  await phone.goto('#/mod/mylife/repairHistory')
  await onTop(phone).getByRole('tab', { name: '已处理' }).tap()
  await onTop(phone).getByRole('listitem').first().getByRole('button').tap()
  await expect(onTop(phone).getByText('宏达维修部')).toBeVisible()
  await expect(onTop(phone).getByText('更换阀芯，不再滴水')).toBeVisible()
})

test('a report of the user\'s own room replaces a begun report of a public area', async ({ signIn }) => {
  const phone = await signIn('new', { at: 'mod/mylife/repair' })
  await expect(onTop(phone).getByText('已禁用')).toBeVisible()
  await expect(onTop(phone).getByRole('button', { name: '水电' })).toBeDisabled()
  await tap(phone, '确定')
  await expect(message(phone)).toHaveText('请填写报修信息')
  await tap(phone, '浴室')
  await tap(phone, '确定')
  await expect(faults(phone).first()).toHaveText('请选择损坏类型')
})

test('a room can be reported before the home page knew where the user lives', async ({ world, signIn }) => {
  // Holds back the answer about the user's stay for half a second, so the report page opens before
  // the room is known.
  world.switches.delay(500, 'getCheckInByWorkCodeAndType')
  const phone = await signIn('xswxg', { at: 'mod/mylife/repair' })
  await expect(onTop(phone).getByText('东区1号楼101')).toBeVisible()
  await expect(onTop(phone).getByRole('button', { name: '水电' })).toBeEnabled()
})

test('text typed for one room isn\'t sent for another', async ({ signIn }) => {
  const phone = await signIn('sczg', { at: 'mod/mylife/repair?aliasName=西区3号楼102&roomCode=A' })
  await tap(phone, '卫浴')
  const fault = onTop(phone).getByPlaceholder('请详细描述故障情况...')
  await fault.fill('水龙头关不紧')
  // B must show no description field, because nothing was chosen for it. Back in A the field
  // returns, although `aliasName` is now `A` too: the draft belongs to the room code, not to the
  // displayed name.
  for (const [room, kept] of [['B', 0], ['A', 1]] as const) {
    await phone.goto('#/mod/main/me')
    await phone.goto(`#/mod/mylife/repair?aliasName=${room}&roomCode=${room}`)
    await expect(onTop(phone).getByText(room, { exact: true })).toBeVisible()
    await phone.waitForTimeout(300) // Gives the page time to show a draft that it restores by mistake.
    await expect(fault).toHaveCount(kept)
  }
})
