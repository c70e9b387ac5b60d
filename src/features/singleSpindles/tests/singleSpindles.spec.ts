/*
 * Tests that the filter by a minimum count survives a change of shift, and that the table appears
 * even when the request for the summary fails.
 */
import { expect, test } from '../../../../tests/fixture'
import { answer, onTop } from '../../../../tests/touch'

/**
 * The query is the encoded form of 2025-06-17 22:00:00, the night shift that the page shows as
 * 06-17 晚.
 */
const list = 'mod/ZLDCG/single/singleAbnormalList?planStartTimeX=2025-06-17%2022%3A00%3A00'

test('the minimum number of faults applies to every shift', async ({ signIn }) => {
  const phone = await signIn('zldcg', { at: list })
  // Requiring a cell leaves out a header row that consists of column headers.
  const rows = onTop(phone).getByRole('row').filter({ has: phone.getByRole('cell') })
  await expect(rows.first()).toBeVisible()
  const all = await rows.count()
  const counts = () => rows.evaluateAll(rows => rows.map(row => Number(row.lastElementChild!.textContent)))
  await onTop(phone).getByRole('textbox').fill('11')
  // Waits until the filter has taken effect, because counts() reads the rows once and doesn't
  // retry.
  await expect(rows).not.toHaveCount(all)
  expect(Math.min(...await counts())).toBeGreaterThanOrEqual(11)

  await onTop(phone).getByRole('button', { name: '06-17 晚' }).tap()
  await answer(phone, '06-17 早')
  await expect(rows.first()).toBeVisible()
  expect(Math.min(...await counts())).toBeGreaterThanOrEqual(11)
  await onTop(phone).getByRole('textbox').fill('')
  // Polls because the rows may return with a delay. A count below 11 shows that the filter had
  // been hiding something.
  await expect.poll(async () => Math.min(...await counts())).toBeLessThan(11)
})

test('a repair worker sees the faulty spindles even if their summary fails', async ({ world, signIn }) => {
  world.switches.fail('spindleException/summary', '采集服务器维护中')
  const phone = await signIn('zlwxg', { at: list })
  await expect(onTop(phone).getByRole('cell').first()).toBeVisible()
  await expect(onTop(phone).getByText('采集服务器维护中')).toBeVisible()
})
