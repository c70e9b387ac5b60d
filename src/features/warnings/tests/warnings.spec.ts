/*
 * Follows warnings from the simulated mill to the home card and the detail page. The first two
 * tests set the start of the world's clock and then move it on, as the end of a warning and the
 * change of shifts depend on it. The last one compares the numbers on the tiles with the rows of
 * the table.
 */
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { homeCard, onTop } from '../../../../tests/touch'

test.describe('an alarm for warm air', () => {
  test.use({ start: '2025-06-17 12:20:00' })

  test('ends once the air conditioning is repaired', async ({ world, signIn }) => {
    const phone = await signIn('ktwxg')
    const card = await homeCard(phone, 'mod/warning/home')
    const warning = card.getByRole('row').filter({ hasText: '车间温度超限' }).filter({ hasText: '11:56' })
    // The dashes stand in place of the end while the warning lasts.
    await expect(warning).toContainText('--')

    const { post, get } = phoneOf(world, 'ktwxg')
    const { taskList } = await get('admin/mesMaintenanceTask/getTaskAcceptList', {
      planStartTimeX: '2025-06-17 10:00:00',
      planEndTimeX: '2025-06-17 22:00:00',
    })
    const { taskId } = taskList.find((task: { taskDesc: string }) => task.taskDesc === '车间温度超限')
    // The task is taken on before it is completed, both past the page and as the same user.
    await post('admin/mesMaintenanceTask/grab', undefined, { taskId })
    world.clock.advance(10 * 60_000)
    await post('admin/mesMaintenanceTask/complete', { taskId, mechanicRecord: '换了水泵', mechanicFiles: 'photo-1' })
    world.clock.advance(60_000)

    await card.getByRole('button', { name: '刷新' }).tap()
    // The clock started at 12:20 and stood at 12:30 when the task was completed. The end must be
    // that time, not the 12:31 of the refresh.
    await expect(warning).toContainText(/17日.*12:30$/)
  })
})

test.describe('a warning that lasts over the change of shifts', () => {
  test.use({ start: '2025-06-11 21:55:00' })

  test('stays in view, with the shift in which it began', async ({ world, signIn }) => {
    const phone = await signIn('ktgdz')
    const card = await homeCard(phone, 'mod/warning/home')
    const warning = card.getByRole('row').filter({ hasText: '16:35' })
    await expect(warning).toBeVisible()
    // Crosses the change of shifts at 22:00 while the card is open. The card must move on to the
    // night shift by itself and keep the warning from 16:35, now marked with the early shift.
    world.clock.set('2025-06-11 22:05:00')
    await expect(card.locator('[aria-haspopup]')).toHaveText('06-11 晚')
    await expect(warning).toContainText(/16:35\s?06-11\s早/)
  })
})

test('each kind of warning has a count and a list of its own', async ({ signIn }) => {
  const phone = await signIn('yzbz', { at: 'mod/warning/detail?shiftSchedule=2025-06-17%2022%3A00%3A00' })
  // Rows without cells, such as the header, are left out, so the count is that of the warnings.
  const rows = onTop(phone).getByRole('row').filter({ has: phone.getByRole('cell') })
  await expect(rows.first()).toBeVisible()
  // Counting doesn't wait, so the first row has to be visible before this.
  const all = await rows.count()
  await expect(onTop(phone).getByRole('button', { name: `${all} 全部` })).toBeVisible()
  const tile = onTop(phone).getByRole('button', { name: '捻度偏差' })
  // The text of the tile begins with its number, which parseInt reads up to the first other
  // character.
  const count = parseInt((await tile.textContent())!)
  expect(count).toBeLessThan(all)
  await tile.tap()
  await expect(rows).toHaveCount(count)
  await expect(rows.filter({ hasText: '捻度偏低' })).toHaveCount(count)
})
