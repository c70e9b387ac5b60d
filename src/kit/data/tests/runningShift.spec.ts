/*
 * Follows a list of repairs in the browser across two changes of shift. The world's clock is moved
 * by hand, and the list of shifts is held back at first to imitate a back end that knows the new
 * shift late. The list must go on by itself until the user picks an earlier shift.
 */
import { HOUR } from '@mill/clock'
import { machines } from '@mill/world/machines/machines'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { answer, onTop } from '../../../../tests/touch'

// One minute before the shift changes at 22:00.
test.use({ start: '2025-06-18 21:59:00' })

test('a list opened for the running shift goes on with the next one, even if that is known late, but stays at an earlier one', async ({
  signIn, world,
}) => {
  const phone = await signIn('xswxg', { at: 'mod/repair/repairTaskList?selectedShiftValue=2025-06-18%2010%3A00%3A00' })
  const shift = onTop(phone).locator('[aria-haspopup]')
  await expect(shift).toHaveText('06-18 早')

  const shifts = '**/hisToTodaylist'
  await phone.route(shifts, async route => {
    const response = await route.fetch()
    const reply = await response.json() as { data: { planStartTimeX: string }[] }
    // Drops shifts from 22:00 on. Comparing the texts works because all parts of a time have a
    // fixed width.
    await route.fulfill({ response, json: { ...reply, data: reply.data.filter(({ planStartTimeX }) => planStartTimeX < '2025-06-18 22') } })
  })
  // The wait begins before the clock moves, or the response could be missed.
  const late = phone.waitForResponse(/hisToTodaylist/)
  world.clock.advance(4 * 60_000)
  await late
  await expect(shift).toHaveText('06-18 早')

  await phone.unroute(shifts)
  const { machineId } = machines(world)[0]!
  await phoneOf(world, 'xsdcg').post('admin/sysRepairReport', { machineId, faultType: 1, faultDescription: '车头冒烟' })
  world.clock.advance(60_000)
  await expect(shift).toHaveText('06-18 晚')
  // The fault was reported after the change, so seeing it proves that the rows were loaded anew
  // and not just the label.
  await expect(onTop(phone).getByText('车头冒烟')).toBeVisible()

  await shift.tap()
  await answer(phone, '06-17 晚')
  const next = phone.waitForResponse(/hisToTodaylist/)
  // Twelve hours lead past 10:00 on 19 June, so 06-19 早 can be picked below.
  world.clock.advance(12 * HOUR)
  await next
  await expect(shift).toHaveText('06-17 晚')
  await shift.tap()
  await answer(phone, '06-19 早')
  await expect(shift).toHaveText('06-19 早')
})
