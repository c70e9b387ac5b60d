/*
 * Follows a worker's own rejected repair from an earlier shift through the list of repairs and the
 * card on the home page. `rejectRepair` prepares the task in the simulated mill before the
 * sign-in, and the tests then move the mill's clock to make the pages load anew. They check that
 * such a row appears, stays or leaves without disturbing the others.
 */
import type { Page } from '@playwright/test'
import { MINUTE } from '@mill/clock'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { goBack, onTop } from '../../../../tests/touch'
import { rejectRepair, taskUrl, type Row } from './tasks'

const rows = (phone: Page) => onTop(phone).getByRole('row').filter({ has: phone.getByRole('cell') })
const list = 'mod/repair/taskAcceptList'

/** The row of a repair on a page, found by its fault and by the time of the report. */
const rowOf = (phone: Page, { taskDesc, reporterTime }: Row) =>
  rows(phone).filter({ hasText: taskDesc }).filter({ hasText: reporterTime.slice(5, 16) })

test('an own repair that loads after the list moves no row until the next response', async ({ world, signIn }) => {
  const rejected = await rejectRepair(world, '2025-06-01', '2025-06-14')
  // Delays the response with the own tasks, so that the list is first seen without the rejected
  // repair. Calling `mend` ends the delay before the next round.
  const mend = world.switches.delay(3000, 'getMonthMyTaskList')
  const phone = await signIn('xswxg', { at: list })
  await expect(rows(phone).first()).toBeVisible()
  await expect(rowOf(phone, rejected)).toHaveCount(0)
  // Remembered to prove that the late row was added at the end and didn't push the first one down.
  // It moves to the top with the next response.
  const first = (await rows(phone).first().textContent())!

  await expect(rowOf(phone, rejected)).toHaveCount(1)
  await expect(rows(phone).first()).toHaveText(first)
  await expect(rows(phone).last()).toContainText(rejected.taskDesc)

  mend()
  world.clock.advance(4 * MINUTE)
  await expect(rows(phone).first()).toContainText(rejected.taskDesc)
})

for (const [since, until] of [['2025-06-15 10:00', '2025-06-15 22:00'], ['2025-06-01', '2025-06-14']] as const)
  test(`an own repair of ${since} that has ended on another phone leaves the card and the list with the next response`, async ({ world, signIn }) => {
    const rejected = await rejectRepair(world, since, until)
    const phone = await signIn('xswxg', { at: 'home' })
    const card = phone.locator('[data-section^=HomeRepairOrder]')
    await expect(card.locator('[role=table]').first().getByRole('row').nth(1)).toContainText(rejected.taskDesc)
    await card.getByRole('button', { name: '更多' }).first().tap()
    // A locator searches anew at each use, so the same `row` serves for the list and, after
    // `goBack`, for the home page.
    const row = rowOf(phone, rejected)
    await expect(row).toContainText('维修中')
    await phoneOf(world, 'xswxg').post(taskUrl('complete'), { taskId: rejected.taskId, mechanicRecord: '换了轴承', mechanicFiles: 'photo-1' })
    world.clock.advance(4 * MINUTE)
    await expect(row).toHaveCount(0)
    await goBack(phone)
    await expect(rows(phone).first()).toBeVisible()
    await expect(row).toHaveCount(0)
  })

test('an own repair stays when the lists of all workers lose it at a change of shifts', async ({ world, signIn }) => {
  const rejected = await rejectRepair(world, '2025-06-15 10:00', '2025-06-15 22:00')
  world.clock.set('2025-06-18 21:55:00')
  const phone = await signIn('xswxg', { at: list })
  await expect(rowOf(phone, rejected)).toContainText('维修中')
  // Crosses the change of shifts at 22:00. The header is awaited first, since the row would also
  // be there before the page has switched.
  world.clock.set('2025-06-18 22:07:00')
  await expect(onTop(phone).locator('header [aria-haspopup]')).toHaveText('06-18 晚')
  await expect(rowOf(phone, rejected)).toContainText('维修中')
})
