/*
 * Drives the pages about tended machines: a repair worker's own list, opened with and without a
 * shift in the address, and a clerk's list of who tended what. The first test calculates its
 * expectation from the world's reply, the others look for texts on the screen.
 */
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { answer, onTop } from '../../../../tests/touch'

test('a repair worker finds the machine with the most faults', async ({ world, signIn }) => {
  // These times must be those of the shift that the page opens with, or the two lists differ.
  const { details } = await phoneOf(world, 'xswxg').get<{ details: { machineNum: string, abnormalIngotCount: number }[] }>(
    'mesmultidata/worktable/XSWXG/detail', { workStartTime: '2025-06-18 10:00:00', workEndTime: '2025-06-18 22:00:00' })
  // Sorts a copy, highest count first, because `sort` changes its array in place.
  const worst = [...details].sort((one, other) => other.abnormalIngotCount - one.abnormalIngotCount)[0]!

  const phone = await signIn('xswxg', { at: 'mod/myWatchMachine/myWatchMachine' })
  await expect(onTop(phone).getByRole('heading')).toHaveText(`我的看台 ${details.length}`)
  await onTop(phone).getByRole('columnheader', { name: '异常锭子' }).tap()
  const spindles = onTop(phone).getByRole('row').nth(1).getByRole('cell').last()
  // Compares the count and not the machine, so a tie for the first place doesn't matter.
  await expect(spindles).toHaveText(String(worst.abnormalIngotCount))
  await spindles.tap()
  await expect(onTop(phone).getByRole('heading', { name: '落后锭子统计' })).toBeVisible()
})

test('an unknown shift is replaced by a known one', async ({ signIn }) => {
  // No known shift starts at this time, so the button asks for a choice instead of naming a shift.
  const phone = await signIn('xswxg', { at: 'mod/myWatchMachine/myWatchMachine?shiftSchedule=2025-06-18%2011:00:00' })
  await onTop(phone).getByRole('button', { name: '请选择' }).tap()
  await answer(phone, '06-18 早')
  await expect(onTop(phone).getByRole('row').nth(1)).toBeVisible()
})

test('a clerk reads who tended which machines, with each share', async ({ signIn }) => {
  const phone = await signIn('tjwy', { at: 'mod/watch/dailyWatchDetail?processId=WP_Winding&shift=%E6%97%A9%E7%8F%AD' })
  const person = onTop(phone).getByRole('row').filter({ hasText: '自络挡车工' }).first()
  // The list puts zero-width spaces into the name. They have to go, or the plain name wouldn't be
  // found on the next page.
  const name = (await person.getByRole('cell').first().locator('.text').textContent())!.replaceAll('\u200b', '')
  await person.tap()
  await expect(onTop(phone).getByText(name)).toBeVisible()
  await expect(onTop(phone).getByText(/^\d+(–\d+)? \([\d.]+\)/)).toBeVisible()
})
