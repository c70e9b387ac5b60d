/*
 * Checks the machine card of the home page: its sort order, its choice of shift and the pages that
 * open from it.
 */
import { expect, test } from '../../../../tests/fixture'
import { answer, onTop } from '../../../../tests/touch'

test('an operator reports the machines of the very shift that he was looking at', async ({ signIn }) => {
  const phone = await signIn('qhdcg')
  const card = phone.locator('[data-section="HomeGrandstand"]')
  const machines = card.locator('[role=cell]:first-child')
  await expect(machines).toHaveText(['1A', '1B', '2A', '2B'])

  // The first tap sorts upwards, which looks unchanged, and the second one turns the order round.
  // The change of shift below must keep it.
  for (const order of [['1A', '1B', '2A', '2B'], ['2B', '2A', '1B', '1A']]) {
    await card.getByRole('columnheader', { name: '机台' }).tap()
    await expect(machines).toHaveText(order)
  }
  await card.getByRole('button', { name: '06-18 早' }).tap()
  await answer(phone, '06-16 晚')
  await expect(machines).toHaveText(['2B', '2A', '1B', '1A'])

  await card.getByRole('button', { name: '错误上报' }).tap()
  await expect(onTop(phone).getByRole('button', { name: '6月16日 晚' })).toBeVisible()
  await expect(onTop(phone).getByText('1A1B2A2B')).toBeVisible()
})

test('behind the first machines of a card stand all of them', async ({ signIn }) => {
  const phone = await signIn('xsdcg')
  const card = phone.locator('[data-section="HomeGrandstand"]')
  const first = (await card.getByRole('cell').first().textContent())!
  await expect(card.getByRole('row')).toHaveCount(5)
  await card.getByRole('button', { name: '更多' }).tap()

  const rows = onTop(phone).getByRole('row')
  await expect(rows.nth(1).getByRole('cell').first()).toHaveText(first)
  // The card has a header and four machines, so a row at index 5 proves that the page lists more.
  // Waiting for it also lets rows appear before they are counted.
  await expect(rows.nth(5)).toBeVisible()
  // The header row is subtracted from the count.
  await expect(onTop(phone).getByRole('heading')).toHaveText(`细纱机 ${await rows.count() - 1}`)
})
