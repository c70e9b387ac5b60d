/*
 * Follows doffings through the pages as signed-in users see them: a prediction that comes true, an
 * anomaly that leads to its frame, and the selection of a frame across mills and orders. The first
 * test moves the world's clock, so its steps depend on their order.
 */
import { MINUTE } from '@mill/clock'
import { expect, test } from '../../../../tests/fixture'
import { goBack, onTop, tap } from '../../../../tests/touch'

test('a predicted doffing has taken place, and its leader and the park read the same loss', async ({ world, signIn }) => {
  const cleaner = await signIn('xskczz')
  const row = cleaner.locator('[data-section=HomeFineSpinningPrediction]').getByRole('row').nth(1)
  await expect(row).toContainText('后')
  const [frame, time] = await row.getByRole('cell').allTextContents()
  // Takes the first number of the countdown, its minutes. For 12分5秒后 the clock moves 19 minutes,
  // which leaves almost 7 after the predicted moment.
  const minutes = Number(/\d+/.exec(time!)![0])
  world.clock.advance((minutes + 7) * MINUTE)

  const losses: string[] = []
  // The second user signs in only here, after the clock has moved; the first still has the home
  // page open from before.
  for (const phone of [cleaner, await signIn('yqz', { at: 'mod/YQZ/fallingVeil/fallingVeilAnalysis' })]) {
    if (phone === cleaner) {
      await phone.locator('[data-section=HomeFineSpinningPrediction]').getByRole('button', { name: '更多' }).tap()
      await tap(phone, '历史记录')
    }
    await onTop(phone).getByRole('searchbox').fill(frame!)
    await tap(phone, frame!)
    if (phone !== cleaner) await onTop(phone).getByRole('columnheader', { name: '开始时间' }).tap()
    const newest = onTop(phone).getByRole('row').nth(1).getByRole('cell')
    // `allTextContents` does not wait, so this holds the test until the last cell shows a
    // percentage such as 1.25%. The whole row is then compared, not just the loss.
    await expect(newest.last()).toHaveText(/^\d\.\d\d%$/)
    losses.push((await newest.allTextContents()).join())
  }
  expect(losses[0]).toBe(losses[1])
  await goBack(cleaner)
})

test('the number of a frame leads from an anomaly to all those of the frame in this shift', async ({ signIn }) => {
  const phone = await signIn('xsgdz', { at: 'mod/WXGDZ/fallingVeil/fallingVeilAnomaly' })
  // Any number but 1 will do: 12 matches, 1 does not. A page that merely opened on frame 1
  // therefore cannot pass for one that followed the tap.
  const row = onTop(phone).getByRole('row').filter({ has: phone.getByRole('cell', { name: /^(?!1$)\d+$/ }) }).first()
  await expect(row).toBeVisible()
  const [frame, time] = await row.getByRole('cell').allTextContents()
  await row.getByText(frame!, { exact: true }).tap()
  await expect(onTop(phone).locator('[aria-pressed=true]')).toHaveText(frame!)
  await expect(onTop(phone).getByRole('row').filter({ hasText: time! })).toBeVisible()
})

test('the first frame of another mill is selected, and stays selected in another order until a number is typed', async ({ signIn }) => {
  const phone = await signIn('yqz', { at: 'mod/YQZ/fallingVeil/fallingVeilAnalysis' })
  const frames = onTop(phone).locator('.card [aria-pressed]')
  await expect(frames.first()).toHaveAttribute('aria-pressed', 'true')
  await tap(phone, '产量升→降')
  // The selected frame is no longer the first in the new order, which shows that the selection
  // stays with the frame and not with the place.
  await expect(frames.first()).toHaveAttribute('aria-pressed', 'false')
  await onTop(phone).getByRole('tab').nth(1).tap()
  await expect(frames.first()).toHaveAttribute('aria-pressed', 'true')
  await onTop(phone).getByRole('searchbox').fill('17')
  await expect(onTop(phone).getByRole('button', { name: '17', exact: true })).toHaveAttribute('aria-pressed', 'true')
})
