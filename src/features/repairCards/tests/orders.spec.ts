/*
 * Checks that a tap on the card of repair orders hits the task the user meant, although rows move
 * when lists arrive late or a task is grabbed. The tests prepare tasks over simulated phones,
 * delay or block the list of own tasks, and then tap. The delays are chosen around the card's
 * limits: it holds back its first rows for up to a second at a time, and ignores clicks for half a
 * second after a row was replaced.
 */
import type { Page } from '@playwright/test'
import { machines } from '@mill/world/machines/machines'
import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'
import { expect, test } from '../../../../tests/fixture'
import { goBack, message, onTop } from '../../../../tests/touch'
import { ownTasks, rejectRepair, taskUrl } from '@/features/repair/tests/tasks'

const report = (world: World, place: number, faultDescription: string, faultType = 1) => phoneOf(world, 'xsdcg')
  .post('admin/sysRepairReport', { machineId: machines(world)[place]!.machineId, faultType, faultDescription, faultFiles: 'photo-1' })

/**
 * Index 0 is the row of headings, so `nth(1)` is the first order.
 */
const rows = (phone: Page) => onTop(phone).locator('[data-section^=HomeRepairOrder] [role=table]').first().getByRole('row')

test('after a tap the faults keep their places, so that a second tap at the same place grabs no other one', async ({ world, signIn }) => {
  for (const [place, fault] of ['钢领板不动', '皮圈断裂', '车头异响'].entries()) await report(world, 40 + place, fault)
  const repairer = phoneOf(world, 'xswxg')
  // The worker's other running repairs are passed on, so that the rejected one is left to lead the
  // rows.
  for (const { taskId, mechanicStatus } of await ownTasks(world))
    if (mechanicStatus === 1) await repairer.post(taskUrl('transferToMechanic'), undefined, { taskId })
  // Only the list of the month has this repair, so the rows also change when the app asks for the grabbed task alone.
  const rejected = await rejectRepair(world, '2025-06-01', '2025-06-14')
  world.clock.set('2025-06-18 22:07:00')

  // Half a second is within the card's limit of one second, so the first rows are held back until
  // the own repair can be among them.
  world.switches.delay(500, 'getMonthMyTaskList')
  const phone = await signIn('xswxg')
  const grabs: string[] = []
  phone.on('request', request => { if (request.url().includes('/grab?')) grabs.push(request.url()) })
  await expect(rows(phone).nth(1), 'the first rows include the worker\'s own repair').toContainText(rejected.taskDesc)
  await phone.waitForTimeout(500) // Taps on rows that have just changed are ignored.
  const third = rows(phone).nth(3)
  const button = third.getByText('抢单', { exact: true })
  const fault = (await third.getByRole('cell').nth(2).textContent())!
  // The position is kept as numbers. A locator would follow the button if its row moved, and the
  // second tap would no longer test the same place.
  const { x, y } = (await button.boundingBox())!

  world.switches.delay(500, /getRepairTask$/)
  await phone.touchscreen.tap(x + 5, y + 5)
  await expect(message(phone)).toHaveText('抢单成功')
  await expect(third).toContainText('维修中')
  await expect(third).toContainText(fault)
  // The row has stayed in place and no longer offers 抢单, so this tap opens its task. The count
  // below proves that no second grab was sent.
  await phone.touchscreen.tap(x + 5, y + 5)
  await expect(phone).toHaveURL(/taskDetail/)
  expect(grabs).toHaveLength(1)

  await goBack(phone)
  // On return the rows are sorted afresh: the grabbed task moves up from the third place to the
  // second, right behind the rejected repair.
  await expect(rows(phone).nth(2)).toContainText(fault)
})

test('an own repair that loads late comes first at once, and a tap that was meant for the row below is ignored', async ({ world, signIn }) => {
  const rejected = await rejectRepair(world, '2025-06-01', '2025-06-14')
  // Far beyond the time the card waits, so it shows its rows without the own repair and has to
  // insert it later.
  world.switches.delay(4000, 'getMonthMyTaskList')
  const phone = await signIn('xswxg')
  const first = rows(phone).nth(1)
  await expect(first).toBeVisible()
  await expect(first).not.toContainText(rejected.taskDesc)
  // Runs inside the page, because a tap sent from the test could come after the half second in
  // which clicks are ignored. The observer clicks as soon as the late repair stands in the first
  // row, and disconnects first so that it clicks once.
  const tapWhenMoved = (table: Element, fault: string) => new Promise<void>(resolve => {
    new MutationObserver((_, observer) => {
      const row = table.querySelectorAll<HTMLElement>('[role=row]')[1]!
      if (!row.textContent!.includes(fault)) return
      observer.disconnect()
      row.click()
      resolve()
    }).observe(table, { subtree: true, childList: true, characterData: true })
  })
  await onTop(phone).locator('[data-section^=HomeRepairOrder] [role=table]').first().evaluate(tapWhenMoved, rejected.taskDesc)
  // Gives a wrongly accepted click time to open a page, and lets the half second run out so that
  // the next tap counts.
  await phone.waitForTimeout(500)
  await expect(phone).toHaveURL(/home$/)
  await first.tap()
  await expect(phone).toHaveURL(/taskDetail/)
})

test('an accepted order of the roller workshop keeps its place, too', async ({ world, signIn }) => {
  world.clock.set('2025-06-18 15:10:00')
  const phone = await signIn('pkgdz')
  const last = rows(phone).nth(4)
  await last.getByText('接单', { exact: true }).tap()
  // The locator is evaluated anew, so finding 维修中 here shows that the accepted order is still in
  // the fourth place.
  await expect(last).toContainText('维修中')
})

for (const [user, told] of [['xswxg', 1], ['xsgdz', 0]] as const)
  test(`without the list of the own tasks of a month, ${user} sees and grabs the others, and reads ${told} reason`, async ({ world, signIn }) => {
    // The reason is shown to the repair worker once and to the foreman not at all, while both can
    // still grab.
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
