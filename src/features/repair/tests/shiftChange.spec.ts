/*
 * Runs two repairs through the browser across the end of the day shift at 22:00. The world starts
 * ten minutes earlier; the tests set its clock past the change and expect the task to keep its old
 * shift label, "06-18 早". Reports come in over the phone of `xsdcg`, and `xswxg` works on them on
 * screen.
 */
import { machines } from '@mill/world/machines/machines'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { addPhoto, answer, goBack, onTop, tap } from '../../../../tests/touch'
import { taskUrl } from './tasks'

test.use({ start: '2025-06-18 21:50:00' })

test('a task grabbed before the change of shifts can be found after it, completed and reopened', async ({ world, signIn }) => {
  const { machineId } = machines(world)[40]!
  await phoneOf(world, 'xsdcg').post('admin/sysRepairReport', { machineId, faultType: 1, faultDescription: '钢领板不动', faultFiles: 'photo-1' })
  const phone = await signIn('xswxg')
  const card = phone.locator('[data-section^=HomeRepairOrder]')
  const row = card.getByRole('row').filter({ hasText: '钢领板不动' })
  await row.getByText('抢单', { exact: true }).tap()
  await expect(row).toContainText('维修中')

  // Seven minutes into the night shift the card has to be loaded again. Its period then reads 晚,
  // while the row still names 早, the shift it came from.
  world.clock.set('2025-06-18 22:07:00')
  await phone.reload()
  await expect(card.locator('[aria-haspopup]')).toHaveText('06-18 晚')
  await expect(row).toContainText('06-18 早')

  const grabbed = card.getByRole('button', { name: /我的抢单$/ })
  await grabbed.tap()
  const own = onTop(phone).getByRole('row').filter({ hasText: '钢领板不动' })
  await expect(own).toContainText('06-18 早')
  await own.getByRole('checkbox').tap()
  await tap(phone, '维修完成')
  await expect(phone.getByRole('dialog')).toContainText('机台号41')
  await phone.getByPlaceholder('请输入').fill('换了钢领板')
  await addPhoto(phone)
  await answer(phone, '维修完成')
  await expect(own).toContainText('完成')
  await goBack(phone)
  // Once completed, the task leaves the home card but stays in the worker's own list, so that list
  // is where it can be reopened.
  await expect(row).toHaveCount(0)

  await grabbed.tap()
  await own.getByRole('checkbox').tap()
  await tap(phone, '撤销提交的完成')
  await answer(phone, '确定')
  await expect(own).toContainText('维修中')
})

test('a task can be completed with a record that was begun before the change of shifts', async ({ world, signIn }) => {
  const { get, post } = phoneOf(world, 'xsdcg')
  await post('admin/sysRepairReport', { machineId: machines(world)[40]!.machineId, faultType: 1, faultDescription: '钢领板不动' })
  const [{ taskId }] = (await get<{ records: [{ taskId: string }] }>(taskUrl('page'))).records
  await phoneOf(world, 'xswxg').post(taskUrl('grab'), undefined, { taskId })

  const phone = await signIn('xswxg', { at: 'mod/task/myTask' })
  const task = onTop(phone).getByRole('row').filter({ hasText: '钢领板不动' })
  await task.getByRole('checkbox').tap()
  await tap(phone, '维修完成')
  await phone.getByPlaceholder('请输入').fill('换了钢领板')
  // The clock passes 22:00 while the record is half written, and nothing is reloaded. Waiting for
  // the label "06-18 早" ensures that the list has noticed the new shift before the photo and the
  // answer follow; the tick must survive that.
  world.clock.set('2025-06-18 22:01:00')
  await expect(task).toContainText('06-18 早')
  await expect(task.getByRole('checkbox')).toBeChecked()
  await addPhoto(phone)
  await answer(phone, '维修完成')
  await expect(task).toContainText('完成')
})
