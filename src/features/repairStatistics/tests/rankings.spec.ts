/*
 * Walks through the rankings of repairs in a browser, from a person's count to the tasks behind it
 * and on to a single task. It also checks which month is requested, that mills are kept apart, and
 * that the user's own row stands out. The locators are evaluated anew at each use, so one constant
 * serves several pages in turn.
 */
import { personBy } from '@mill/world/people/people'
import { expect, test } from '../../../../tests/fixture'
import { goBack, homeCard, onTop, tap } from '../../../../tests/touch'

test('a count opens as many tasks, and each row opens its task', async ({ signIn }) => {
  const phone = await signIn('xscoach')
  // Row 0 is the header. After a page change this finds the first data row of the page now on top.
  const first = onTop(phone).getByRole('row').nth(1)
  const count = first.getByRole('cell').last()

  await homeCard(phone, 'HomeRepairStatistics/XSJL')
  await tap(phone, '修好排名')
  const ofShift = parseInt((await count.textContent())!)
  await count.tap()
  await expect(phone).toHaveURL(/rankingDetail/)
  // One row more than tasks, for the header.
  await expect(onTop(phone).getByRole('row')).toHaveCount(ofShift + 1)
  await first.tap()
  await expect(phone).toHaveURL(/repairStatDetail/)
  await expect(onTop(phone).getByText('维修完成时间').first()).toBeVisible()

  await goBack(phone)
  await goBack(phone)
  await onTop(phone).getByRole('tab', { name: '月修好' }).tap()
  // Waits until the month's number has replaced the shift's; reading at once could return the old
  // one.
  await expect(count).not.toHaveText(String(ofShift))
  const ofMonth = await count.textContent()
  await count.tap()
  await expect(onTop(phone).getByRole('heading')).toHaveText(`修好数量 ${ofMonth}`)
})

test('the month begins with that of the shift, and is requested once', async ({ signIn }) => {
  const phone = await signIn('yqz', { at: 'mod/YQZ/repair/repairRanking?rankingType=grab&selectedShiftValue=2025-05-25%2010%3A00%3A00' })
  const asked: string[] = []
  // The listener is added after sign-in, and the list is emptied before the tap, so only requests
  // caused by the month tab remain.
  phone.on('request', request => {
    if (request.url().includes('GrabRank')) asked.push(new URL(request.url()).searchParams.get('yearMonth')!)
  })
  await expect(onTop(phone).getByRole('cell').first()).toBeVisible()
  asked.length = 0
  await onTop(phone).getByRole('tab', { name: '月抢单' }).tap()
  await expect(onTop(phone).locator('header [aria-haspopup]')).toHaveText('2025年5月')
  await expect(onTop(phone).getByRole('cell').first()).toBeVisible()
  // The shift began on 2025-05-25, hence one request for May and none for the current month.
  expect(asked).toEqual(['2025-05'])
})

test('the park manager compares the people of each mill separately', async ({ signIn }) => {
  const phone = await signIn('yqz', { at: 'mod/YQZ/repair/repairRanking?rankingType=complete' })
  const numbers = onTop(phone).getByRole('cell', { name: /^\d{6}$/ })
  const first = (await numbers.first().textContent())!
  await onTop(phone).getByRole('tab', { name: '纺二厂' }).tap()
  // An empty table would satisfy the next check too, so wait for rows first.
  await expect(numbers).not.toHaveCount(0)
  await expect(numbers.filter({ hasText: first })).toHaveCount(0)
})

test('a worker\'s own row is marked', async ({ world, signIn }) => {
  const phone = await signIn('xswxg')
  await tap(phone, '抢单排名')
  // `and` demands that one element is both a row and accented.
  await expect(onTop(phone).getByRole('row').and(phone.locator('[data-tone=accent]'))).toContainText(
    personBy(world, 'username', 'xswxg')!.workCode,
  )
})
