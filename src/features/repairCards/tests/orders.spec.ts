import type { Page } from '@playwright/test'
import { machines } from '@mill/world/machines/machines'
import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'
import { expect, test } from '../../../../tests/fixture'
import { goBack, message, onTop } from '../../../../tests/touch'
import { ownTasks, taskUrl } from '@/features/repair/tests/tasks'

const report = (world: World, place: number, faultDescription: string, faultType = 1) => phoneOf(world, 'xsdcg')
  .post('admin/sysRepairReport', { machineId: machines(world)[place]!.machineId, faultType, faultDescription, faultFiles: 'photo-1' })

const rows = (phone: Page) => onTop(phone).locator('[data-section^=HomeRepairOrder] [role=table]').first().getByRole('row')

test('after a tap the faults keep their places, so that a second tap at the same place grabs no other one', async ({ world, signIn }) => {
  for (const [place, fault] of ['钢领板不动', '皮圈断裂', '车头异响'].entries()) await report(world, 40 + place, fault)
  for (const { taskId, mechanicStatus } of await ownTasks(world))
    if (mechanicStatus === 1) await phoneOf(world, 'xswxg').post(taskUrl('transferToMechanic'), undefined, { taskId })
  const phone = await signIn('xswxg')
  const grabs: string[] = []
  phone.on('request', request => { if (request.url().includes('/grab?')) grabs.push(request.url()) })
  const second = rows(phone).nth(2)
  const button = second.getByText('抢单', { exact: true })
  const fault = (await second.getByRole('cell').nth(1).textContent())!
  const { x, y } = (await button.boundingBox())!

  await phone.touchscreen.tap(x + 5, y + 5)
  await expect(message(phone)).toHaveText('抢单成功')
  await expect(second).toContainText('维修中')
  await expect(second).toContainText(fault)
  await phone.touchscreen.tap(x + 5, y + 5)
  await expect(phone).toHaveURL(/taskDetail/)
  expect(grabs).toHaveLength(1)

  await goBack(phone)
  await expect(rows(phone).nth(1)).toContainText(fault)
})

for (const [user, told] of [['xswxg', 1], ['xsgdz', 0]] as const)
  test(`without the list of the own tasks of a month, ${user} sees and grabs the others, and reads ${told} reason`, async ({ world, signIn }) => {
    world.switches.fail('getMonthMyTaskList', '没有权限')
    const phone = await signIn(user)
    await report(world, 40, '钢领板不动')
    const card = phone.locator('[data-section^=HomeRepairOrder]')
    await card.getByRole('button', { name: '刷新' }).tap()
    const row = card.getByRole('row').filter({ hasText: '钢领板不动' })
    await row.getByText('抢单', { exact: true }).tap()
    await expect(row).toContainText('维修中')
    await expect(card.getByText('没有权限')).toHaveCount(told)
  })
