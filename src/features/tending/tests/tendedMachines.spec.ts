/*
 * Checks that an operator's machine card and the pages opened from it agree on the shift. Both
 * tests choose an earlier shift on the card first, so a page that fell back to the current shift
 * would fail.
 */
import { expect, test } from '../../../../tests/fixture'
import { answer, onTop, tap } from '../../../../tests/touch'

test('an operator reports the machines of the shift on the screen', async ({ signIn }) => {
  const phone = await signIn('qhdcg')
  const card = phone.locator('[data-section="HomeGrandstand"]')
  const machines = card.locator('[role=cell]:first-child')
  // An array demands exactly these four cells in this order, so an extra machine fails too.
  await expect(machines).toHaveText(['1A', '1B', '2A', '2B'])

  // The first tap sorts upwards, which leaves the order as it was; the second reverses it.
  for (const order of [['1A', '1B', '2A', '2B'], ['2B', '2A', '1B', '1A']]) {
    await card.getByRole('columnheader', { name: '机台' }).tap()
    await expect(machines).toHaveText(order)
  }
  await card.getByRole('button', { name: '06-18 早' }).tap()
  await answer(phone, '06-16 晚')
  // The chosen sort order outlasts the change of shift.
  await expect(machines).toHaveText(['2B', '2A', '1B', '1A'])

  await card.getByRole('button', { name: '错误上报' }).tap()
  await expect(onTop(phone).getByRole('button', { name: '6月16日 晚' })).toBeVisible()
  // The report lists the machines in rising order, although the card is sorted downwards.
  await expect(onTop(phone).getByText('1A1B2A2B')).toBeVisible()
})

test('the first machines of a card open all of its shift, with a search', async ({ signIn }) => {
  const phone = await signIn('xsdcg')
  const card = phone.locator('[data-section="HomeGrandstand"]')
  await card.getByRole('button', { name: '06-18 早' }).tap()
  await answer(phone, '06-16 晚')
  const first = (await card.getByRole('cell').first().textContent())!
  // The header and four machines.
  await expect(card.getByRole('row')).toHaveCount(5)
  await card.getByRole('button', { name: '更多' }).tap()

  const [rows, title] = [onTop(phone).getByRole('row'), onTop(phone).getByRole('heading')]
  await expect(onTop(phone).getByRole('button', { name: '06-16 晚' })).toBeVisible()
  await expect(rows.nth(1).getByRole('cell').first()).toHaveText(first)
  // Index 5 is the sixth row, which the card didn't have, so the page shows more than the card.
  await expect(rows.nth(5)).toBeVisible()
  // The header doesn't count as a machine.
  await expect(title).toHaveText(`细纱机 ${await rows.count() - 1}`)

  await tap(phone, '搜索')
  await onTop(phone).getByRole('searchbox').fill(first)
  await expect(rows).toHaveCount(2)
  await expect(title).toHaveText('细纱机 1')
})
