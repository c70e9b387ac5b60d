/*
 * Compares figures of the same packs across pages and users. The first test adds up two shifts on
 * the home card, opens the page of the second one and then checks the sum against another user's
 * waste list. The second test searches the month's packs and expects the total in the heading to
 * stay.
 */
import { expect, test } from '../../../../tests/fixture'
import { answer, homeCard, onTop, tap } from '../../../../tests/touch'

test('the bags of a shift match its page and, with the other shift, the waste of the day', async ({ signIn }) => {
  const phone = await signIn('qsljl')
  const card = await homeCard(phone, 'HomeDustPacking')
  const tile = (label: string) => card.getByRole('button', { name: label }).locator('.figure')

  // Switches the card from shift `now` to shift `other` and reads its weight. The waits come
  // first, since the figure of the previous shift could otherwise be read.
  async function tonsOf(now: string, other: string) {
    await card.getByRole('button', { name: now }).tap()
    await answer(phone, other)
    await expect(phone.getByRole('dialog')).toHaveCount(0)
    await expect(card.getByRole('button', { name: other })).toBeVisible()
    await expect(card.locator('[aria-busy=true]')).toHaveCount(0)
    return Number(await tile('当班重量').textContent())
  }
  // The order matters: the second call starts from the shift that the first one selected, and the
  // card must end on 06-17 晚 for the steps below.
  const tons = await tonsOf('06-18 早', '06-17 早') + await tonsOf('06-17 早', '06-17 晚')

  const countOnCard = (await tile('当班包数').textContent())!
  await tile('当班包数').tap()
  await expect(onTop(phone).getByRole('button', { name: '06-17 晚' })).toBeVisible()
  // One row more than the bags, for the header.
  await expect(onTop(phone).getByRole('row')).toHaveCount(Number(countOnCard) + 1)

  const manager = await signIn('yqz', { at: 'mod/YQZ/production/wasteList' })
  const day = onTop(manager).getByRole('row').filter({ has: manager.getByRole('cell', { name: '17', exact: true }) })
  await expect(day).toBeVisible()
  // The first cell is left out of the sum, as it isn't a weight.
  const wastes = (await day.getByRole('cell').allTextContents()).slice(1).map(Number)
  expect(wastes.reduce((sum, waste) => sum + waste)).toBeCloseTo(tons, 1)
})

test('a packer finds own lots in the month, whose total still counts all packs', async ({ signIn }) => {
  const phone = await signIn('cpdbg', { at: 'mod/production/monthPackingList' })
  const heading = onTop(phone).getByRole('heading')
  await expect(heading).toHaveText(/^月包数 \d+,\d{3}$/)
  const all = (await heading.textContent())!
  await tap(phone, '搜索')
  await onTop(phone).getByRole('searchbox').fill('a53')
  // An empty list would pass this check as well, so the next one demands at least one match.
  await expect(onTop(phone).getByRole('row').filter({ hasText: 'A52' })).toHaveCount(0)
  await expect(onTop(phone).getByRole('row').filter({ hasText: 'A53' })).not.toHaveCount(0)
  await expect(heading).toHaveText(all)
})
