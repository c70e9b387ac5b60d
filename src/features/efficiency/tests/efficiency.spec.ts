/*
 * Compares the home card for speed with the pages behind it and with the replies of the back end.
 * The counts of the bands are added up on the way and must equal the number of frames in the
 * shift.
 */
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { goBack, onTop } from '../../../../tests/touch'

test('each band of speed opens as many frames as it counts, and all bands together hold those of the mill', async ({ world, signIn }) => {
  const phone = await signIn('yqz')
  const card = phone.locator('[data-section=HomeEfficiencyAnalysis]')
  const bands = card.locator('.tiles').first().locator('.tile')
  const title = onTop(phone).getByRole('heading')
  await card.scrollIntoViewIfNeeded()
  // `all()` below does not wait for tiles, so the first one must show its count before the loop
  // starts.
  await expect(bands.first()).toContainText(/\d台/)

  let all = 0
  for (const band of await bands.all()) {
    // `parseInt` stops at the first character that is not a digit, so 12台 gives 12.
    const count = parseInt((await band.locator('.figure').textContent())!)
    all += count
    await band.tap()
    await expect(title).toHaveText(new RegExp(`^[\\d.-]+万转.*，细纱锭速概况 ${count}$`))
    await goBack(phone)
  }
  await card.getByRole('button', { name: '更多' }).first().tap()
  // Sorting by machine brings frame 1 to the top, whose efficiency is then compared with another
  // role's reply.
  await onTop(phone).getByRole('columnheader', { name: '机台' }).tap()
  const first = onTop(phone).getByRole('row').nth(1)
  await expect(first.getByRole('cell').first()).toHaveText('1')

  const shift = { workStartTime: '2025-06-17 22:00:00' }
  expect(await phoneOf(world, 'yqz').get('mesmultidata/output/YQZ/efficiency/detail', { ...shift, factoryCode: '10020101' })).toHaveLength(
    all,
  )
  const { details } = await phoneOf(world, 'xszz').get<{ details: { avgEfficiency: number }[] }>(
    'mesmultidata/output/XSZZ/day/detail',
    shift,
  )
  await expect(first.getByRole('cell').last()).toHaveText(`${details[0]!.avgEfficiency}%`)
})
