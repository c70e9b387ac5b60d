/*
 * Compares two home page cards with the pages behind them: a foreman's count of abnormal spindles
 * with the lists of each kind, and a person's machines as a clerk sees them with that person's own
 * page. Both tests read the expected values from the screen, so they don't depend on particular
 * numbers.
 */
import { personBy } from '@mill/world/people/people'
import { expect, test } from '../../../../tests/fixture'
import { onTop } from '../../../../tests/touch'

test('a foreman finds all abnormal spindles that the card of a frame counts', async ({ signIn }) => {
  const phone = await signIn('xswxdz')
  const card = phone.locator('[data-section="HomeMyWatch/WXGDZ"]')
  await card.scrollIntoViewIfNeeded()
  const frame = card.locator('.machine').first()
  // `parseInt` stops at the first character that isn't a digit, so a unit after the number does no
  // harm.
  const counted = parseInt((await frame.locator('.figure').last().textContent())!)
  await frame.tap()

  let found = 0
  for (const kind of ['空锭', '落后锭子', '弱捻锭']) {
    await onTop(phone).getByRole('tab', { name: kind }).tap()
    const spindles = onTop(phone).locator('.card').filter({ hasText: `本班${kind}` })
    // `count()` doesn't wait, so the card must be visible first. Counting too early would find no
    // rows and add -1. The kind in the text keeps the previous tab's card from matching.
    await expect(spindles).toBeVisible()
    found += await spindles.getByRole('row').count() - 1
  }
  expect(found).toBe(counted)
})

/** Returns the machine numbers in a text: "1–3 (1)、8 (0.5)" has the numbers 1, 2, 3 and 8. */
const numbersIn = (text: string) => [...text.matchAll(/(\d+)(?:–(\d+))? \(/g)].flatMap(([, first, last = first]) =>
  Array.from({ length: Number(last) - Number(first) + 1 }, (_, place) => String(Number(first) + place)))

test('a clerk reads the same machines of a person on the home page as that person does', async ({ world, signIn }) => {
  const clerk = await signIn('tjwy')
  const { name } = personBy(world, 'username', 'xswxg')!
  const person = clerk.locator('[data-section=HomeDailyWatchDetail]').getByRole('row').filter({ hasText: name })
  await person.tap()
  // Matches a text that starts with a number or range and a share, such as "1–3 (1)".
  const machines = onTop(clerk).getByText(/^\d+(–\d+)? \([\d.]+\)/)
  await expect(machines).toBeVisible()
  const numbers = numbersIn((await machines.textContent())!)

  const repairer = await signIn('xswxg', { at: 'mod/myWatchMachine/myWatchMachine' })
  await expect(onTop(repairer).getByRole('heading')).toHaveText(`我的看台 ${numbers.length}`)
  // Without `exact`, machine 1 would also match 10 or 21.
  await expect(onTop(repairer).getByRole('cell', { name: numbers[0], exact: true }).first()).toBeVisible()
})
